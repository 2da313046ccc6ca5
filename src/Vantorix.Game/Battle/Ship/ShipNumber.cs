namespace Vantorix.Game;

/// <summary>The ships by number. Arrays use <see cref="ShipIndex"/> instead, which counts from 0.</summary>
public enum ShipNumber
{
    None = -1,
    Ship1 = 1,
    Ship2 = 2,
    Ship3 = 3,
    Ship4 = 4,
    Ship5 = 5,
    Ship6 = 6,
    Ship7 = 7,
    Ship8 = 8,
    Ship9 = 9,
    Ship10 = 10,
    Ship11 = 11,
    Ship12 = 12,
    Ship13 = 13,
    Ship14 = 14,
    Ship15 = 15,
    Ship16 = 16,
    Ship17 = 17,
    Ship18 = 18,
    Ship19 = 19,
    Ship20 = 20,
}
