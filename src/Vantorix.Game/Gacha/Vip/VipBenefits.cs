namespace Vantorix.Game;

/// <summary>
/// The permanent benefits of each VIP level, for the pages of <see cref="VipScreen"/>. A page lists only what its level
/// adds to the one below. All values come from the rules of the game, so that no page can promise anything wrong.
/// </summary>
static class VipBenefits
{
    /// <summary>
    /// All benefits. ValueAt returns the value of a benefit at a VIP level, or null if that level does not have it.
    /// Most benefits stay at higher levels. Lists of names only contain what begins at exactly this level.
    /// </summary>
    static readonly (string TextKey, Func<int, object?> ValueAt)[] All =
    [
        ("msg_receive_gold_daily", static vip => FormatOrNull(DailyGifts.GetDailyVipAmount(vip, RewardType.Gold))),
        ("msg_get_spin", static vip => GetPositiveOrNull(DailyGifts.GetDailyVipAmount(vip, RewardType.FreeSpin))),
        (
            "msg_revice_more_crystal_daily",
            static vip => GetPositiveOrNull(DailyGifts.GetDailyVipAmount(vip, RewardType.Crystal))
        ),
        ("vip_daily_chest", static vip => GetPositiveOrNull(DailyGifts.GetDailyVipAmount(vip, RewardType.NormalChest))),
        (
            "vip_daily_ticket",
            static vip => GetPositiveOrNull(DailyGifts.GetDailyVipAmount(vip, RewardType.DroneTicket))
        ),
        ("vip_daily_epic", static vip => GetPositiveOrNull(DailyGifts.GetDailyVipAmount(vip, RewardType.EpicChest))),
        ("msg_double_daily_reward", static vip => GetTrueOrNull(DailyGifts.MinVipForDoubledGifts, vip)),
        ("msg_double_rewards_daily_tasks", static vip => GetTrueOrNull(QuestManager.VipForDoubleRewards, vip)),
        ("vip_free_wheel", static vip => GachaPopup.GetSecondsBetweenFreeSpins(vip) / 60),
        ("msg_reduce_cost_spin", static vip => GetPositiveOrNull(GachaPopup.GetVipDiscountPercent(vip))),
        ("vip_energy", static vip => VipStatus.GetMaxEnergy(vip)),
        ("msg_bonus_gold_boss_kille", static vip => GetPositiveOrNull(100 * (BattleGold.GetBossGoldFactor(vip) - 1))),
        ("vip_revives", static vip => Revives.GetMaxOffers(vip)),
        (
            "vip_free_boosters",
            static vip =>
                JoinNamesOrNull(
                    LoadoutBoosters
                        .All.Where(booster => booster.FreeVipLevel == vip)
                        .Select(static booster => ItemInfo.Of(booster.Item).Name)
                )
        ),
        (
            "vip_free_ships",
            static vip =>
                JoinNamesOrNull(
                    Enumerable
                        .Range(ExtraShips.FirstShip, ExtraShips.LastShip - ExtraShips.FirstShip + 1)
                        .Where(ship => ExtraShips.GetFreeVipLevel(ship) == vip)
                        .Select(static ship => HangarDetailsPanel.GetShipName(ship, 0))
                )
        ),
        (
            "vip_skins",
            static vip =>
                JoinNamesOrNull(
                    Enumerable
                        .Range(1, GameNumbers.ShipCount)
                        .Where(ship => Skins.GetRequirements(ship, 1).Vip == vip && vip > 0)
                        .Select(static ship => HangarDetailsPanel.GetShipName(ship, 1))
                )
        ),
        ("vip_races", static vip => GetPositiveOrNull(SurvivalPricing.GetVipFreeRaces(vip))),
        (
            "msg_get_more_crystal_achievenment",
            static vip => GetPositiveOrNull(AchievementManager.GetVipBonusCrystals(vip))
        ),
        ("vip_emblems", static vip => GetTrueOrNull(ClanEditorPopup.FreeEmblemVipLevel, vip)),
        ("vip_world_boss", static vip => WorldBossTurns.GetMaxCount(vip)),
        ("vip_clan_points", static vip => GetTrueOrNull(DailyGifts.MinVipForClanBenefit, vip)),
        ("vip_quests_at_once", static vip => GetTrueOrNull(HuntProgress.MinVipWithoutWaits, vip)),
    ];

    static object? GetPositiveOrNull(int amount) => amount > 0 ? amount : null;

    static string? FormatOrNull(int amount) => amount > 0 ? FormatNumber(amount) : null;

    /// <summary>For benefits without a number, whose text does not show the value.</summary>
    static object? GetTrueOrNull(int firstVip, int vip) => vip >= firstVip ? true : null;

    /// <summary>Joins the names of things that start at exactly one level. Returns null if there are none.</summary>
    static string? JoinNamesOrNull(IEnumerable<string> names) =>
        string.Join(", ", names) is { Length: > 0 } joined ? joined : null;

    public static IEnumerable<string> GetNewTexts(int level) =>
        GetNewBenefits(level).Select(static benefit => Localize(benefit.TextKey, benefit.Value));

    public static IEnumerable<(string TextKey, object Value)> GetNewBenefits(int level) =>
        from benefit in All
        let value = benefit.ValueAt(level)
        where value != null && !value.Equals(benefit.ValueAt(level - 1))
        select (benefit.TextKey, value);
}
