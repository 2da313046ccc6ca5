namespace Vantorix.Game;

/// <summary>The ranges of combat power, weakest first. Players meet opponents of their own range.</summary>
public enum CombatPowerRange
{
    Range1 = 1,
    Range2 = 2,
    Range3 = 3,
    Range4 = 4,
    Range5 = 5,
    Range6 = 6,
}

/// <summary>How a boss-rush battle ended.</summary>
public enum BossRushOutcome
{
    FirstWin = 0,
    Win = 1,
    Lose = 2,
}
