namespace Vantorix.Game;

/// <summary>
/// The ships as indices, which are their numbers minus one. <see cref="PlayerController.CurrentShipIndex"/>,
/// <see cref="PlayerShip.ChangeShip"/> and all arrays with one element per ship use them. Methods with a parameter
/// <c>ship</c>, such as <see cref="BattleSkins.GetSkinRef"/>, mostly expect the number instead.
/// </summary>
public static class ShipIndex
{
    public const int Ship1 = 0;
    public const int Ship2 = 1;
    public const int Ship3 = 2;
    public const int Ship4 = 3;
    public const int Ship5 = 4;
    public const int Ship6 = 5;
    public const int Ship7 = 6;
    public const int Ship8 = 7;
    public const int Ship9 = 8;
    public const int Ship10 = 9;
    public const int Ship11 = 10;
    public const int Ship12 = 11;
    public const int Ship13 = 12;
    public const int Ship14 = 13;
}
