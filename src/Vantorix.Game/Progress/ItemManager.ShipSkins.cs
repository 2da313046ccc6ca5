namespace Vantorix.Game;

public partial class ItemManager
{
    /// <summary>The skin that a ship wears; none for a number without a ship.</summary>
    public static int? SkinOfShip(int ship) => ship switch
    {
        1 => indexSkinSpaceship1,
        2 => indexSkinSpaceship2,
        3 => indexSkinSpaceship3,
        4 => indexSkinSpaceship4,
        5 => indexSkinSpaceship5,
        6 => indexSkinSpaceship6,
        7 => indexSkinSpaceship7,
        8 => indexSkinSpaceship8,
        9 => indexSkinSpaceship9,
        10 => indexSkinSpaceship10,
        11 => indexSkinSpaceship11,
        12 => indexSkinSpaceship12,
        13 => indexSkinSpaceship13,
        14 => indexSkinSpaceship14,
        _ => null,
    };
}
