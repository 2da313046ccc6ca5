/*
 * Mirrors the wallet in three texts. Wake subscribes Refresh to the change events and calls it
 * once, because the events alone would leave the texts unfilled until the first change.
 */
namespace Vantorix.Game;

/// <summary>Shows the three currencies of the roguelite mode.</summary>
public sealed class UniverseXCurrencyView : Component
{
    public Text CoinText = null!;
    public Text SapphireText = null!;
    public Text EnergyText = null!;

    protected override void Wake()
    {
        UniverseXWallet.OnCoinsChanged += Refresh;
        UniverseXWallet.OnSapphiresChanged += Refresh;
        UniverseXWallet.OnEnergyChanged += Refresh;
        Refresh();
    }

    /// <summary>
    /// The events are static and would keep a destroyed view reachable and call it, so each
    /// subscription from Wake is undone here.
    /// </summary>
    protected override void OnDestroy()
    {
        UniverseXWallet.OnCoinsChanged -= Refresh;
        UniverseXWallet.OnSapphiresChanged -= Refresh;
        UniverseXWallet.OnEnergyChanged -= Refresh;
    }

    void Refresh()
    {
        CoinText.Value = FormatNumber(UniverseXWallet.Coins);
        SapphireText.Value = FormatNumber(UniverseXWallet.Sapphires);
        EnergyText.Value = $"{UniverseXWallet.Energy}/{UniverseXWallet.MaxEnergy}";
    }
}
