namespace Vantorix.Game;

/// <summary>The gold that a battle pays.</summary>
public static class BattleEarnings
{
    /// <summary>All gold of the battle, as the result shows it.</summary>
    public static int Gold;

    /// <summary>The part of it that the bosses have brought.</summary>
    public static int BossGold;
}
