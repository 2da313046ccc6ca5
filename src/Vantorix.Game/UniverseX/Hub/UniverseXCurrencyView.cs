namespace Vantorix.Game;

/// <summary>Shows the three currencies of the roguelite mode.</summary>
public sealed class UniverseXCurrencyView : Component
{
    public Text CoinText = null!;
    public Text SapphireText = null!;
    public Text EnergyText = null!;

    protected override void Wake()
    {
        UniverseXManager.OnCoinsChanged += Show;
        UniverseXManager.OnSapphiresChanged += Show;
        UniverseXManager.OnEnergyChanged += Show;
        Show();
    }

    protected override void OnDestroy()
    {
        UniverseXManager.OnCoinsChanged -= Show;
        UniverseXManager.OnSapphiresChanged -= Show;
        UniverseXManager.OnEnergyChanged -= Show;
    }

    void Show()
    {
        CoinText.Value = $"{UniverseXManager.Coins}";
        SapphireText.Value = $"{UniverseXManager.Sapphires}";
        EnergyText.Value = $"{UniverseXManager.Energy}/{UniverseXManager.MaxEnergy}";
    }
}
