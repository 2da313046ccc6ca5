namespace Vantorix.Game;

/// <summary>
/// The permanent benefits of each VIP level, for the pages of <see cref="VipScreen"/>. A page lists only what its level
/// adds to the one below. All values come from the rules of the game, so that no page can promise anything wrong.
/// </summary>
static class VipBenefits
{
    /// <summary>
    /// All benefits. ValueAt returns the value of a benefit at a VIP level, or null if that level does not have it.
    /// </summary>
    static readonly (string TextKey, Func<int, object?> ValueAt)[] All =
    [
        ("msg_receive_gold_daily", static vip => FormattedOrNull(DailyGifts.DailyAmountForVip(vip, RewardType.Gold))),
        ("msg_get_spin", static vip => PositiveOrNull(DailyGifts.DailyAmountForVip(vip, RewardType.FreeSpin))),
        (
            "msg_revice_more_crystal_daily",
            static vip => PositiveOrNull(DailyGifts.DailyAmountForVip(vip, RewardType.Crystal))
        ),
        ("vip_daily_chest", static vip => PositiveOrNull(DailyGifts.DailyAmountForVip(vip, RewardType.NormalChest))),
        ("vip_daily_ticket", static vip => PositiveOrNull(DailyGifts.DailyAmountForVip(vip, RewardType.DroneTicket))),
        ("vip_daily_epic", static vip => PositiveOrNull(DailyGifts.DailyAmountForVip(vip, RewardType.EpicChest))),
        ("msg_double_daily_reward", static vip => TrueFromLevelOrNull(DailyGifts.MinVipForDoubledGifts, vip)),
        ("msg_double_rewards_daily_tasks", static vip => TrueFromLevelOrNull(QuestManager.VipForDoubleRewards, vip)),
        ("vip_free_wheel", static vip => GachaPopup.SecondsBetweenFreeSpins(vip) / 60),
        ("msg_reduce_cost_spin", static vip => PositiveOrNull(GachaPopup.DiscountPercentOfVip(vip))),
        ("vip_energy", static vip => VipStatus.MaxEnergyAtLevel(vip)),
        ("msg_bonus_gold_boss_kille", static vip => PositiveOrNull(100 * (BattleGold.BossGoldFactorOfVip(vip) - 1))),
        ("vip_revives", static vip => Revives.MaxOffersOf(vip)),
        (
            "vip_free_boosters",
            static vip =>
                JoinedNamesOrNull(
                    LoadoutBoosters
                        .All.Where(booster => booster.FreeVipLevel == vip)
                        .Select(static booster => ItemInfo.Of(booster.Item).Name)
                )
        ),
        (
            "vip_free_ships",
            static vip =>
                JoinedNamesOrNull(
                    Enumerable
                        .Range(ExtraShips.FirstShip, ExtraShips.LastShip - ExtraShips.FirstShip + 1)
                        .Where(ship => ExtraShips.FreeVipLevelOf(ship) == vip)
                        .Select(static ship => ShipDetailsPanel.NameOf(ship, 0))
                )
        ),
        (
            "vip_skins",
            static vip =>
                JoinedNamesOrNull(
                    Enumerable
                        .Range(1, GameNumbers.ShipCount)
                        .Where(ship => Skins.RequirementsOf(ship, 1).Vip == vip && vip > 0)
                        .Select(static ship => ShipDetailsPanel.NameOf(ship, 1))
                )
        ),
        ("vip_races", static vip => PositiveOrNull(SurvivalPricing.FreeRacesOfVip(vip))),
        ("msg_get_more_crystal_achievenment", static vip => PositiveOrNull(AchievementManager.BonusCrystalsOfVip(vip))),
        ("vip_emblems", static vip => TrueFromLevelOrNull(ClanEditorPopup.FreeEmblemVipLevel, vip)),
        ("vip_world_boss", static vip => WorldBossTurns.MaxCountOfVip(vip)),
        ("vip_clan_points", static vip => TrueFromLevelOrNull(DailyGifts.MinVipForClanBenefit, vip)),
        ("vip_quests_at_once", static vip => TrueFromLevelOrNull(HuntProgress.MinVipWithoutWaits, vip)),
    ];

    static object? PositiveOrNull(int amount) => amount > 0 ? amount : null;

    static string? FormattedOrNull(int amount) => amount > 0 ? Number(amount) : null;

    static object? TrueFromLevelOrNull(int firstVip, int vip) => vip >= firstVip ? true : null;

    /// <summary>Joins the names of things that start at exactly one level. Returns null if there are none.</summary>
    static string? JoinedNamesOrNull(IEnumerable<string> names) =>
        string.Join(", ", names) is { Length: > 0 } joined ? joined : null;

    public static IEnumerable<string> NewTextsAt(int level) =>
        NewAt(level).Select(static benefit => Localize(benefit.Text, benefit.Value));

    public static IEnumerable<(string Text, object Value)> NewAt(int level) =>
        from benefit in All
        let value = benefit.ValueAt(level)
        where value != null && !value.Equals(benefit.ValueAt(level - 1))
        select (benefit.TextKey, value);
}
