namespace Vantorix.Game;

/// <summary>
/// The player's gold and crystals, and the top bar that shows them. The save is authoritative: every change loads the
/// total, changes it and writes it back at once.
/// </summary>
public partial class Wallet : Singleton<Wallet>
{
    public static int gold { get; private set; }
    public static int crystal { get; private set; }

    /// <summary>Compares with the last loaded total, without reading the save.</summary>
    public static bool CheckGold(int countCheck) => gold >= countCheck;

    public static bool CheckCrystal(int countCheck) => crystal >= countCheck;

    public static void Reload()
    {
        gold = DecodeData.Get(GAMESTATE.GOLD);
        crystal = DecodeData.Get(GAMESTATE.CRYSTAl);
    }

    static void ChangeGold(int up)
    {
        gold = Math.Max(0, DecodeData.Get(GAMESTATE.GOLD).AddSaturated(up));
        DecodeData.Set(GAMESTATE.GOLD, gold);
    }

    /// <summary>Returns the total before the change.</summary>
    static int ChangeCrystal(int up)
    {
        int before = DecodeData.Get(GAMESTATE.CRYSTAl);
        crystal = Math.Max(0, before.AddSaturated(up));
        DecodeData.Set(GAMESTATE.CRYSTAl, crystal);
        return before;
    }

    public static void UpdateGold(int up, CollectGold collectGold, PVPType type = default)
    {
        ChangeGold(up);
        Refresh();
        if (up == 0)
            return;
        NewQuestManager.instance.AddWeeklyQuestProgress(NewQuestManager.CollectGold, Math.Abs(up));
        AnalyticsManager.Instance.CollectGold(collectGold, up, type);
        AnalyticsManager.Instance.LogEvent_EarnCurrency("Golds", up, type);
        if (collectGold is not (CollectGold.IAP or CollectGold.VIPreward or CollectGold.VIPdailyreward))
            ItemManager.AddGoldEarnedToday(up);
    }

    /// <summary>A negative amount spends.</summary>
    public static void UpdateGold(
        int up,
        SpendGold spendGold,
        string? bindingToken = null,
        TransactionSource sourceTrans = TransactionSource.None
    )
    {
        AnalyticsManager.Instance.SetTotalGoldSpend(Math.Abs(up));
        int before = DecodeData.Get(GAMESTATE.GOLD);
        ChangeGold(up);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnObtainSpendResource(
                TypeRewardAll.GOLD,
                up,
                before,
                bindingToken,
                sourceTrans
            );
        Refresh();
        AnalyticsManager.Instance.SpendGold(spendGold, -up);
        AnalyticsManager.Instance.LogEvent_SpendCurrency(spendGold.ToString(), "Golds", -up);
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
        int up,
        CollectCrystal collectCrystal,
        string des,
        bool save,
        string? bindingToken,
        TransactionSource transactionSource
    )
    {
        int before = ChangeCrystal(up);
        ReportCrystals(
            "OBTAIN",
            log => log.OnObtainCrystal(up, collectCrystal, crystal, des, bindingToken, before, transactionSource)
        );
        Refresh();
        if (up != 0)
        {
            if (save)
                SyncGameManager.SaveBatchData(true, true, SendSaveReason.ObtainCrystal);
            if (collectCrystal is not (CollectCrystal.IAP or CollectCrystal.VIPreward or CollectCrystal.VIPdailyReward))
                ItemManager.AddCrystalEarnedToday(up);
            NewQuestManager.instance.AddWeeklyQuestProgress(NewQuestManager.CollectCrystals, up);
        }
        if (collectCrystal == CollectCrystal.IAP && string.IsNullOrEmpty(bindingToken))
            MGDebugHotkey.ThrowException("UpdateCrystal IAP EXCEPTION: NO TRANSACTION ID", true);
    }

    /// <summary>A negative amount spends.</summary>
    public static void UpdateCrystal(
        int up,
        SpendCrystal spendCrystal,
        string? des,
        bool save,
        string? bindingToken,
        TransactionSource sourceTrans
    )
    {
        AnalyticsManager.Instance.SetTotalCrystalSpend(Math.Abs(up));
        int before = ChangeCrystal(up);
        SpendingGoals.Crystals.Count(-up);
        ReportCrystals(
            "SPEND",
            log => log.OnSpendCrystal(-up, spendCrystal, crystal, "", bindingToken, before, sourceTrans)
        );
        Refresh();
        AnalyticsManager.Instance.SpendCrystal(spendCrystal, up);
        AnalyticsManager.Instance.LogEvent_SpendCurrency(spendCrystal.ToString(), "Crystals", -up);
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
