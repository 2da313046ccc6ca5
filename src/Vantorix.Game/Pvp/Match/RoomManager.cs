namespace Vantorix.Game;

[Unbuilt("combat power that decides how strong enemies of endless flights and matches are")]
public partial class RoomManager : Component
{
    /// <summary>Enemies gain that much health with the player's victories.</summary>
    public static float impactHPOnWinPercentage;

    /// <summary>Seconds more from one ship that drops to the next.</summary>
    public static float impactAdditionShipCooldown;

    public static int CalcCPRange() => 1;

    /// <summary>The equipped skin of a ship, by weapon index.</summary>
    public static int GetShipSkinIndex(int typeBull) => ItemManager.SkinOf(typeBull + 1);
}
