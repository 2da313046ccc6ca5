/*
 * Checks that a screen left open beyond the end of its countdown shows the same as one opened
 * afterwards. CountdownScreens gives each case a name, a scene, an optional action that opens a
 * popup there and an optional one that prepares the game. For each case the test looks for a
 * countdown that moves, sets the clock just past its end, waits, and compares the visible texts
 * and images with those after entering again. It repeats this until no untested countdown is left,
 * and gathers failures so that one run reports them all.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Vantorix.Tests;

/// <summary>Screens that stay open until their countdown has ended.</summary>
public sealed class CountdownEndTests : GameTest
{
    const int RentedShipNumber = 9;

    /// <summary>Screens with a countdown, either of the server or of something that the player has started.</summary>
    static readonly (string Name, string Scene, Action? Open, Action<UnlockedGame>? Begin)[] CountdownScreens =
    [
        ("clan", "Clan", null, null),
        ("clan market", "Clan", static () => GameObject.FindFirst<ClanScreen>()!.ClickMarket(), null),
        (War, "Clan", static () => ClanBattlePopup.Instance.Open(), null),
        ("tour", ClanTourScreen.SceneName, null, null),
        ("clan's boss", "ClanBoss", null, null),
        ("world's boss", "WorldBoss", null, null),
        (
            "turn against him",
            "WorldBoss",
            null,
            static game =>
            {
                // From 12:10 this leads to 01:10 on the following day.
                game.AdvanceClock(TimeSpan.FromHours(13));
                game.ResumeClock();
                // The first visit to a boss refills all attempts, so use one after it.
                UnlockedGame.Enter("WorldBoss");
                WorldBossTurns.UseOrBuyTurn();
            }
        ),
        // No other event begins or ends on the day when the world boss arrives.
        (
            "events",
            "Home",
            static () => EventListPopup.Instance.Show(),
            static game =>
            {
                game.AdvanceClock(TimeSpan.FromDays(4));
                game.ResumeClock();
            }
        ),
        ("matches", MatchHub.Scene, null, null),
        ("drawn ships", MatchHub.Scene, CountdownTests.OpenRandomShipOffer, null),
        ("races", MatchHub.Scene, SurvivalEntryPopup.RequestAndShow, null),
        ("season", MatchHub.Scene, static () => MatchSeasonPopup.Instance.Show(), null),
        ("today's matches", MatchHub.Scene, static () => MatchTodayPopup.Instance.Show(), null),
        (
            "double wins",
            MatchHub.Scene,
            static () => MatchBoostPopup.Instance.Show(),
            static _ => TestStore.Buy("pvpwins")
        ),
        (
            "arena",
            ArenaScreen.Scene,
            null,
            static _ =>
            {
                // The run begins one win short of the maximum, so a single victory completes it
                // and its reward can be claimed.
                ArenaRun.StartWithState(ArenaRules.MaxWins - 1, 1);
                ArenaRun.ApplyResult(MatchOutcome.Won);
                ArenaRun.EndAndClaim();
            }
        ),
        ("tournament", "Tournament", null, null),
        ("boss rush", "Home", BossRushScreens.OpenLobby, null),
        (
            "league of the boss rush",
            "Home",
            static () =>
            {
                // The lobby gets three seconds to hear from the server before the league is opened
                // from it.
                BossRushScreens.OpenLobby();
                TestServer.Run(3);
                BossRushScreens.ShowLeague();
            },
            null
        ),
        (
            "lent ship",
            "Hangar",
            static () => HangarScreen.Instance!.Select(RentedShipNumber),
            static _ =>
            {
                // Ownership is taken away first, because the rental is meant for a ship that the
                // player does not own.
                ProtectedData.Set(Ships.GetOwnedKey(RentedShipNumber), 0);
                Assert.True(RentedShip.TryRent(RentedShipNumber, forDay: false));
            }
        ),
        (
            "sale for a ship",
            "Hangar",
            static () => HangarScreen.Instance!.Select(3),
            static _ => FlashSales.StartStoneSale(3)
        ),
        (
            "tired pilot",
            "Home",
            static () => PilotDetailsPopup.Instance.Show(1),
            static _ =>
            {
                PilotManager.SetOwned(1, true, PilotSource.None, null);
                // A pilot with full energy would have nothing to recover, and so no countdown.
                PilotManager.AddEnergy(1, -10, 0);
            }
        ),
        (
            "resting boss",
            "CampaignMap",
            static () => CampaignMap.Instance!.BossTabButton.Click(),
            static _ =>
                BossRecord.RecordWin(ProtectedData.Get(SaveKeys.HighestBossLevelSeen) / BossRecord.LevelsPerBoss, 1)
        ),
        (
            "free gold",
            "Home",
            static () => ShopPopup.Show(ShopContents.Tab.Gold),
            static _ => ShopFreeRewards.GoldReward.MakeClaim()
        ),
        (
            "energy",
            "CampaignMap",
            static () => CampaignMap.Instance!.ModeIntroduction.EndIntroduction(),
            static _ => PlayerEnergy.ChangeAmount(-60)
        ),
    ];

    /// <summary>
    /// The test compares each name with this one to decide whether the clans are at war, so both
    /// places have to use the constant.
    /// </summary>
    const string War = "battle of clans";

    /// <summary>
    /// Runs on the last day of a week and of a month. A screen left open must show the same as one opened after the
    /// countdown.
    /// </summary>
    [Fact]
    [Trait("Category", "Slow")]
    public void Open_screen_shows_the_new_state_when_its_countdown_has_ended()
    {
        const float Patience = 12;
        List<string> wrong = [];
        foreach ((string name, string scene, Action? open, Action<UnlockedGame>? begin) in CountdownScreens)
        {
            using UnlockedGame game = new(new DateTime(2027, 2, 28, 12, 10, 0, DateTimeKind.Utc), isAtWar: name == War);
            begin?.Invoke(game);
            // Open it twice, because the first visit may show an introduction.
            Enter();
            Enter();
            // Holds paths instead of Text objects, because entering the screen again may create
            // new objects for the same countdown.
            HashSet<string> tested = [];
            while (Next() is { } clock)
            {
                string countdown = $"{name}: {clock.Value}";
                // Kept to notice whether the screen has closed or been replaced by itself. In that
                // case there is nothing to compare, and the countdown passes.
                GameObject page = UnlockedGame.Page;
                game.AdvanceClock(LeftOn(clock) + TimeSpan.FromSeconds(1));
                TestServer.Run(Patience);
                // The screen may close when its event is over.
                string[]? left = UnlockedGame.Page == page ? Read() : null;
                Enter();
                string[] fresh = Read();
                game.ResumeClock();
                // Equal contents are not enough: an open screen that still shows 00:00:00 is
                // reported even if the fresh one shows it too.
                if (
                    left != null
                    && (
                        !left.SequenceEqual(fresh)
                        || Array.Exists(left, static text => Regex.IsMatch(text, @"\b00:00:00"))
                    )
                )
                    wrong.Add(
                        $"{countdown}: {string.Join(" | ", left.Except(fresh))} -> {string.Join(" | ", fresh.Except(left))}"
                    );
            }
            // Without this, a case whose countdown never appears would pass without having tested
            // anything.
            if (tested.Count == 0)
                wrong.Add($"{name}: no countdown is running");

            void Enter() => UnlockedGame.Enter(scene, open);

            // Returns a running countdown that has not been tested yet.
            Text? Next()
            {
                Dictionary<Text, string> before = CountdownTests.FindCountdowns(
                    UnlockedGame.Page.GetAllInChildren<Text>()
                );
                // More than two seconds pass between the two looks, so a countdown that shows
                // seconds must have changed.
                TestServer.Run(2.1f);
                Dictionary<Text, string> now = CountdownTests.FindCountdowns(
                    UnlockedGame.Page.GetAllInChildren<Text>()
                );
                // Reports texts that are the same in both looks, but only if they show hours,
                // minutes and seconds. One that shows just days or hours may rightly stand still.
                wrong.AddRange(
                    now.Where(clock =>
                            before.GetValueOrDefault(clock.Key) == clock.Value
                            && Regex.IsMatch(clock.Value, @"\d\d:\d\d:\d\d")
                        )
                        .Select(clock => $"{name}: the countdown {clock.Value} does not move")
                );
                // A text that is missing from the first look is compared with itself and so does
                // not count as moving. Add returns false for a path already tested, and it is
                // reached only for moving texts, so each path is returned once and the loop ends.
                return now.Keys.FirstOrDefault(clock =>
                    before.GetValueOrDefault(clock, now[clock]) != now[clock] && tested.Add(clock.Transform.GetPath())
                );
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));

        // Takes the digits from left to right, multiplying by 60 at each step: "01:02:03" gives 1,
        // then 62, then 3723 seconds. The caller adds one second to get past the end.
        static TimeSpan LeftOn(Text clock) =>
            TimeSpan.FromSeconds(
                Regex
                    .Match(clock.Value, @"\d+(:\d\d)+")
                    .Value.Split(':')
                    .Aggregate(0, static (sum, part) => 60 * sum + int.Parse(part, CultureInfo.InvariantCulture))
            );

        // Lists what the player can see in the order of the page: the value of a text, the sprite
        // name of an image and an empty string for anything else, so that an extra element also
        // makes a difference. The top bar is left out, as are hidden and fully transparent
        // elements.
        static string[] Read() =>
            [
                .. UnlockedGame
                    .Page.GetAllInChildren<UIGraphic>()
                    .Where(static shown =>
                        shown.IsActiveAndEnabled && shown.Color.A > 0 && shown.GetInParent<TopBar>() == null
                    )
                    .Select(static shown =>
                        shown is Text text ? text.Value
                        : shown is Image { Sprite: { } sprite } ? sprite.Name
                        : ""
                    ),
            ];
    }
}
