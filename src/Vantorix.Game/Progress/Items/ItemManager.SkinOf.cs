namespace Vantorix.Game;

public partial class ItemManager
{
    static int noSkin;

    /// <summary>The skin that a ship wears, by the ship's number. -1 for a ship that does not exist.</summary>
    public static ref int SkinOf(int ship)
    {
        switch (ship)
        {
            case 1:
                return ref indexSkinSpaceship1;
            case 2:
                return ref indexSkinSpaceship2;
            case 3:
                return ref indexSkinSpaceship3;
            case 4:
                return ref indexSkinSpaceship4;
            case 5:
                return ref indexSkinSpaceship5;
            case 6:
                return ref indexSkinSpaceship6;
            case 7:
                return ref indexSkinSpaceship7;
            case 8:
                return ref indexSkinSpaceship8;
            case 9:
                return ref indexSkinSpaceship9;
            case 10:
                return ref indexSkinSpaceship10;
            case 11:
                return ref indexSkinSpaceship11;
            case 12:
                return ref indexSkinSpaceship12;
            case 13:
                return ref indexSkinSpaceship13;
            case 14:
                return ref indexSkinSpaceship14;
            case 15:
                return ref indexSkinSpaceship15;
            case 16:
                return ref indexSkinSpaceship16;
            case 17:
                return ref indexSkinSpaceship17;
            case 18:
                return ref indexSkinSpaceship18;
            case 19:
                return ref indexSkinSpaceship19;
            case 20:
                return ref indexSkinSpaceship20;
            default:
                noSkin = -1;
                return ref noSkin;
        }
    }
}
