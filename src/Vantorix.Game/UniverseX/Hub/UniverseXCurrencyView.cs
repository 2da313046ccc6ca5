namespace Vantorix.Game;

/// <summary>Shows the three currencies of the roguelite mode.</summary>
public sealed class UniverseXCurrencyView : Component
{
    public Text CoinText = null!;
    public Text SapphireText = null!;
    public Text EnergyText = null!;

    protected override void Wake()
    {
        UniverseXWallet.OnCoinsChanged += Show;
        UniverseXWallet.OnSapphiresChanged += Show;
        UniverseXWallet.OnEnergyChanged += Show;
        Show();
    }

    protected override void OnDestroy()
    {
        UniverseXWallet.OnCoinsChanged -= Show;
        UniverseXWallet.OnSapphiresChanged -= Show;
        UniverseXWallet.OnEnergyChanged -= Show;
    }

    void Show()
    {
        CoinText.Value = $"{UniverseXWallet.Coins}";
        SapphireText.Value = $"{UniverseXWallet.Sapphires}";
        EnergyText.Value = $"{UniverseXWallet.Energy}/{UniverseXWallet.MaxEnergy}";
    }
}
