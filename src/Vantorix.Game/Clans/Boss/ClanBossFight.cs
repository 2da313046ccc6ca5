namespace Vantorix.Game;

/// <summary>A member's fight against the clan boss, from its entry to the damage report.</summary>
static class ClanBossFight
{
    /// <summary>The id of the boss fought last, so that a refund after a restart names the right one.</summary>
    const string LastBossKey = "ClanBossMet";

    /// <summary>Numbers of the campaign bosses, in the order in which a clan meets them.</summary>
    static readonly int[] CampaignBosses = [1, 8, 2, 11, 5, 10, 7];

    static readonly ReportQueue<DamageClanBossRequest> Reports = new(
        "ClanBossReport",
        static (report, onResult) =>
            GameRequests.SendClanRequest(report, _ => onResult(true), _ => onResult(false), _ => onResult(true))
    );

    /// <summary>A placeholder until a fight is entered, for developers who open the battle scene directly.</summary>
    static ClanBossInfo enteredBoss = new() { StartHp = 12_000, CurrentHp = 12_000 };
    static int enteredFight;

    /// <summary>Returns the number of the campaign boss.</summary>
    public static int CampaignBossOf(ClanBossInfo clanBoss) =>
        CampaignBosses[clanBoss.BossNumber % CampaignBosses.Length];

    public static SharedBoss CurrentBoss =>
        new(CampaignBossOf(enteredBoss), enteredBoss.StartHp, enteredBoss.CurrentHp);

    /// <summary>
    /// Enters a fight. Unsent reports go first, because the server refunds only a member's last fight. An entry whose
    /// reply was lost is refunded, so a retry meets the current boss.
    /// </summary>
    public static void EnterFight(ClanBossEntry entry, Action startBattle)
    {
        WaitingPopup.Instance.Show();
        ClanDeals.SettleOutstanding(
            rewards =>
            {
                ClanDeals.ShowRewards(rewards);
                if (Reports.Count > 0)
                    ClanDeals.ShowProblem(Localize("msg_check_internet"));
                else
                    ClanDeals.SettleThenMake(ClanDeals.EnterBossFight, new() { Entry = entry }, startBattle);
            },
            ClanDeals.ShowProblem
        );
    }

    public static void OnEntered(ClanBossEntry entry, JoinClanBossResponse answer)
    {
        bool isPaid =
            entry == ClanBossEntry.Crystal
            && Wallet.TryPay(ClanBossScreen.FightCrystalPrice, CrystalUse.PlayClanBoss, null, TransactionSource.None);
        if (isPaid)
            PaidEntry.AddPayment(PaidEntry.ClanBossCrystals, ClanBossScreen.FightCrystalPrice);
        enteredBoss = answer.Boss;
        enteredFight = answer.FightNumber;
        SaveData.SetString(LastBossKey, enteredBoss.BossId);
        PaidEntry.AddPayment(PaidEntry.ClanBoss, enteredFight);
    }

    /// <summary>Refunds a fight if the game ended before its battle had started.</summary>
    public static void Refund(int fight) => Refund(SaveData.GetString(LastBossKey), fight);

    public static void Refund(string bossId, int fight) =>
        Reports.Add(
            new()
            {
                BossId = bossId,
                FightNumber = fight,
                IsNeverStarted = true,
            }
        );

    public static void ReportDamage(long damage)
    {
        bool isPlaceholder = enteredBoss.BossId == "";
        if (isPlaceholder)
            return;
        Reports.Add(
            new()
            {
                BossId = enteredBoss.BossId,
                FightNumber = enteredFight,
                Damage = damage,
            }
        );
    }

    /// <summary>Sends the results of earlier fights that the server has not received.</summary>
    public static void SendReports(Action done) => Reports.SendAll(done);
}

public partial class GameRequests
{
    /// <summary>Opens the scene, which requests the state of the boss by itself.</summary>
    public static void OpenClanBossScreen() => LoadingOverlay.LoadScene("BossClan");
}
