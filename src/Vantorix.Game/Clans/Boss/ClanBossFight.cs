namespace Vantorix.Game;

/// <summary>A member's fight against the clan boss, from its entry to the damage report.</summary>
static class ClanBossFight
{
    /// <summary>The id of the boss fought last, so that a refund after a restart names the right one.</summary>
    const string LastBossKey = "ClanBossMet";

    /// <summary>Numbers of the campaign bosses, in the order in which a clan meets them.</summary>
    static readonly int[] CampaignBosses = [1, 8, 2, 11, 5, 10, 7];

    static readonly ReportQueue<ReportClanBossDamageRequest> Reports = new(
        "ClanBossReport",
        static (report, onResult) =>
            ClanRequests.Send(
                report,
                done: _ => onResult(true),
                failed: _ => onResult(false),
                // The server has received the report, and would only refuse it again.
                refused: _ => onResult(true)
            )
    );

    /// <summary>
    /// The boss of the current fight. Until a fight is entered, this is a placeholder without an id, for developers who
    /// open the battle scene directly.
    /// </summary>
    static ClanBossInfo enteredBoss = CreatePlaceholder();

    /// <summary>The server's number of the current fight.</summary>
    static int enteredFightNumber;

    static ClanBossFight() => World.OnReset(static () => enteredBoss = CreatePlaceholder());

    static ClanBossInfo CreatePlaceholder() => new() { StartHealth = 12_000, CurrentHealth = 12_000 };

    /// <summary>Returns the number of the campaign boss that a clan boss looks and fights like.</summary>
    public static int GetCampaignBoss(ClanBossInfo clanBoss) =>
        CampaignBosses[clanBoss.BossNumber % CampaignBosses.Length];

    public static SharedBoss CurrentBoss =>
        new(GetCampaignBoss(enteredBoss), enteredBoss.StartHealth, enteredBoss.CurrentHealth);

    /// <summary>
    /// Enters a fight, and then starts its battle. The server can refund only a member's last fight. Therefore, the
    /// reports of all earlier fights must reach it first.
    /// </summary>
    public static void EnterFight(ClanBossEntry entry, Action startBattle)
    {
        WaitingPopup.Instance.Show();
        // This sends the reports. It also refunds an entry whose reply was lost, since the boss may have changed.
        ClanDeals.SettleOutstanding(
            rewards =>
            {
                ClanDeals.ShowRewards(rewards);
                bool hasUnsentReports = Reports.Count > 0;
                if (hasUnsentReports)
                    ClanDeals.ShowProblem(Localize("msg_check_internet"));
                else
                    ClanDeals.MakeDeal(ClanDeals.EnterBossFight, new() { Entry = entry }, startBattle);
            },
            ClanDeals.ShowProblem
        );
    }

    /// <summary>
    /// Pays for the fight, and stores its boss and its number, which are needed for its report and for a refund.
    /// </summary>
    public static void PayAndStoreFight(ClanBossEntry entry, StartClanBossFightResponse answer)
    {
        if (entry == ClanBossEntry.Crystal)
            PayCrystals();
        enteredBoss = answer.Boss;
        enteredFightNumber = answer.FightNumber;
        SaveData.SetString(LastBossKey, enteredBoss.BossId);
        // A refund gives back the fight itself, so this payment has its number instead of a price.
        PaidEntry.AddPayment(PaidEntry.ClanBoss, enteredFightNumber);
    }

    static void PayCrystals()
    {
        const int Crystals = ClanBossScreen.FightCrystalPrice;
        if (Wallet.TryPay(Crystals, CrystalUse.PlayClanBoss, null, TransactionSource.None))
            PaidEntry.AddPayment(PaidEntry.ClanBossCrystals, Crystals);
    }

    /// <summary>Refunds a fight against the last boss, because the game ended before the battle had started.</summary>
    public static void Refund(int fightNumber) => Refund(SaveData.GetString(LastBossKey), fightNumber);

    /// <summary>Reports to the server that the battle of this fight never started.</summary>
    public static void Refund(string bossId, int fightNumber) =>
        Reports.Add(
            new()
            {
                BossId = bossId,
                FightNumber = fightNumber,
                HasNotStarted = true,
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
                FightNumber = enteredFightNumber,
                Damage = damage,
            }
        );
    }

    /// <summary>Sends the results of earlier fights that the server has not received.</summary>
    public static void SendReports(Action done) => Reports.SendAll(done);
}
