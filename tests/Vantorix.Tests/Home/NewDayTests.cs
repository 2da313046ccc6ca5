/*
 * Checks that a change of date reaches the daily gift, free turns and quests wherever the player
 * is. Each test claims the gift of day 1, moves the clock with GoToNextDay and then watches
 * HomeScreen.GiftDay or the open popups. Run only lets the game pass time, while
 * TestServer.RunUntil waits for a condition, such as the gift that follows an accepted save.
 */
namespace Vantorix.Tests;

/// <summary>A new day begins while the game is running, whatever the player is doing at that moment.</summary>
public class NewDayTests : HomeTest
{
    public NewDayTests() => BeginOnAUsualDay(level: 1);

    /// <summary>Opens the home screen of an advanced player, and claims the gift that appears there.</summary>
    static void ClaimTodaysGift()
    {
        // The constructor has begun a level 1 profile on a fixed day; this turns it into an
        // advanced player before Home loads.
        TypicalPlayers.SetUpPlayer(60);
        Scenes.Load("Home");
        TestServer.RunUntil(static () => HomeScreen.GiftDay == 1 && RewardPopup.Instance.IsOpen);
        CloseDailyGift();
    }

    [Fact]
    public void Home_screen_left_open_over_midnight_starts_the_new_day_when_the_player_returns()
    {
        ClaimTodaysGift();
        TestServer.RunUntil(static () => HomeScreen.Instance is { IsDailyGiftHandled: true, IsIdle: true });
        World.SetInBackground(true);
        // The server has not confirmed yet whether the player has continued elsewhere.
        ProgressSync.Instance.SyncUntilAccepted(static () => { });
        World.SetInBackground(false);
        // A machine that wakes up corrects its date late.
        Run(0.1f);
        GoToNextDay();
        // Four seconds pass with the save still unconfirmed, so the day must stay at 1. Only the
        // wait below, with the server running, may bring day 2.
        Run(4);
        Assert.Equal(1, HomeScreen.GiftDay);
        TestServer.RunUntil(static () => HomeScreen.GiftDay == 2);
    }

    /// <summary>It shows when there are new free turns.</summary>
    [Fact]
    public void Popup_open_at_midnight_shows_the_new_day_and_the_daily_gift_appears_after_it()
    {
        ClaimTodaysGift();
        TestServer.RunUntil(static () => HomeScreen.Instance is { IsDailyGiftHandled: true, IsIdle: true });
        // No turns are left, so the 2 free ones of the new day visibly change the text.
        ProtectedData.Set(SaveKeys.BossRushFreeTurnsLeft, 0);
        ServerAnnouncements.BossRushSeason = new()
        {
            UnlockedLevel = 1,
            League = 1,
            EndMilliseconds = long.MaxValue / 1_000_000,
        };
        BossRushLobbyPopup.Instance.Show();
        Run(1);
        string before = BossRushLobbyPopup.Instance.TurnsText.Value;
        GoToNextDay();
        Run(4);
        Assert.NotEqual(before, BossRushLobbyPopup.Instance.TurnsText.Value);
        Assert.Equal(
            (Localizer.Localize("boss_rush_free_turns", 2), false),
            (BossRushLobbyPopup.Instance.TurnsText.Value, RewardPopup.Instance.IsOpen)
        );
        ServerAnnouncements.BossRushSeason = new();
        PopupManager.Instance.HideAllPopups();
        TestServer.RunUntil(static () => RewardPopup.Instance.IsOpen);
        Assert.Equal(Localizer.Localize("title_day", 2), RewardPopup.Instance.HeaderLineText.Value);
    }

    /// <summary>The gift waits for a pause in the input, but the free items of the new day do not.</summary>
    [Fact]
    public void Popup_opened_at_home_before_the_daily_gift_appears_already_shows_the_new_day()
    {
        ClaimTodaysGift();
        // One turn is used up, so the later count of 2 shows that the new day has refilled them.
        BossRushState.AddFreeTurns(-1);
        GoToNextDay();
        Input.Source = hand;
        Scenes.Load("Home");
        // The pointer moves for three seconds without a pause, which holds back the gift while the
        // new day itself begins.
        RunWithMovingPointer(3);
        HomeScreen.Instance.FindButton(HomeEntries.Shop)!.Get<Button>()!.Click();
        Run(1);
        Assert.Equal(
            (2, true, false),
            (BossRushState.GetFreeTurns(), ShopPopup.HasInstance, RewardPopup.Instance.IsOpen)
        );
        PopupManager.Instance.HideAllPopups();
        TestServer.RunUntil(static () => RewardPopup.Instance.IsOpen);
        Assert.Equal(
            (2, Localizer.Localize("title_day", 2)),
            (HomeScreen.GiftDay, RewardPopup.Instance.HeaderLineText.Value)
        );
    }

    [Fact]
    public void New_day_also_begins_if_the_player_starts_a_battle_before_the_daily_gift_appears()
    {
        ClaimTodaysGift();
        // Without a server, this save stays pending.
        ProgressSync.Instance.SyncUntilAccepted(static () => { });
        GoToNextDay();
        Scenes.Load("Home");
        // Too short for the gift to appear, so the player leaves Home with the new day still
        // unannounced.
        Run(0.7f);
        Scenes.Load("CampaignMap");
        Run(0.1f);
        // This progress is made before the gift is shown. It must still be 1 at the end, so the
        // start of day 2 may not reset it late.
        QuestManager.Instance.AddDailyQuestProgress(DailyQuest.FlyCampaign, 1);
        // Read before the return to Home, so it shows what was owned before the popup of day 2
        // opened.
        int gift = Rewards.GetOwnedAmount(RewardType.PowerBooster);
        Scenes.Load("Home");
        TestServer.RunUntil(static () => RewardPopup.Instance.IsOpen);
        Assert.Equal(
            (2, 3, 1),
            (HomeScreen.GiftDay, gift, QuestManager.Instance.Daily.GetProgress((int)DailyQuest.FlyCampaign))
        );
    }

    [Fact]
    public void Endless_run_started_before_the_daily_gift_appears_counts_for_the_new_day()
    {
        ClaimTodaysGift();
        GoToNextDay();
        Scenes.Load("Home");
        Run(0.7f);
        // True opens the loadout for an endless run, again before the gift has had time to appear.
        LoadoutPopup.Instance.Show(true);
        Run(1);
        LoadoutPopup.Instance.StartButton.Click();
        TestServer.RunUntil(static () => Scenes.ActiveName != "Home");
        Run(0.1f);
        // The day has changed although the gift popup was never awaited, and the run counts
        // towards the quests of day 2.
        Assert.Equal((2, 1), (HomeScreen.GiftDay, QuestManager.Instance.Daily.GetProgress((int)DailyQuest.FlyEndless)));
    }
}
