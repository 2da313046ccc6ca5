namespace Vantorix.Game;

/// <summary>A member's fight against the clan's boss, from its entry to what the server hears of it.</summary>
static class ClanBossFight
{
    /// <summary>After a restart the game still knows whom the last fight was against.</summary>
    const string MetKey = "ClanBossMet";

    /// <summary>Bosses of the campaign, in the order in which a clan meets them.</summary>
    static readonly int[] Bosses = [1, 8, 2, 11, 5, 10, 7];

    static readonly UntoldReports<DamageClanBossRequest> reports = new("ClanBossReport", static (report, heard) =>
        GameRequests.AskClan(report, _ => heard(true), _ => heard(false), _ => heard(true)));

    /// <summary>Until one is met: for developers who open its battle by hand.</summary>
    static ClanBossInfo boss = new() { startHp = 12_000, currHp = 12_000 };
    static int fight;

    public static int BossOf(ClanBossInfo boss) => Bosses[boss.bossType % Bosses.Length];

    public static SharedBoss Present => new(BossOf(boss), boss.startHp, boss.currHp);

    /// <summary>
    /// The server gives back only a member's last fight, so it hears of that one before it counts another. Whoever presses again, be it
    /// a day later, meets the boss who is there now.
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

    /// <summary>The program ended before the battle stood.</summary>
    public static void GiveBack(int fight) => GiveBack(MGEncryptedData.GetString(MetKey), fight);

    public static void GiveBack(string boss, int fight) => reports.Add(new() { bossId = boss, fight = fight, isUnflown = true });

    public static void Report(long damage)
    {
        if (boss.bossId != "")
            reports.Add(new() { bossId = boss.bossId, fight = fight, damage = damage });
    }

    /// <summary>What the last fight did goes before everything else that is asked.</summary>
    public static void Tell(Action done) => reports.Tell(done);
}

public partial class GameRequests
{
    /// <summary>The screen reads by itself what the boss is like.</summary>
    public static void InitClanBoss() => WaitScene.LoadScene("BossClan");
}
