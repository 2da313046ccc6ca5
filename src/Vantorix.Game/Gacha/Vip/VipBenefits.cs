namespace Vantorix.Game;

/// <summary>
/// The permanent benefits of each VIP level. Values come from the rules themselves, so that no page can promise
/// anything wrong. Each page lists what its level adds to the one below.
/// </summary>
static class VipBenefits
{
    /// <summary>
    /// The text key of a benefit, and its value at a VIP level, or null if the level does not have it.
    /// </summary>
    static readonly (string TextKey, Func<int, object?> ValueAt)[] All =
    [
        ("msg_receive_gold_daily", static vip => FormattedOrNull(DailyGifts.AmountOfVip(vip, TypeRewardAll.GOLD))),
        ("msg_get_spin", static vip => PositiveOrNull(DailyGifts.AmountOfVip(vip, TypeRewardAll.SPIN))),
        (
            "msg_revice_more_crystal_daily",
            static vip => PositiveOrNull(DailyGifts.AmountOfVip(vip, TypeRewardAll.CRYSTAL))
        ),
        ("vip_daily_chest", static vip => PositiveOrNull(DailyGifts.AmountOfVip(vip, TypeRewardAll.NORMAL_CHEST))),
        ("vip_daily_ticket", static vip => PositiveOrNull(DailyGifts.AmountOfVip(vip, TypeRewardAll.TICKET_MINISHIP))),
        ("vip_daily_epic", static vip => PositiveOrNull(DailyGifts.AmountOfVip(vip, TypeRewardAll.EPIC_CHEST))),
        ("msg_double_daily_reward", static vip => TrueOrNull(DailyGifts.VipOfDoubledGifts, vip)),
        ("msg_double_rewards_daily_tasks", static vip => TrueOrNull(NewQuestManager.VipForDoubleRewards, vip)),
        ("vip_free_wheel", static vip => SpinController.FreeTurnInterval(vip) / 60),
        ("msg_reduce_cost_spin", static vip => PositiveOrNull(SpinController.DiscountOfVip(vip))),
        ("vip_energy", static vip => ItemManager.MaxEnergyOfVip(vip)),
        ("msg_bonus_gold_boss_kille", static vip => PositiveOrNull(100 * (EndGameGoldManager.BossGoldOfVip(vip) - 1))),
        ("vip_revives", static vip => GameManager.RevivesOf(vip)),
        (
            "vip_free_boosters",
            static vip =>
                Names(
                    LoadoutBoosters
                        .All.Where(booster => booster.FreeFrom == vip)
                        .Select(static booster => ItemInfo.Of(booster.Stock).Name)
                )
        ),
        (
            "vip_free_ships",
            static vip =>
                Names(
                    Enumerable
                        .Range(ExtraShips.First, ExtraShips.Last - ExtraShips.First + 1)
                        .Where(ship => ExtraShips.FreeVipLevelOf(ship) == vip)
                        .Select(static ship => UIUpgradeShip.NameOf(ship, 0))
                )
        ),
        (
            "vip_skins",
            static vip =>
                Names(
                    Enumerable
                        .Range(1, GameNumbers.MAX_SHIP)
                        .Where(ship => Skins.RequirementsOf(ship, 1).Vip == vip && vip > 0)
                        .Select(static ship => UIUpgradeShip.NameOf(ship, 1))
                )
        ),
        ("vip_races", static vip => PositiveOrNull(SurvivalJoinCost.FreeTurnsOfVip(vip))),
        ("msg_get_more_crystal_achievenment", static vip => PositiveOrNull(AchievementManager.BonusOfVip(vip))),
        ("vip_emblems", static vip => TrueOrNull(PopupCreateClan.FreeEmblemVipLevel, vip)),
        ("vip_world_boss", static vip => WorldBossTurns.MaxTurnsOfVip(vip)),
        ("vip_clan_points", static vip => TrueOrNull(DailyGifts.VipOfClanBenefit, vip)),
        ("vip_quests_at_once", static vip => TrueOrNull(WeeklyQuestManager.VipWithoutWaits, vip)),
    ];

    static object? PositiveOrNull(int amount) => amount > 0 ? amount : null;

    static string? FormattedOrNull(int amount) => amount > 0 ? Number(amount) : null;

    static object? TrueOrNull(int firstVip, int vip) => vip >= firstVip ? true : null;

    /// <summary>Joins the names of things that start at exactly one level. Returns null if there are none.</summary>
    static string? Names(IEnumerable<string> names) =>
        string.Join(", ", names) is { Length: > 0 } joined ? joined : null;

    public static IEnumerable<string> Of(int level) =>
        NewAt(level).Select(static benefit => Localize(benefit.Text, benefit.Value));

    public static IEnumerable<(string Text, object Value)> NewAt(int level) =>
        from benefit in All
        let value = benefit.ValueAt(level)
        where value != null && !value.Equals(benefit.ValueAt(level - 1))
        select (benefit.TextKey, value);
}
