namespace Vantorix.Game;

/// <summary>The brackets of combat power in which players are matched.</summary>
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
