namespace Vantorix.Game;

public partial class ItemManager
{
    /// <summary>By the ship's number; 0 for its own look.</summary>
    static readonly int[] indexSkinSpaceship = new int[21];

    static int noSkin;

    /// <summary>The skin that a ship wears, by the ship's number. -1 for a ship that does not exist.</summary>
    public static ref int SkinOf(int ship)
    {
        if (ship > 0 && ship < indexSkinSpaceship.Length)
            return ref indexSkinSpaceship[ship];
        noSkin = -1;
        return ref noSkin;
    }
}
