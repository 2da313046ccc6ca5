namespace Vantorix.Game;

// What the daily gifts contain.
public static partial class DailyGifts
{
    public const int MinVipForDoubledGifts = 9;

    public const int MinVipForClanBenefit = 11;

    /// <summary>The gift of each day, day 1 first.</summary>
    static readonly (RewardType Id, int Amount)[] Gifts =
    [
        (RewardType.Gold, 1000),
        (RewardType.PowerBooster, 3),
        (RewardType.SuperBooster, 2),
        (RewardType.Crystal, 1),
        (RewardType.EvolveStone4, 1),
        (RewardType.Shield, 1),
        (RewardType.Crystal, 2),
        (RewardType.EvolveStone5, 1),
        (RewardType.Gold, 2000),
        (RewardType.BombBooster, 1),
        (RewardType.NormalChest, 1),
        (RewardType.EvolveStone6, 1),
        (RewardType.SuperBooster, 3),
        (RewardType.Crystal, 2),
        (RewardType.Shield, 2),
        (RewardType.Gold, 3000),
        (RewardType.EvolveStone7, 1),
        (RewardType.BombBooster, 2),
        (RewardType.ExtraLife, 2),
        (RewardType.EvolveStone8, 1),
        (RewardType.Crystal, 3),
        (RewardType.EpicChest, 1),
        (RewardType.EvolveStone9, 1),
        (RewardType.Gold, 5000),
        (RewardType.Crystal, 4),
        (RewardType.EvolveStone10, 1),
        (RewardType.ExtraLife, 3),
        (RewardType.MythicalChest, 1),
    ];

    /// <summary>Additional gifts for every day, from a VIP level on.</summary>
    static readonly (int FromVip, RewardType Id, int Amount)[] VipGifts =
    [
        (1, RewardType.Gold, 1000),
        (1, RewardType.FreeSpin, 1),
        (5, RewardType.NormalChest, 1),
        (3, RewardType.Crystal, 1),
        (7, RewardType.DroneTicket, 1),
        (8, RewardType.EpicChest, 1),
    ];

    /// <summary>
    /// Days with the best gifts. These are doubled only if the server's operator allows it, and the last one never is.
    /// </summary>
    static readonly int[] BestGiftDays = [4, 7, 14, 21, 22, 25, 27, 28];

    /// <summary>Returns an empty gift after day 28.</summary>
    public static (RewardType Id, int Amount) GetGift(int day) => Gifts.ElementAtOrDefault(day - 1);

    /// <summary>Returns the amount of the first additional gift that players get from this VIP level on.</summary>
    public static int GetVipGiftAmount(int level) => VipGifts.First(gift => gift.FromVip == level).Amount;

    /// <summary>Returns how much of an item a player with this VIP level gets every day.</summary>
    public static int GetDailyVipAmount(int vip, RewardType id) =>
        VipGifts.Where(gift => gift.Id == id && vip >= gift.FromVip).Sum(static gift => gift.Amount);

    /// <summary>Returns whether the gift can be doubled: on most days, for players without a VIP level.</summary>
    static bool CanDouble(int day)
    {
        if (VipStatus.Level >= 1 || day == DailyGiftPopup.DayCount)
            return false;
        return OperatorSettings.BestGiftDoublingSwitch == 1 || !BestGiftDays.Contains(day);
    }
}
