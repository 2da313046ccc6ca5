namespace Vantorix.Game;

/// <summary>A member's fight against the clan boss, from its entry to the damage report.</summary>
static class ClanBossFight
{
    /// <summary>The id of the boss fought last, so that a refund after a restart names the right one.</summary>
    const string MetKey = "ClanBossMet";

    /// <summary>Numbers of the campaign bosses, in the order in which a clan meets them.</summary>
    static readonly int[] Bosses = [1, 8, 2, 11, 5, 10, 7];

    static readonly UntoldReports<DamageClanBossRequest> reports = new("ClanBossReport", static (report, heard) =>
        GameRequests.AskClan(report, _ => heard(true), _ => heard(false), _ => heard(true)));

    /// <summary>A placeholder until a fight is entered, for developers who open the battle scene directly.</summary>
    static ClanBossInfo boss = new() { startHp = 12_000, currHp = 12_000 };
    static int fight;

    public static int BossOf(ClanBossInfo boss) => Bosses[boss.bossType % Bosses.Length];

    public static SharedBoss Present => new(BossOf(boss), boss.startHp, boss.currHp);

    /// <summary>
    /// Enters a fight. Unsent reports go first, because the server refunds only a member's last fight. An entry whose reply was lost is refunded, so
    /// a retry meets the current boss.
    /// </summary>
    public static void Meet(ClanBossEntry entry, Action go)
    {
        UIWaiting.Instance.Show();
        ClanDeals.Settle(owed =>
        {
            ClanDeals.Show(owed);
            if (reports.Count > 0)
                ClanDeals.Fail(Say("msg_check_internet"));
            else
                ClanDeals.Make(ClanDeals.MeetBoss, new() { entry = entry }, go);
        }, ClanDeals.Fail);
    }

    public static void Enter(ClanBossEntry entry, JoinClanBossResponse answer)
    {
        if (entry == ClanBossEntry.Crystal && Wallet.TryPay(ClanBossHome.Price, SpendCrystal.PlayClanBoss, null, TransactionSource.None))
            PaidEntry.Note(PaidEntry.ClanBossCrystals, ClanBossHome.Price);
        (boss, fight) = (answer.boss, answer.fight);
        MGEncryptedData.SetString(MetKey, boss.bossId);
        PaidEntry.Note(PaidEntry.ClanBoss, fight);
    }

    /// <summary>Refunds a fight if the game ended before its battle had started.</summary>
    public static void GiveBack(int fight) => GiveBack(MGEncryptedData.GetString(MetKey), fight);

    public static void GiveBack(string boss, int fight) => reports.Add(new() { bossId = boss, fight = fight, isUnflown = true });

    public static void Report(long damage)
    {
        if (boss.bossId != "")
            reports.Add(new() { bossId = boss.bossId, fight = fight, damage = damage });
    }

    /// <summary>Sends the results of earlier fights that the server has not received.</summary>
    public static void Tell(Action done) => reports.Tell(done);
}

public partial class GameRequests
{
    /// <summary>Opens the scene, which requests the state of the boss by itself.</summary>
    public static void InitClanBoss() => WaitScene.LoadScene("BossClan");
}
