/*
 * Describes events as delegates that are asked at the moment of use, so an entry keeps no progress
 * of its own. The Of overloads fill in what mini events and spending goals have in common, and the
 * remaining entries of All call the constructor. Calls joins the three conditions under which an
 * entry wants attention: it runs, its level is reached and it has news.
 */
namespace Vantorix.Game;

/// <summary>An event in the list of those that run. Another one is a line in <see cref="All"/>.</summary>
public sealed record EventWay(string Title, string Picture, Func<bool> IsRunning, Func<TimeSpan> Left, Func<string> Standing, Action Open)
{
    /// <summary>
    /// Entries that leave this default, such as the world boss, never make Calls true.
    /// </summary>
    public Func<bool> HasNews { get; init; } = static () => false;

    /// <summary>The campaign level that opens it.</summary>
    public int Level { get; init; } = SyncDataUtil.LEVEL_EVENT;


    /// <summary>
    /// The kind is looked up at each call, so the entry follows the event as it starts and ends.
    /// Level keeps its default.
    /// </summary>
    static EventWay Of(MiniEvent kind, string title, string picture, Func<string> standing, Action open, Func<bool> hasNews) =>
        new(title, picture, () => MiniEvents.Find(kind) != null, () => MiniEvents.LeftOf(kind), standing, open) { HasNews = hasNews };

    /// <summary>
    /// A goal counts once Total equals its amount: goals at 100, 300 and 500 with a Total of 300
    /// give 2/3.
    /// </summary>
    static EventWay Of(SpendingGoals goals, string title, string picture, Action open) =>
        new(title, picture, () => goals.IsRunning, () => goals.Left, () => $"{goals.Goals.Count(goal => goals.Total >= goal.at)}/{goals.Goals.Count}", open) { HasNews = () => goals.HasClaim };

    /// <summary>
    /// The lambdas run only when called, but levels and method targets such as HomeWays.Spin are
    /// read once, while this array is built, so they must be set by then.
    /// </summary>
    public static readonly EventWay[] All =
    [
        new("event_title", "icons/festival", static () => TimeEvent.status > 1, static () => TimeEvent.Left, static () => $"{EventProgress.Passed}/{EventProgress.Levels}", EventScreen.Enter)
        {
            // Status 2 already counts as running, but only status 3 with a waiting award is news.
            Level = 20,
            HasNews = static () => TimeEvent.status == 3 && EventBoard.Award == AwardState.Waits,
        },
        new("gift_boxes", "icons/gift-box", static () => GiftBoxes.IsRunning, static () => GiftBoxes.Left, static () => "x" + Number(ItemManager.GetTotalEasterEgg()), static () => UIEasterHoliday.Instance.Show())
        {
            Level = GiftBoxes.FirstLevel,
            HasNews = static () => GiftBoxes.HasNews,
        },
        Of(MiniEvent.BOSS_HUNTER, "event_bosses", "icons/boss-medal", static () => Number(MiniExchange.Bosses.Gathered), static () => UIEventBoss.Instance.Show(), static () => MiniExchange.Bosses.HasNews),
        Of(MiniEvent.INFINITY_STONE, "event_stones", "icons/random-stone", static () => $"{StoneEvent.CompleteKinds}/{StoneEvent.Kinds}", static () => UIEventStone.Instance.Show(), static () => StoneEvent.HasNews),
        Of(MiniEvent.DRONE_FORCE, "event_drones", "pickups/quest-drone", static () => Number(MiniExchange.Drones.Gathered), static () => UIEventDrone.Instance.Show(), static () => MiniExchange.Drones.HasNews),
        Of(MiniEvent.PVP_CHAMPION, "champion_title", "icons/pvp-coin", static () => Number(MatchEvent.Coins), static () => UIEventPVP.Instance.Show(), static () => MatchEvent.HasNews),
        Of(MiniEvent.CONSUME_ENERGY, "event_energy", "icons/energy", static () => Number(NewbieEventManager.TotalSpendEnergy), static () => UIConsumeEnergy.Instance.Show(), static () => NewbieEventManager.HasEnergyClaim),
        Of(SpendingGoals.Anniversary, "anniversary", "icons/trophy", static () => UIAniversaryPurchases.Instance.Show()),
        Of(SpendingGoals.Crystals, "crystal_week", "icons/crystal-pile", static () => UIVNTXGifts.Instance.Show()),
        new("spin_event_title", "icons/ticket-spin", static () => ItemManager.isSpinEvent, static () => TimeSpan.FromSeconds(ItemManager.timeSpinEvent), static () => "x" + Number(ItemManager.GetNumSpinEvent()), HomeWays.Spin.Go)
        {
            // With no HasNews set, tickets alone do not make this entry call.
            Level = HomeWays.Spin.Level,
        },
        new("home_universe", "icons/planet", static () => true, static () => UniverseXManager.EndOfSeason - TimeFromToGoogle.Instance.UtcNow, static () => $"{UniverseXManager.XEnergy}/5", HomeWays.Universe.Go)
        {
            Level = HomeWays.Universe.Level,
            HasNews = static () => UniverseXManager.Instance.HasRewards,
        },
        new("rush_title", "icons/boss-rush-point", static () => true, static () => GAMESTATE.raidLeague.Left, static () => Number(NewbieEventManager.GetBossRushFreeTurn()), RushVisit.Begin)
        {
            // IsRunning is constantly true here, so this level alone decides whether the entry is
            // usable, even when no time is left.
            Level = HomeWays.BossRush.Level,
        },
        new("world_boss", "icons/boss", HomeWays.WorldBoss.IsWanted, static () => TimeSpan.Zero, static () => $"{WorldBossTurns.Count}/{WorldBossTurns.Most}", HomeWays.WorldBoss.Go)
        {
            Level = HomeWays.WorldBoss.Level,
        },
        new("campaign_pass", "icons/pass", static () => true, static () => TimeSpan.Zero, static () => "", static () => UIClearedCampaign.Instance.Show())
        {
            HasNews = static () => NewbieEventManager.HasClearedClaims,
        },
    ];

    /// <summary>
    /// The bound is inclusive: an entry with Level 20 is closed at 19 and open at 20.
    /// </summary>
    public bool IsOpen => HomeWays.Level >= Level;

    /// <summary>
    /// The order matters: HasNews is not asked while the event is over or still locked.
    /// </summary>
    public bool Calls => IsRunning() && IsOpen && HasNews();
}
