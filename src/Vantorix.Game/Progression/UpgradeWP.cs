namespace Vantorix.Game;

[Unbuilt("ship upgrades")]
public partial class UpgradeWP : Component
{
    /// <summary>Where it is stored whether a ship, by number, is owned.</summary>
    public static string GetSpaceShipPrefsNew(int typeSpaceship) => "SpaceShipDC" + typeSpaceship;
}
