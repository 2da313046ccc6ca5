namespace Vantorix.Game;

/// <summary>
/// The player's gold and crystals, and the top bar that shows them. The save is authoritative: every change loads the
/// total, changes it and writes it back at once.
/// </summary>
public partial class Wallet : SceneSingleton<Wallet>
{
    public static int gold { get; private set; }
    public static int crystal { get; private set; }

    /// <summary>Compares with the last loaded total, without reading the save.</summary>
    public static bool CheckGold(int countCheck) => gold >= countCheck;

    public static bool CheckCrystal(int countCheck) => crystal >= countCheck;

    public static void Reload()
    {
        gold = DecodeData.Get(SaveKeys.GOLD);
        crystal = DecodeData.Get(SaveKeys.CRYSTAl);
    }

    static void ChangeGold(int amount)
    {
        gold = Math.Max(0, DecodeData.Get(SaveKeys.GOLD).AddSaturated(amount));
        DecodeData.Set(SaveKeys.GOLD, gold);
    }

    /// <summary>Returns the total before the change.</summary>
    static int ChangeCrystal(int amount)
    {
        int before = DecodeData.Get(SaveKeys.CRYSTAl);
        crystal = Math.Max(0, before.AddSaturated(amount));
        DecodeData.Set(SaveKeys.CRYSTAl, crystal);
        return before;
    }

    public static void UpdateGold(int amount, CollectGold collectGold, PVPType type = default)
    {
        ChangeGold(amount);
        Refresh();
        if (amount == 0)
            return;
        NewQuestManager.instance.AddWeeklyQuestProgress(NewQuestManager.CollectGold, Math.Abs(amount));
        AnalyticsManager.Instance.CollectGold(collectGold, amount, type);
        AnalyticsManager.Instance.LogEvent_EarnCurrency("Golds", amount, type);
        if (collectGold is not (CollectGold.IAP or CollectGold.VIPreward or CollectGold.VIPdailyreward))
            ItemManager.AddGoldEarnedToday(amount);
    }

    /// <summary>A negative amount spends.</summary>
    public static void UpdateGold(
        int amount,
        SpendGold spendGold,
        string? bindingToken = null,
        TransactionSource sourceTrans = TransactionSource.None
    )
    {
        AnalyticsManager.Instance.SetTotalGoldSpend(Math.Abs(amount));
        int before = DecodeData.Get(SaveKeys.GOLD);
        ChangeGold(amount);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnObtainSpendResource(
                TypeRewardAll.GOLD,
                amount,
                before,
                bindingToken,
                sourceTrans
            );
        Refresh();
        AnalyticsManager.Instance.SpendGold(spendGold, -amount);
        AnalyticsManager.Instance.LogEvent_SpendCurrency(spendGold.ToString(), "Golds", -amount);
    }

    /// <summary>
    /// Refunds an amount that was taken for something that never happened. Quests do not count it as earned.
    /// </summary>
    public static void RefundGold(int taken)
    {
        ChangeGold(taken);
        Refresh();
    }

    /// <inheritdoc cref="RefundGold"/>
    public static void RefundCrystals(int taken, string bindingToken, TransactionSource source)
    {
        if (taken <= 0)
            return;
        int before = ChangeCrystal(taken);
        SpendingGoals.Crystals.SubtractRefund(taken);
        ReportCrystals(
            "OBTAIN",
            log => log.OnObtainCrystal(taken, source.ForCrystals(), crystal, "", bindingToken, before, source)
        );
        Refresh();
    }

    public static void UpdateCrystal(
        int amount,
        CollectCrystal collectCrystal,
        string des,
        bool save,
        string? bindingToken,
        TransactionSource transactionSource
    )
    {
        int before = ChangeCrystal(amount);
        ReportCrystals(
            "OBTAIN",
            log => log.OnObtainCrystal(amount, collectCrystal, crystal, des, bindingToken, before, transactionSource)
        );
        Refresh();
        if (amount != 0)
        {
            if (save)
                SyncGameManager.SaveBatchData(true, true, SendSaveReason.ObtainCrystal);
            if (collectCrystal is not (CollectCrystal.IAP or CollectCrystal.VIPreward or CollectCrystal.VIPdailyReward))
                ItemManager.AddCrystalEarnedToday(amount);
            NewQuestManager.instance.AddWeeklyQuestProgress(NewQuestManager.CollectCrystals, amount);
        }
        if (collectCrystal == CollectCrystal.IAP && string.IsNullOrEmpty(bindingToken))
            MGDebugHotkey.ThrowException("UpdateCrystal IAP EXCEPTION: NO TRANSACTION ID", true);
    }

    /// <summary>A negative amount spends.</summary>
    public static void UpdateCrystal(
        int amount,
        SpendCrystal spendCrystal,
        string? des,
        bool save,
        string? bindingToken,
        TransactionSource sourceTrans
    )
    {
        AnalyticsManager.Instance.SetTotalCrystalSpend(Math.Abs(amount));
        int before = ChangeCrystal(amount);
        SpendingGoals.Crystals.Count(-amount);
        ReportCrystals(
            "SPEND",
            log => log.OnSpendCrystal(-amount, spendCrystal, crystal, "", bindingToken, before, sourceTrans)
        );
        Refresh();
        AnalyticsManager.Instance.SpendCrystal(spendCrystal, amount);
        AnalyticsManager.Instance.LogEvent_SpendCurrency(spendCrystal.ToString(), "Crystals", -amount);
        SyncGameManager.SaveBatchData(true, true, SendSaveReason.SpendCrystal);
    }

    /// <summary>Takes the price at once; returns false and takes nothing if the player has too little.</summary>
    public static bool TryPay(int price, SpendGold spendGold)
    {
        Reload();
        if (price < 0 || !CheckGold(price))
            return false;
        if (price > 0)
            UpdateGold(-price, spendGold);
        return true;
    }

    /// <inheritdoc cref="TryPay(int, SpendGold)"/>
    public static bool TryPay(int price, SpendCrystal spendCrystal, string? bindingToken, TransactionSource sourceTrans)
    {
        Reload();
        if (price < 0 || !CheckCrystal(price))
            return false;
        if (price > 0)
            UpdateCrystal(-price, spendCrystal, null, true, bindingToken, sourceTrans);
        return true;
    }

    static void ReportCrystals(string kind, Action<UpdateProfileBehaviour> report)
    {
        if (!UpdateProfileBehaviour.ENABLED)
            return;
        try
        {
            report(UpdateProfileBehaviour.instance);
        }
        catch (Exception error)
        {
            Log.Error($"{kind} CRYSTAL EXCEPTION: {error}");
        }
    }
}
