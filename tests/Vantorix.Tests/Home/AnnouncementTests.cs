/*
 * Opens the home screen for a prepared player and checks whether an announcement is shown, how
 * long it stays and what closes it. ShowsAnnouncement loads the screen anew, so a second call
 * stands for another visit. The last test asks ModeInvitationPopup directly which untried mode it
 * would recommend, without opening the home screen.
 */
namespace Vantorix.Tests;

/// <summary>New features and events are announced on the home screen, one at a time.</summary>
public class AnnouncementTests : HomeTest
{
    static bool ShowsAnnouncement()
    {
        OpenHome();
        return GameObject.FindFirst<NewFeatureAnnouncement>()!.IsShown;
    }

    /// <summary>
    /// The case without the wheel proves that this player has an announcement to hold back.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void No_feature_is_announced_to_a_player_who_was_sent_home_for_the_wheel(bool isSent)
    {
        BeginAt(9);
        SessionNotices.HomeVisitCount = 1;
        NextScreen.ShouldOpenWheel = isSent;
        Assert.Equal(!isSent, ShowsAnnouncement());
    }

    /// <summary>The announcement appears only once, so it must wait until the player can read it.</summary>
    [Fact]
    public void Announcement_on_the_home_screen_stays_while_the_game_is_paused_or_a_popup_covers_it()
    {
        BeginAt(9);
        SessionNotices.HomeVisitCount = 1;
        Assert.True(ShowsAnnouncement());
        NewFeatureAnnouncement told = GameObject.FindFirst<NewFeatureAnnouncement>()!;
        World.SetInBackground(true);
        // Far longer than the announcement stays when visible, so time in the background must not
        // count.
        Run(20);
        World.SetInBackground(false);
        ConfirmPopup.Instance.Show("?");
        Run(10);
        Assert.True(told.IsShown);
        ConfirmPopup.Instance.Hide();
        // The 10 seconds below the popup have not used up its time either: it is still there after
        // 1 more second and gone after another 10.
        Run(1);
        Assert.True(told.IsShown);
        Run(10);
        Assert.False(told.IsShown);
    }

    [Fact]
    public void Escape_closes_the_announcement_but_not_right_after_a_scene_change_or_below_a_popup()
    {
        BeginAt(9);
        SessionNotices.HomeVisitCount = 1;
        Assert.True(ShowsAnnouncement());
        bool IsShownAfterEscape()
        {
            SceneBackKey.Instance.HandleKey();
            Run(1.5f);
            return GameObject.FindFirst<NewFeatureAnnouncement>()!.IsShown;
        }
        // The first press comes right after the scene change and is ignored.
        Assert.True(IsShownAfterEscape());
        ConfirmPopup.Instance.Show("?");
        // The tuple is evaluated from left to right, so HasInstance is read after the press that
        // closed the popup.
        Assert.Equal((true, false), (IsShownAfterEscape(), ConfirmPopup.HasInstance));
        Assert.False(IsShownAfterEscape());
    }

    [Fact]
    public void Only_one_new_event_is_announced_per_day_and_the_one_that_ends_first_comes_first()
    {
        BeginOnAUsualDay(60);
        // Marks the features as announced, so that what appears can only be an event.
        foreach (HomeEntry entry in HomeEntries.All)
            NewFeatureAnnouncement.SetLevelAnnounced(entry.AnnounceLevel, true);
        static long In(int days) => new DateTimeOffset(TrustedTime.Instance.Now.AddDays(days)).ToUnixTimeMilliseconds();
        // The event that ends later is stored first, so the order of the list cannot explain the
        // result.
        MiniEvents.StoreEvents([
            .. new[] { (MiniEvent.Matches, 12), (MiniEvent.Energy, 2) }.Select(one => new MiniEventInfo
            {
                RunNumber = 1,
                Kind = (int)one.Item1,
                IsEnabled = true,
                EndTime = In(one.Item2),
            }),
        ]);
        SessionNotices.HomeVisitCount = 1;
        Assert.True(ShowsAnnouncement());
        Assert.Equal("event_energy", GameObject.FindFirst<NewFeatureAnnouncement>()!.FeatureNameText!.Key);
        // The other event is still waiting, but the day's announcement has been used.
        Assert.False(ShowsAnnouncement());
    }

    [Fact]
    public void Mode_that_was_never_tried_is_recommended_only_once_and_at_most_one_mode_per_day()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, HomeEntries.Versus.AnnounceLevel);
        Assert.Null(ModeInvitationPopup.FindUntriedMode());
        // Reaching the level of the mode is not enough; six levels later it is recommended.
        ProtectedData.Set(SaveKeys.CampaignLevel, HomeEntries.Versus.AnnounceLevel + 6);
        Assert.Same(HomeEntries.Versus, ModeInvitationPopup.FindUntriedMode());
        ModeInvitationPopup.MarkKnown(HomeEntries.Versus);
        Assert.NotSame(HomeEntries.Versus, ModeInvitationPopup.FindUntriedMode());
        ProtectedData.Set(SaveKeys.CampaignLevel, 60);
        // Showing one invitation uses up the day, although other modes are still untried.
        ModeInvitationPopup.Instance.Show(ModeInvitationPopup.FindUntriedMode()!);
        Assert.Null(ModeInvitationPopup.FindUntriedMode());
        GoToNextDay();
        Assert.NotNull(ModeInvitationPopup.FindUntriedMode());
        // The server is not reachable, and these modes are empty without it.
        while (ModeInvitationPopup.FindUntriedMode() is { } mode)
        {
            Assert.DoesNotContain(mode, (HomeEntry[])[HomeEntries.Clan, HomeEntries.Tournament]);
            // Without this the same mode would be found again and the loop would not end.
            ModeInvitationPopup.MarkKnown(mode);
        }
    }
}
