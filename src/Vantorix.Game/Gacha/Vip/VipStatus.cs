namespace Vantorix.Game;

/// <summary>The VIP level and its benefits.</summary>
public static class VipStatus
{
    /// <summary>Total points needed for each VIP level, level 1 first.</summary>
    static readonly int[] PointsByLevel = [1, 3, 6, 11, 21, 51, 100, 200, 500, 1000, 2000, 4000];

    /// <summary>Returns the total points needed for the level, or 0 beyond the last one.</summary>
    public static int PointsForLevel(int level) => PointsByLevel.ElementAtOrDefault(level - 1);

    public static int LevelAt(int points) => PointsByLevel.Count(needed => points >= needed);

    /// <summary>
    /// Handles the very first purchase: a player without a VIP level gets level 1. Returns false for all later
    /// purchases.
    /// </summary>
    public static bool HandleFirstPurchase(bool shouldOpenLoadout)
    {
        const string Flag = "isPaidSet";
        if (GameSession.IsFirstPurchaseHandled || Counters.GetPlain(Flag) == 1)
            return false;
        GameSession.IsFirstPurchaseHandled = true;
        Counters.SetPlain(Flag, 1);
        if (Counters.GetProtected(SaveKeys.VipLevel) <= 0)
        {
            Counters.SetProtected(SaveKeys.VipPoints, PointsByLevel[0]);
            SetLevel(1, PointsByLevel.Length);
        }
        ProgressSync.RequestSaveOfChanges(false, false, SaveUploadReason.None);
        if (shouldOpenLoadout)
            LoadoutPopup.Instance.Show(false);
        return true;
    }

    /// <summary>Recalculates the VIP level from the points, once per save.</summary>
    public static void MigrateLevel() =>
        SaveMigrations.RunOnce(
            "vipUpdate1",
            static () => SetLevel(LevelAt(Counters.GetProtected(SaveKeys.VipPoints)), PointsByLevel.Length)
        );

    public static int Level => Counters.GetProtected(SaveKeys.VipLevel);

    public static void AddPoints(int points)
    {
        Counters.SetProtected(SaveKeys.VipPoints, Counters.GetProtected(SaveKeys.VipPoints).AddSaturated(points));
        int level = LevelAt(Counters.GetProtected(SaveKeys.VipPoints));
        // A gift can grant a level without its points, so only a loss of points may lower the level.
        if (points >= 0)
            level = Math.Max(level, Counters.GetProtected(SaveKeys.VipLevel));
        SetLevel(level, PointsByLevel.Length);
    }

    public static void SetLevel(int level, int lastLevelWithGift)
    {
        const string CopyKey = "Vip";
        if (Counters.GetPlain(CopyKey, level) > level)
            Log.Error($"VIP LEVEL DECREASED from {Counters.GetPlain(CopyKey)} to {level}");
        Counters.SetPlain(CopyKey, level);
        Counters.SetProtected(SaveKeys.VipLevel, level);
        for (int gift = 1; gift <= Math.Min(level, lastLevelWithGift); gift++)
            VipGifts.UnlockGift(gift);
        // Grant the benefits at once instead of at the next start: a start must not change what the player has won, or
        // the server would treat the save as separate progress.
        SessionStart.GrantVipBenefits();
        RefreshMaxEnergy();
    }

    /// <summary>Updates the maximum play energy, which depends on the VIP level and the tech tree.</summary>
    public static void RefreshMaxEnergy()
    {
        GameNumbers.MaxEnergy = MaxEnergyAtLevel(Level) + (int)TechProgress.StrengthOf(TechId.MAX_ENERGY);
        Wallet.RefreshSoon();
    }

    public static int MaxEnergyAtLevel(int vip) =>
        vip switch
        {
            >= 6 => 120,
            >= 4 => 110,
            _ => 100,
        };
}
