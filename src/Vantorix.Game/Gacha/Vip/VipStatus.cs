namespace Vantorix.Game;

/// <summary>
/// The VIP level. Purchases give points, and points raise the level. Each level has a one-time gift (<see
/// cref="VipGifts"/>) and permanent benefits (<see cref="VipBenefits"/>).
/// </summary>
public static class VipStatus
{
    /// <summary>Total points needed for each VIP level, level 1 first.</summary>
    static readonly int[] PointsByLevel = [1, 3, 6, 11, 21, 51, 100, 200, 500, 1000, 2000, 4000];

    /// <summary>Returns the total points needed for the level, or 0 beyond the last one.</summary>
    public static int GetPointsForLevel(int level) => PointsByLevel.ElementAtOrDefault(level - 1);

    public static int GetLevel(int points) => PointsByLevel.Count(needed => points >= needed);

    /// <summary>
    /// Gives the player VIP level 1 without a purchase. This works only once, and not for players with a higher level.
    /// </summary>
    public static void GrantFirstLevel()
    {
        const string GrantedKey = "isPaidSet";
        if (SessionNotices.IsFirstVipLevelGranted || PlayerValues.GetPlain(GrantedKey) == 1)
            return;
        SessionNotices.IsFirstVipLevelGranted = true;
        PlayerValues.SetPlain(GrantedKey, 1);
        if (PlayerValues.GetProtected(SaveKeys.VipLevel) <= 0)
        {
            PlayerValues.SetProtected(SaveKeys.VipPoints, PointsByLevel[0]);
            SetLevel(1);
        }
        ProgressSync.RequestSave(isUrgent: true, SaveUploadReason.None);
    }

    /// <summary>Recalculates the VIP level from the points, once per save.</summary>
    public static void MigrateLevel() =>
        SaveMigrations.RunOnce(
            "vipUpdate1",
            static () => SetLevel(GetLevel(PlayerValues.GetProtected(SaveKeys.VipPoints)))
        );

    public static int Level => PlayerValues.GetProtected(SaveKeys.VipLevel);

    public static void AddPoints(int points)
    {
        PlayerValues.SetProtected(
            SaveKeys.VipPoints,
            PlayerValues.GetProtected(SaveKeys.VipPoints).AddSaturated(points)
        );
        int level = GetLevel(PlayerValues.GetProtected(SaveKeys.VipPoints));
        // A gift can grant a level without its points, so only a loss of points may lower the level.
        if (points >= 0)
            level = Math.Max(level, PlayerValues.GetProtected(SaveKeys.VipLevel));
        SetLevel(level);
    }

    /// <summary>Sets the level, unlocks its gift and those of the levels below, and grants its benefits.</summary>
    public static void SetLevel(int level)
    {
        // A second copy of the level, kept to notice a loss.
        const string LastLevelKey = "Vip";
        if (PlayerValues.GetPlain(LastLevelKey, level) > level)
            Log.Error($"VIP LEVEL DECREASED from {PlayerValues.GetPlain(LastLevelKey)} to {level}");
        PlayerValues.SetPlain(LastLevelKey, level);
        PlayerValues.SetProtected(SaveKeys.VipLevel, level);
        for (int gift = 1; gift <= Math.Min(level, VipGifts.LastLevel); gift++)
            VipGifts.UnlockGift(gift);
        // Grant the benefits now. If the next start granted them, the save would change without any play, and the
        // server would treat it as separate progress.
        VipGrants.GrantAll();
        RefreshMaxEnergy();
    }

    /// <summary>Updates the maximum play energy, which depends on the VIP level and the tech tree.</summary>
    public static void RefreshMaxEnergy()
    {
        GameNumbers.MaxEnergy = GetMaxEnergy(Level) + (int)TechProgress.GetStrength(TechId.MaxEnergy);
        TopBar.RefreshSoon();
    }

    public static int GetMaxEnergy(int vip) =>
        vip switch
        {
            >= 6 => 120,
            >= 4 => 110,
            _ => 100,
        };
}
