namespace Vantorix.Game;

/// <summary>
/// The player's gold and crystals. The save is authoritative: every change loads the total, changes it and writes it
/// back at once. <see cref="TopBar"/> shows the totals.
/// </summary>
public static class Wallet
{
    public static int Gold { get; private set; }
    public static int Crystals { get; private set; }

    /// <summary>Gold earned today, apart from purchases and VIP gifts.</summary>
    public static int GoldEarnedToday
    {
        get => PlayerValues.GetProtected(SaveKeys.GoldEarnedToday);
        private set => PlayerValues.SetProtected(SaveKeys.GoldEarnedToday, value);
    }

    /// <inheritdoc cref="GoldEarnedToday"/>
    public static int CrystalsEarnedToday
    {
        get => PlayerValues.GetProtected(SaveKeys.CrystalsEarnedToday);
        private set => PlayerValues.SetProtected(SaveKeys.CrystalsEarnedToday, value);
    }

    /// <summary>Called when a new day begins.</summary>
    internal static void ResetEarnedToday() => GoldEarnedToday = CrystalsEarnedToday = 0;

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
    public static void EarnGold(int amount, GoldSource source, MatchKind match = default)
    {
        ChangeGold(amount);
        TopBar.RefreshSoon();
        if (amount == 0)
            return;
        QuestManager.Instance.AddWeeklyQuestProgress(WeeklyQuest.CollectGold, amount);
        AnalyticsManager.Instance.ReportGoldEarned(source, amount, match);
        AnalyticsManager.Instance.ReportCurrencyEarned("Golds", amount, match);
        if (source is not (GoldSource.Iap or GoldSource.VIPreward or GoldSource.VIPdailyreward))
            GoldEarnedToday = GoldEarnedToday.AddSaturated(amount);
    }

    /// <summary>
    /// Spends an amount and counts it for the statistics. The caller has to check that there is enough; TryPay does
    /// both.
    /// </summary>
    public static void SpendGold(
        int amount,
        GoldUse use,
        string? bindingToken = null,
        TransactionSource transactionSource = TransactionSource.None
    )
    {
        SpendingTotals.AddGold(amount);
        int before = ProtectedData.Get(SaveKeys.Gold);
        ChangeGold(-amount);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogResourceChange(
                RewardType.Gold,
                -amount,
                before,
                transactionSource,
                bindingToken
            );
        TopBar.RefreshSoon();
        AnalyticsManager.Instance.ReportGoldSpent(use, amount);
        AnalyticsManager.Instance.ReportCurrencySpent(use.ToString(), "Golds", amount);
    }

    /// <summary>
    /// Refunds an amount that was taken for something that never happened. Quests do not count it as earned.
    /// </summary>
    public static void RefundGold(int taken)
    {
        ChangeGold(taken);
        TopBar.RefreshSoon();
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
            log => log.LogCrystalsEarned(taken, source.ToCrystalSource(), "", before, Crystals, source, bindingToken)
        );
        TopBar.RefreshSoon();
    }

    /// <summary>Adds crystals that the player has earned, and counts them for quests and statistics.</summary>
    /// <param name="description">Says more about the source, for the profile log.</param>
    /// <param name="save">Whether to send the player's progress to the server at once.</param>
    public static void EarnCrystals(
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
            log => log.LogCrystalsEarned(amount, source, description, before, Crystals, transactionSource, bindingToken)
        );
        TopBar.RefreshSoon();
        if (amount != 0)
        {
            if (save)
                ProgressSync.RequestSave(isUrgent: true, SaveUploadReason.ObtainCrystal);
            if (source is not (CrystalSource.Iap or CrystalSource.VIPreward or CrystalSource.VIPdailyReward))
                CrystalsEarnedToday = CrystalsEarnedToday.AddSaturated(amount);
            QuestManager.Instance.AddWeeklyQuestProgress(WeeklyQuest.CollectCrystals, amount);
        }
        if (source == CrystalSource.Iap && string.IsNullOrEmpty(bindingToken))
            ImpossibleState.Report("Crystals were bought without a binding token", true);
    }

    /// <inheritdoc cref="SpendGold"/>
    public static void SpendCrystals(
        int amount,
        CrystalUse use,
        string? bindingToken,
        TransactionSource transactionSource
    )
    {
        SpendingTotals.AddCrystals(amount);
        int before = ChangeCrystals(-amount);
        SpendingGoals.CrystalWeek.CountSpending(amount);
        ReportToProfileLog(
            "SPEND",
            log => log.LogCrystalsSpent(amount, use, before, Crystals, transactionSource, bindingToken)
        );
        TopBar.RefreshSoon();
        // Unlike the other reports, this one contains the change, which is negative.
        AnalyticsManager.Instance.ReportCrystalsSpent(use, -amount);
        AnalyticsManager.Instance.ReportCurrencySpent(use.ToString(), "Crystals", amount);
        ProgressSync.RequestSave(isUrgent: true, SaveUploadReason.SpendCrystal);
    }

    /// <summary>Takes the price at once; returns false and takes nothing if the player has too little.</summary>
    public static bool TryPay(int price, GoldUse use)
    {
        Reload();
        if (price < 0 || !HasGold(price))
            return false;
        if (price > 0)
            SpendGold(price, use);
        return true;
    }

    /// <inheritdoc cref="TryPay(int, GoldUse)"/>
    public static bool TryPay(int price, CrystalUse use, string? bindingToken, TransactionSource transactionSource)
    {
        Reload();
        if (price < 0 || !HasCrystals(price))
            return false;
        if (price > 0)
            SpendCrystals(price, use, bindingToken, transactionSource);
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
