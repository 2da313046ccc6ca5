namespace Vantorix.Game;

[Unbuilt("match rooms")]
public partial class RoomManager : Component
{
    /// <summary>The equipped skin of a ship, by weapon index.</summary>
    public static int GetShipSkinIndex(int typeBull) => ItemManager.SkinOf(typeBull + 1);
}
