namespace Vantorix.Game;

/// <summary>A member's fight against the clan boss, from its entry to the damage report.</summary>
static class ClanBossFight
{
    /// <summary>The id of the boss fought last, so that a refund after a restart names the right one.</summary>
    const string LastBossKey = "ClanBossMet";

    /// <summary>Numbers of the campaign bosses, in the order in which a clan meets them.</summary>
    static readonly int[] Bosses = [1, 8, 2, 11, 5, 10, 7];

    static readonly ReportQueue<DamageClanBossRequest> reports = new(
        "ClanBossReport",
        static (report, onResult) =>
            GameRequests.SendClanRequest(report, _ => onResult(true), _ => onResult(false), _ => onResult(true))
    );

    /// <summary>A placeholder until a fight is entered, for developers who open the battle scene directly.</summary>
    static ClanBossInfo boss = new() { startHp = 12_000, currHp = 12_000 };
    static int fight;

    /// <summary>Returns the number of the campaign boss.</summary>
    public static int BossOf(ClanBossInfo clanBoss) => Bosses[clanBoss.bossType % Bosses.Length];

    public static SharedBoss CurrentBoss => new(BossOf(boss), boss.startHp, boss.currHp);

    /// <summary>
    /// Enters a fight. Unsent reports go first, because the server refunds only a member's last fight. An entry whose
    /// reply was lost is refunded, so a retry meets the current boss.
    /// </summary>
    public static void EnterFight(ClanBossEntry entry, Action startBattle)
    {
        UIWaiting.Instance.Show();
        ClanDeals.Settle(
            rewards =>
            {
                ClanDeals.Show(rewards);
                if (reports.Count > 0)
                    ClanDeals.ShowProblem(Localize("msg_check_internet"));
                else
                    ClanDeals.Make(ClanDeals.EnterBossFight, new() { entry = entry }, startBattle);
            },
            ClanDeals.ShowProblem
        );
    }

    public static void OnEntered(ClanBossEntry entry, JoinClanBossResponse answer)
    {
        bool isPaid =
            entry == ClanBossEntry.Crystal
            && Wallet.TryPay(ClanBossHome.Price, SpendCrystal.PlayClanBoss, null, TransactionSource.None);
        if (isPaid)
            PaidEntry.AddPayment(PaidEntry.ClanBossCrystals, ClanBossHome.Price);
        boss = answer.boss;
        fight = answer.fight;
        MGEncryptedData.SetString(LastBossKey, boss.bossId);
        PaidEntry.AddPayment(PaidEntry.ClanBoss, fight);
    }

    /// <summary>Refunds a fight if the game ended before its battle had started.</summary>
    public static void Refund(int fight) => Refund(MGEncryptedData.GetString(LastBossKey), fight);

    public static void Refund(string bossId, int fight) =>
        reports.Add(
            new()
            {
                bossId = bossId,
                fight = fight,
                isUnflown = true,
            }
        );

    public static void Report(long damage)
    {
        if (boss.bossId != "")
            reports.Add(
                new()
                {
                    bossId = boss.bossId,
                    fight = fight,
                    damage = damage,
                }
            );
    }

    /// <summary>Sends the results of earlier fights that the server has not received.</summary>
    public static void SendReports(Action done) => reports.SendAll(done);
}

public partial class GameRequests
{
    /// <summary>Opens the scene, which requests the state of the boss by itself.</summary>
    public static void InitClanBoss() => WaitScene.LoadScene("BossClan");
}
