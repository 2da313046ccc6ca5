namespace Vantorix.Game;

public partial class ItemManager
{
    /// <summary>Skin by ship number; 0 is the ship's basic look.</summary>
    static readonly int[] indexSkinSpaceship = new int[21];

    static int noSkin;

    /// <summary>Returns the skin in use for a ship number, or -1 if there is no such ship.</summary>
    public static ref int SkinOf(int ship)
    {
        if (ship > 0 && ship < indexSkinSpaceship.Length)
            return ref indexSkinSpaceship[ship];
        noSkin = -1;
        return ref noSkin;
    }
}
