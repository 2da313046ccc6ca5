namespace Vantorix.Game;

/// <summary>The brackets of combat power in which players are matched.</summary>
public enum CPRange
{
    Range_1 = 1,
    Range_2 = 2,
    Range_3 = 3,
    Range_4 = 4,
    Range_5 = 5,
    Range_6 = 6,
}

/// <summary>How a boss-rush battle ended.</summary>
public enum WinType
{
    FirstWin = 0,
    Win = 1,
    Lose = 2,
}
