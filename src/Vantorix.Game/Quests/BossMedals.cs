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
        if (!MiniEvents.IsRunning(MiniEvent.Bosses))
            return;
        int medals = Roll(boss, difficulty);
        CampaignRecords.AddBossMedals(medals);
        Earned += medals;
    }

    /// <summary>
    /// Returns the medals for beating a boss. The boss rush has more bosses than the campaign. The additional ones are
    /// worth as much as the campaign's last boss.
    /// </summary>
    internal static int Roll(int boss, int difficulty)
    {
        boss = Math.Clamp(boss, 1, GameNumbers.BossCount);
        int medals = 10 + 2 * (boss - 1);
        medals = GameRandom.Range((int)(medals * 0.8f), (int)(medals * 1.2f));
        // The later the boss, the smaller is the bonus for a higher difficulty.
        int bonusPercent = difficulty switch
        {
            Difficulties.Crazy => 65 - 4 * boss / 3,
            Difficulties.Hard => 32 - 2 * boss / 3,
            _ => 0,
        };
        return medals + medals * bonusPercent / 100;
    }

    /// <summary>Grants medals for a boss beaten during a battle, as often as the mode allows.</summary>
    public void GrantInBattle(BattleManager battle)
    {
        MedalDrops rule = battle.Mode.DropRules.BossMedals;
        if (rule == MedalDrops.None || (rule == MedalDrops.OncePerBattle && Earned > 0))
            return;
        int boss = GetBossNumber(battle.Boss);
        if (rule == MedalDrops.OncePerBoss && boss == lastRewardedBoss)
            return;
        Grant(boss, battle.Boss.Difficulty);
        lastRewardedBoss = boss;
        BattleReports.ReportMatchBoss(battle, isBeaten: true);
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
