namespace Vantorix.Game;

// The VIP level and its benefits.
public partial class ItemManager
{
    /// <summary>Total points needed for each VIP level, level 1 first.</summary>
    static readonly int[] VipPoints = [1, 3, 6, 11, 21, 51, 100, 200, 500, 1000, 2000, 4000];

    /// <summary>Returns the total points needed for the level, or 0 beyond the last one.</summary>
    public static int PointsForVipLevel(int level) => VipPoints.ElementAtOrDefault(level - 1);

    public static int VipLevelAt(int points) => VipPoints.Count(needed => points >= needed);

    /// <summary>
    /// Handles the very first purchase: a player without a VIP level gets level 1. Returns false for all later
    /// purchases.
    /// </summary>
    public static bool CheckSetPaidUser(bool showAtChooseLevel)
    {
        if (isLocalPaidSet || GetStored("isPaidSet") == 1)
            return false;
        isLocalPaidSet = true;
        SetStored("isPaidSet", 1);
        bool getsVip = GetEncoded(SaveKeys.VIP) <= 0;
        if (getsVip)
        {
            SetEncoded(SaveKeys.VIP_POINT, VipPoints[0]);
            SetVip(1, VipPoints.Length);
        }
        SyncGameManager.SaveBatchData(false, false, SendSaveReason.NONE);
        if (showAtChooseLevel)
            UILoadout.Instance.Show(false);
        return true;
    }

    /// <summary>Recalculates the VIP level from the points, once per save.</summary>
    public static void CheckVipForUpdateOnly() =>
        RunOnce("vipUpdate1", static () => SetVip(VipLevelAt(GetEncoded(SaveKeys.VIP_POINT)), VipPoints.Length));

    public static int vip => GetEncoded(SaveKeys.VIP);

    public static void AddVipPoints(int points)
    {
        SetEncoded(SaveKeys.VIP_POINT, GetEncoded(SaveKeys.VIP_POINT).AddSaturated(points));
        int level = VipLevelAt(GetEncoded(SaveKeys.VIP_POINT));
        // A gift can grant a level without its points, so only a loss of points may lower the level.
        SetVip(points < 0 ? level : Math.Max(GetEncoded(SaveKeys.VIP), level), VipPoints.Length);
    }

    public static void SetVip(int nVip, int lengthVip)
    {
        const string CopyKey = "Vip";
        if (GetStored(CopyKey, nVip) > nVip)
            Log.Error($"VIP LEVEL DECREASED from {GetStored(CopyKey)} to {nVip}");
        SetStored(CopyKey, nVip);
        SetEncoded(SaveKeys.VIP, nVip);
        for (int level = 1; level <= Math.Min(nVip, lengthVip); level++)
            VipLevels.MarkReached(level);
        // Grant the benefits at once instead of at the next start: a start must not change what the player has won, or
        // the server would treat the save as separate progress.
        GrantVipBenefits();
        SetMaxEnergy();
    }

    /// <summary>Updates the maximum play energy, which depends on the VIP level and the tech tree.</summary>
    public static void SetMaxEnergy()
    {
        GameNumbers.MAX_ENERGY_TIME = MaxEnergyOfVip(vip) + (int)TechManager.GetTechStat(TechID.MAX_ENERGY);
        Wallet.Refresh();
    }

    public static int MaxEnergyOfVip(int vip) =>
        vip > 5 ? 120
        : vip > 3 ? 110
        : 100;
}
