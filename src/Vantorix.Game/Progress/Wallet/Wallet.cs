namespace Vantorix.Game;

/// <summary>
/// The player's gold and crystals, and the top bar that shows them. The save is authoritative: every change loads the
/// total, changes it and writes it back at once.
/// </summary>
public partial class Wallet : SceneSingleton<Wallet>
{
    public static int Gold { get; private set; }
    public static int Crystals { get; private set; }

    /// <summary>Compares with the last loaded total, without reading the save.</summary>
    public static bool HasGold(int amount) => Gold >= amount;

    /// <inheritdoc cref="HasGold"/>
    public static bool HasCrystals(int amount) => Crystals >= amount;

    /// <summary>Loads the totals from the save.</summary>
    public static void Reload()
    {
        Gold = ProtectedData.Get(SaveKeys.Gold);
        Crystals = ProtectedData.Get(SaveKeys.Crystals);
    }

    static void ChangeGold(int amount)
    {
        Gold = Math.Max(0, ProtectedData.Get(SaveKeys.Gold).AddSaturated(amount));
        ProtectedData.Set(SaveKeys.Gold, Gold);
    }

    /// <summary>Returns the total before the change.</summary>
    static int ChangeCrystals(int amount)
    {
        int before = ProtectedData.Get(SaveKeys.Crystals);
        Crystals = Math.Max(0, before.AddSaturated(amount));
        ProtectedData.Set(SaveKeys.Crystals, Crystals);
        return before;
    }

    /// <summary>Adds gold that the player has earned, and counts it for quests and statistics.</summary>
    /// <param name="match">For the statistics, if the gold comes from a match.</param>
    public static void AddOrSpendGold(int amount, GoldSource source, MatchKind match = default)
    {
        ChangeGold(amount);
        RefreshSoon();
        if (amount == 0)
            return;
        QuestManager.Instance.AddWeeklyQuestProgress(QuestManager.CollectGold, Math.Abs(amount));
        AnalyticsManager.Instance.ReportGoldEarned(source, amount, match);
        AnalyticsManager.Instance.ReportCurrencyEarned("Golds", amount, match);
        if (source is not (GoldSource.Iap or GoldSource.VIPreward or GoldSource.VIPdailyreward))
            PlayerSegments.AddGoldEarnedToday(amount);
    }

    /// <summary>Spends gold if the amount is negative, as it usually is, and counts it for the statistics.</summary>
    public static void AddOrSpendGold(
        int amount,
        GoldUse use,
        string? bindingToken = null,
        TransactionSource transactionSource = TransactionSource.None
    )
    {
        SpendingTotals.AddGold(Math.Abs(amount));
        int before = ProtectedData.Get(SaveKeys.Gold);
        ChangeGold(amount);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogResourceChange(
                RewardType.Gold,
                amount,
                before,
                bindingToken,
                transactionSource
            );
        RefreshSoon();
        AnalyticsManager.Instance.ReportGoldSpent(use, -amount);
        AnalyticsManager.Instance.ReportCurrencySpent(use.ToString(), "Golds", -amount);
    }

    /// <summary>
    /// Refunds an amount that was taken for something that never happened. Quests do not count it as earned.
    /// </summary>
    public static void RefundGold(int taken)
    {
        ChangeGold(taken);
        RefreshSoon();
    }

    /// <inheritdoc cref="RefundGold"/>
    public static void RefundCrystals(int taken, string bindingToken, TransactionSource source)
    {
        if (taken <= 0)
            return;
        int before = ChangeCrystals(taken);
        SpendingGoals.CrystalWeek.SubtractRefund(taken);
        ReportToProfileLog(
            "OBTAIN",
            log => log.LogCrystalsEarned(taken, source.ToCrystalSource(), Crystals, "", bindingToken, before, source)
        );
        RefreshSoon();
    }

    /// <summary>Adds crystals that the player has earned, and counts them for quests and statistics.</summary>
    /// <param name="description">Says more about the source, for the profile log.</param>
    /// <param name="save">Whether to send the player's progress to the server at once.</param>
    public static void AddOrSpendCrystals(
        int amount,
        CrystalSource source,
        string description,
        bool save,
        string? bindingToken,
        TransactionSource transactionSource
    )
    {
        int before = ChangeCrystals(amount);
        ReportToProfileLog(
            "OBTAIN",
            log => log.LogCrystalsEarned(amount, source, Crystals, description, bindingToken, before, transactionSource)
        );
        RefreshSoon();
        if (amount != 0)
        {
            if (save)
                ProgressSync.RequestSave(canWait: true, isForced: true, SaveUploadReason.ObtainCrystal);
            if (source is not (CrystalSource.Iap or CrystalSource.VIPreward or CrystalSource.VIPdailyReward))
                PlayerSegments.AddCrystalsEarnedToday(amount);
            QuestManager.Instance.AddWeeklyQuestProgress(QuestManager.CollectCrystals, amount);
        }
        if (source == CrystalSource.Iap && string.IsNullOrEmpty(bindingToken))
            DevPanel.ReportImpossibleState("Crystals were bought without a binding token", true);
    }

    /// <summary>
    /// Spends crystals if the amount is negative, as it usually is, and counts them for the statistics.
    /// </summary>
    public static void AddOrSpendCrystals(
        int amount,
        CrystalUse use,
        string? bindingToken,
        TransactionSource transactionSource
    )
    {
        SpendingTotals.AddCrystals(Math.Abs(amount));
        int before = ChangeCrystals(amount);
        SpendingGoals.CrystalWeek.CountSpending(-amount);
        ReportToProfileLog(
            "SPEND",
            log => log.LogCrystalsSpent(-amount, use, Crystals, "", bindingToken, before, transactionSource)
        );
        RefreshSoon();
        AnalyticsManager.Instance.ReportCrystalsSpent(use, amount);
        AnalyticsManager.Instance.ReportCurrencySpent(use.ToString(), "Crystals", -amount);
        ProgressSync.RequestSave(canWait: true, isForced: true, SaveUploadReason.SpendCrystal);
    }

    /// <summary>Takes the price at once; returns false and takes nothing if the player has too little.</summary>
    public static bool TryPay(int price, GoldUse use)
    {
        Reload();
        if (price < 0 || !HasGold(price))
            return false;
        if (price > 0)
            AddOrSpendGold(-price, use);
        return true;
    }

    /// <inheritdoc cref="TryPay(int, GoldUse)"/>
    public static bool TryPay(int price, CrystalUse use, string? bindingToken, TransactionSource transactionSource)
    {
        Reload();
        if (price < 0 || !HasCrystals(price))
            return false;
        if (price > 0)
            AddOrSpendCrystals(-price, use, bindingToken, transactionSource);
        return true;
    }

    static void ReportToProfileLog(string kind, Action<ProfileChangeLog> report)
    {
        if (!ProfileChangeLog.IsEnabled)
            return;
        try
        {
            report(ProfileChangeLog.Instance);
        }
        catch (Exception error)
        {
            Log.Error($"Cannot log a change of crystals ({kind}): {error}");
        }
    }
}
