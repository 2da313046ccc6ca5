/*
 * Keeps the coin, sapphire and energy texts current by redrawing all three whenever one of them
 * changes.
 */
namespace Vantorix.Game;

/// <summary>Shows the three currencies of the roguelite mode.</summary>
public sealed class UIUniverseXResource : Component
{
    public Text XCoin = null!;
    public Text XSapphire = null!;
    public Text XEnergy = null!;

    protected override void Wake()
    {
        UniverseXManager.OnXCoinChange += Show;
        UniverseXManager.OnXSapphireChange += Show;
        UniverseXManager.OnXEnergyChange += Show;
        // The events report only later changes, so the first values are drawn here.
        Show();
    }

    /// <summary>
    /// The events are static and would otherwise keep calling this component after it is destroyed.
    /// </summary>
    protected override void OnDestroy()
    {
        UniverseXManager.OnXCoinChange -= Show;
        UniverseXManager.OnXSapphireChange -= Show;
        UniverseXManager.OnXEnergyChange -= Show;
    }

    void Show()
    {
        XCoin.Value = $"{UniverseXManager.XCoin}";
        XSapphire.Value = $"{UniverseXManager.XSapphire}";
        XEnergy.Value = $"{UniverseXManager.XEnergy}/{UniverseXManager.MaxEnergy}";
    }
}
