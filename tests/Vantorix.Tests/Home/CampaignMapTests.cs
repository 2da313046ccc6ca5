/*
 * Drives the campaign map with a simulated pointer and direct button clicks to check which things
 * may appear or move by themselves, and when. Most tests set the player's progress with BeginAt,
 * load the map, let game time pass and then look at the scroll position, the loadout popup, the
 * mode introduction or the reminder of free rewards. Several of these compete for the screen, so
 * the waiting times decide which one comes first.
 */
namespace Vantorix.Tests;

public class CampaignMapTests : HomeTest
{
    /// <summary>After half a second, the map is still scrolling.</summary>
    [Theory]
    [InlineData(3, false)]
    [InlineData(3, true)]
    [InlineData(0.5f, true)]
    public void Loadout_of_the_next_level_opens_once_the_pointer_rests_unless_the_player_scrolls_the_map(
        float after,
        bool looksElsewhere
    )
    {
        BeginAt(12);
        LastBattle.HasPassedLevel = true;
        Input.Source = hand;
        Scenes.Load("CampaignMap");
        // The popup must stay closed for as long as the pointer moves, even after three seconds,
        // when it would otherwise be due.
        RunWithMovingPointer(after);
        Assert.False(LoadoutPopup.HasInstance);
        // Turning the wheel counts as looking elsewhere, so the loadout stays closed even though
        // the pointer rests afterwards.
        if (looksElsewhere)
            hand.TurnWheel(new(0, 1));
        Run(2);
        Assert.Equal(!looksElsewhere, LoadoutPopup.HasInstance);
    }

    [Theory]
    [InlineData(3, 15)]
    [InlineData(60, 170)]
    [InlineData(60, 1)]
    public void Campaign_tab_scrolls_the_open_map_back_to_the_player_s_level(int level, int looksAt)
    {
        BeginAt(level);
        Scenes.Load("CampaignMap");
        Run(3);
        CampaignMap map = CampaignMap.Instance!;
        map.ScrollInstantlyTo(looksAt);
        // The level's button is inactive while it is far out of view. This proves that the map
        // really left the level before the tab is clicked.
        Assert.False(map.LevelButtons[level - 1].GameObject.IsActiveSelf);
        map.CampaignTabButton.Click();
        Run(2);
        Assert.InRange(map.LevelButtons[level - 1].Button.GetTapPoint().Y, 400, 800);
    }

    [Fact]
    public void While_the_map_scrolls_a_tap_still_hits_the_intended_level_and_a_drag_takes_over()
    {
        // Returns a freshly loaded map after one second, while it is still scrolling to the level.
        // Both halves of the test need a map in motion, so each calls this again.
        CampaignMap Travelling()
        {
            NextScreen.ShouldScrollToLevel = true;
            Scenes.Load("CampaignMap");
            Run(1);
            return CampaignMap.Instance!;
        }
        BeginAt(20);
        Input.Source = hand;
        CampaignMap map = Travelling();
        // Takes the button nearest to height 640, so that it is well in view when it is pressed.
        LevelButton meant = map.LevelButtons.MinBy(static level => Math.Abs(level.Button.GetTapPoint().Y - 640))!;
        // A drag that ends where it began is a press held for 0.2 seconds. The map must not slip
        // away under it, or another level would be opened.
        hand.Drag(meant.Button.GetTapPoint(), meant.Button.GetTapPoint(), 0.2f);
        hand.RunSteps();
        Assert.Equal((true, meant.Level), (LoadoutPopup.HasInstance, CurrentBattle.Level));
        LoadoutPopup.Instance.Hide();
        Run(1);

        map = Travelling();
        float before = map.LevelButtons[0].Button.GetTapPoint().Y;
        hand.Drag(new(600, 800), new(600, 700), 1.5f);
        hand.RunSteps();
        // The pointer moved up by 100, and the buttons must follow by the same distance. Any
        // scrolling that went on during the 1.5 seconds would add to it and exceed the tolerance
        // of 15.
        Assert.Equal(-100, map.LevelButtons[0].Button.GetTapPoint().Y - before, 15f);
    }

    [Theory]
    [InlineData(23, "", "")]
    [InlineData(30, "", "mode_introduction_bosses")]
    [InlineData(40, "Boss", "mode_introduction_endless")]
    [InlineData(40, "Boss Endless", "")]
    public void Map_introduces_each_unvisited_mode_only_once(int level, string visited, string introduction)
    {
        BeginAt(level);
        // Integer division rounds down to the last boss level before this one. With four levels
        // per boss, level 30 gives 29 / 4 * 4 = 28.
        ProtectedData.Set(
            SaveKeys.HighestBossLevelSeen,
            (level - 1) / BossRecord.LevelsPerBoss * BossRecord.LevelsPerBoss
        );
        foreach (string mode in visited.Split(' '))
            SaveData.SetInt("FirstEnergy" + mode, 1);
        // The two calls run from left to right and each loads the map anew. The second visit must
        // show nothing, whatever the first one showed.
        Assert.Equal((introduction == "" ? "" : Localizer.Localize(introduction), ""), (Guide(), Guide()));

        static string Guide()
        {
            Scenes.Load("CampaignMap");
            Run(3);
            ModeIntroduction guide = CampaignMap.Instance!.ModeIntroduction;
            return guide.Overlay.IsActiveSelf ? guide.SpeechText.Value : "";
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Loadout_of_the_next_level_opens_after_a_guide_unless_the_player_follows_it(bool follows)
    {
        BeginAt(30);
        LastBattle.HasPassedLevel = true;
        Scenes.Load("CampaignMap");
        Run(3);
        CampaignMap map = CampaignMap.Instance!;
        // The loadout is due because a level was passed, but it has to wait while the introduction
        // is running.
        Assert.Equal((true, false), (OpenScreens.IsModeIntroductionRunning, LoadoutPopup.HasInstance));
        if (follows)
            map.BossTabButton.Click();
        else
            map.ModeIntroduction.EndIntroduction();
        Run(4);
        Assert.Equal((follows, !follows), (map.BossPage.IsActiveSelf, LoadoutPopup.HasInstance));
    }

    [Fact]
    public void Guide_does_not_appear_below_an_open_popup_and_no_other_hint_appears_while_it_is_shown()
    {
        BeginAt(30);
        Scenes.Load("CampaignMap");
        Run(0.5f);
        // Index 29 is level 30. The click comes after half a second, before the introduction has
        // started, so the popup is open first.
        CampaignMap.Instance!.LevelButtons[29].ClickLevel();
        Run(3);
        Assert.Equal((true, false), (LoadoutPopup.HasInstance, OpenScreens.IsModeIntroductionRunning));
        LoadoutPopup.Instance.Hide();
        Run(1);
        Scenes.Load("CampaignMap");
        Run(2);
        Assert.True(OpenScreens.IsModeIntroductionRunning);
        // Looks every tenth of a second for four seconds, since a notice that appears only briefly
        // would escape a single check at the end.
        for (int tenth = 0; tenth < 40; tenth++)
        {
            Run(0.1f);
            Assert.False(TopBar.Instance.FreeRewardNotice!.IsActiveSelf);
        }
    }

    [Fact]
    public void Reminder_of_free_rewards_appears_three_times_a_day_and_again_on_the_next_day()
    {
        BeginOnAUsualDay(30);
        OpenScreens.IsModeIntroductionRunning = false;
        bool IsShownOnNextVisit()
        {
            // The pauses between two reminders are over.
            SaveData.SetFloat(SaveKeys.LastReminderTime, 0);
            SaveData.SetFloat(SaveKeys.DailyFreeRewardReminderTime, 0);
            Scenes.Load("CampaignMap");
            Run(1);
            CampaignMap.Instance!.ModeIntroduction.EndIntroduction();
            Run(3);
            return TopBar.Instance.FreeRewardNotice!.IsActiveSelf;
        }
        // Something else may be shown on the first visit.
        Assert.Equal(3, Enumerable.Range(0, 6).Count(_ => IsShownOnNextVisit()));
        // The three reminders of the first day are used up, so only the new day can make the next
        // visit show one.
        DailyGifts.BeginDay(2);
        Assert.True(IsShownOnNextVisit());
    }
}
