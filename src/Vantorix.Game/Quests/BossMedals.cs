using System.Globalization;

namespace Vantorix.Game;

/// <summary>The medals that a battle brings for beaten bosses while the boss hunter event is running.</summary>
public sealed class BossMedals
{
    int lastRewardedBoss;

    /// <summary>The number of medals from this battle.</summary>
    public int Earned { get; private set; }

    /// <summary>Grants medals for a beaten boss.</summary>
    public void Grant(int boss, int difficulty)
    {
        if (!StoneStock.IsMiniEventRunning(MiniEvent.BossHunter))
            return;
        int medals = CampaignRecords.RollBossMedals(boss, difficulty);
        CampaignRecords.AddBossMedals(medals);
        Earned += medals;
    }

    /// <summary>
    /// Grants medals for a boss beaten during a battle. Campaign, boss battles and boss rush grant them with the result
    /// instead, and the big event pays coins. Twins count as one boss, and so do all small bosses of a stage.
    /// </summary>
    public void GrantInBattle(BattleManager battle)
    {
        BattleMode mode = battle.Mode;
        if (mode.IsMiniBossMode && Earned > 0)
            return;
        if (mode.IsEvent || mode.IsCampaign || mode.IsBossCampaign || mode.IsBossRush)
            return;
        int boss = GetBossNumber(battle.Boss);
        bool isAlreadyCounted = boss == lastRewardedBoss && !mode.IsUniverseX;
        if (isAlreadyCounted)
            return;
        Grant(boss, battle.Boss.Difficulty);
        lastRewardedBoss = boss;
        if (mode.IsMatch)
            BattleReports.ReportMatchBoss(battle.Boss, isBeaten: true);
    }

    /// <summary>
    /// Returns the number of the current boss. If the battle has not announced it, the number comes from the boss's own
    /// id.
    /// </summary>
    static int GetBossNumber(BattleBoss boss)
    {
        const string IdPrefix = "B";
        string? id = boss.RecordId;
        if (boss.Number != 0 || id == null || !id.StartsWith(IdPrefix, StringComparison.Ordinal))
            return boss.Number;
        string number = id.Substring(IdPrefix.Length);
        return int.Parse(number, CultureInfo.InvariantCulture);
    }
}
