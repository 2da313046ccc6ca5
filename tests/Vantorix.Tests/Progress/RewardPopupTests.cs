/*
 * Checks how the reward popup opens, pages, closes and leaves the screen behind it. The tests
 * drive the shared RewardPopup.Instance through its own click methods and let time pass with Run,
 * as reveals and automatic closing depend on time. Displays and Surprises hold named ways to show
 * rewards, and theories receive only the names and look up the actions. Several tests compare the
 * screen before, during and after the popup, so their snapshots must be taken in that order.
 */
namespace Vantorix.Tests;

public class RewardPopupTests : GameTest
{
    /// <summary>
    /// Ways to fill the popup, each using other parts of it, so that leftovers of any of them are
    /// noticed.
    /// </summary>
    static readonly Dictionary<string, Action<RewardPopup>> Displays = new()
    {
        ["one icon"] = static popup => popup.RevealOne(RewardType.Gold),
        ["gold"] = static popup => popup.ShowGold(500),
        ["list with a heading"] = static popup => popup.Show(CreateList(new() { Title = "Gift" })),
        ["list that closes by itself"] = static popup => popup.Show(CreateList(new() { ShouldCloseByItself = true })),
        ["list with the event"] = static popup =>
        {
            // Must be set before Show, which builds the display.
            popup.ShouldShowEventButton = true;
            popup.Show(CreateList(new()), "Well done");
        },
        ["achievement"] = static popup => popup.ShowAchievementNotice(),
    };

    /// <summary>
    /// Passes names instead of delegates, so that a test runner can list and tell apart the cases.
    /// </summary>
    public static TheoryData<string> DisplayNames => [.. Displays.Keys];

    static RewardList CreateList(RewardList rewards) =>
        rewards
            .Grant(RewardType.Gold, 500, TransactionSource.None)
            .Grant(RewardType.Crystal, 5, TransactionSource.None);

    /// <summary>
    /// Compares the paths of the popup's elements before, during and after a display. The check in
    /// the middle proves that something did appear. Without it, a popup that never opened would
    /// pass.
    /// </summary>
    [Theory, MemberData(nameof(DisplayNames))]
    public void Nothing_of_the_reward_popup_stays_visible_after_its_end(string display)
    {
        RewardPopup popup = RewardPopup.Instance;
        string[] FindVisible() => [.. popup.GetAllInChildren<UIRect>().Select(static rect => rect.Transform.GetPath())];
        // Lets the popup settle after its creation, or the first snapshot might differ from the
        // last for that reason alone.
        World.RunFrame();
        string[] before = FindVisible();
        Displays[display](popup);
        World.RunFrame();
        Assert.NotEqual(before, FindVisible());
        Run(2.5f);
        popup.ClickClaim();
        Run(3);
        Assert.Equal(before, FindVisible());
    }

    [Fact]
    public void Popup_for_points_or_quest_rewards_in_a_row_closes_by_itself_and_others_stay_open()
    {
        RewardPopup popup = RewardPopup.Instance;
        // Makes an achievement step and a login quest claimable. Without this progress, the claims
        // below would have no list to show.
        AchievementManager.BossesDefeated = 60;
        MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.LogIn, 1);
        foreach (
            RewardList? brief in new[]
            {
                new RewardList().AddGranted(RewardType.DailyQuestPoint, 5),
                AchievementManager.ClaimNextStep(10),
                MilestoneRewards.ClaimQuest(day: 1, 0),
            }
        )
        {
            popup.Show(brief!);
            // Looks at 0.5 and at 1.5 seconds, so the popup must stay long enough to be seen and
            // then close without a click.
            Run(0.5f);
            Assert.True(popup.IsOpen);
            Run(1);
            Assert.False(popup.IsOpen);
        }
        // Gold beside the points makes this an ordinary reward, which has to wait for the claim.
        // Four seconds are well beyond the time after which the others have closed.
        popup.Show(new RewardList().AddGranted(RewardType.DailyQuestPoint, 5).AddGranted(RewardType.Gold, 5));
        Run(4);
        Assert.True(popup.IsOpen);
        popup.ClickClaim();
    }

    [Fact]
    public void Event_button_of_the_reward_popup_works_above_other_popups_on_the_home_screen()
    {
        ProgressStore.SetPlayerName("Anna");
        Scenes.Load("Home");
        Run(1);
        // Opened first, so that the reward popup has another popup beneath it when its event
        // button is clicked.
        MissionsPopup.Instance.Show();
        RewardPopup popup = RewardPopup.Instance;
        popup.ShouldShowEventButton = true;
        popup.ShowGold(5);
        Run(2);
        popup.ClickOpenEvent();
        Run(4);
        // The flag must be cleared as well as the scene opened, or a later visit to the home
        // screen could open the event again.
        Assert.Equal(("Event", false), (Scenes.ActiveName, popup.ShouldOpenEventAtHome));
    }

    /// <summary>
    /// A page holds 12 cards, so 14 gifts need two pages: 12 cards, then 2. Claiming turns the page
    /// while rewards are left and closes the popup after the last one. Equal gifts keep separate
    /// cards, or there would be only one.
    /// </summary>
    [Fact]
    public void Long_reward_list_is_shown_page_by_page()
    {
        RewardPopup popup = RewardPopup.Instance;
        RewardList rewards = new();
        for (int i = 0; i < 14; i++)
            rewards.AddGrantedGift(RewardType.Gold, 1500);
        popup.Show(rewards);
        popup.ClickSkipReveal();
        Assert.Equal(12, popup.ListCards.Count(static row => row.GameObject.IsActive));
        popup.ClickClaim();
        popup.ClickSkipReveal();
        Assert.Equal(2, popup.ListCards.Count(static row => row.GameObject.IsActive));
        popup.ClickClaim();
        Assert.False(popup.IsOpen);
    }

    [Fact]
    public void Skipping_the_reward_animation_still_shows_which_mode_was_unlocked()
    {
        RewardPopup popup = RewardPopup.Instance;
        // Set before the popup opens. The skip right after it must jump to the end of the reveal
        // without losing this notice.
        SessionNotices.ModeToAnnounce = "Planets";
        popup.ShowGold(5);
        popup.ClickSkipReveal();
        Assert.Equal((true, "Planets"), (popup.NewModePanel.IsActiveSelf, popup.NewModeNameText.Value));
        popup.ClickClaim();
    }

    /// <summary>A popup may cover the home screen at that time, or only the reward list.</summary>
    [Fact]
    public void Home_screen_shows_the_new_power_and_player_level_once_the_reward_list_has_closed()
    {
        Scenes.Load("Home");
        Run(1);
        (string power, string level) = Shown();
        RewardPopup.Instance.Show(
            new RewardList()
                .Grant(RewardType.Pilot3, 1, TransactionSource.Event)
                .Grant(RewardType.Ship1Skin3, 1, TransactionSource.Event)
        );
        // Takes Run as the means to let time pass while it closes the popups.
        ScreenVisitor.CloseRewards(Run);
        Run(0.5f);
        Assert.NotEqual(power, Shown().Power);
        Assert.NotEqual(level, Shown().Level);

        // Reads the texts on the screen and not the stored values, because the test is about the
        // display being refreshed.
        static (string Power, string Level) Shown() =>
            (HomeScreen.Instance.CombatPowerText!.Value, GameObject.FindFirst<PlayerLevelBar>()!.LevelText.Value);
    }

    /// <summary>The run continues after the claim, so another popup would hide it.</summary>
    [Fact]
    public void Claiming_a_reward_during_a_battle_does_not_open_the_reward_of_a_subscription()
    {
        TestBattle.Begin();
        Subscriptions.StartTerm(SubscriptionKind.GoldenSubscription, new());
        // Moves the last collection back by a day, so that a subscription reward is due and would
        // have reason to open.
        PlayerValues.WriteTimestamp(
            "TimeGet" + SubscriptionKind.GoldenSubscription,
            TrustedTime.Instance.Now.AddDays(-1)
        );
        RewardPopup.Instance.CanShowSubscriptionReward = true;
        RewardPopup.Instance.ShowGold(1);
        Run(2);
        RewardPopup.Instance.ClickClaim();
        // Checked directly after the claim, with no frame in between.
        Assert.False(RewardPopup.Instance.IsOpen);
    }

    [Fact]
    public void Reward_popup_shows_the_bonus_of_skin_pieces_and_marks_a_gift()
    {
        RewardPopup popup = RewardPopup.Instance;
        // Pieces of a skin show their damage bonus. The next list replaces this one without a
        // claim and has no skin pieces, so the section must disappear again.
        popup.Show(new RewardList().AddGrantedPieces(RewardType.Ship4Skin2, 2));
        Assert.Equal((true, "+1.2% damage"), (popup.SkinsSection.IsActiveSelf, popup.SkinDamageText.Value));
        popup.Show(new RewardList().AddGrantedPieces(RewardType.FireShield, 1).AddGrantedGift(RewardType.Shield, 1));
        Assert.False(popup.SkinsSection.IsActiveSelf);
        // Cards follow the order of adding: the pieces come first without a mark, the gift second
        // with one.
        Assert.Equal([false, true], popup.ListCards.Take(2).Select(static card => card.BonusMark!.IsActiveSelf));
    }

    /// <summary>Pieces granted together with other rewards do not show how many are missing.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Bonus_of_a_piece_does_not_cover_the_number_of_pieces(bool saysMissing)
    {
        RewardPopup popup = RewardPopup.Instance;
        popup.Show(
            saysMissing
                ? new RewardList().AddGrantedPieces(MatrixItem.Find(RewardType.Ship4Skin2)!, 2)
                : new RewardList().AddGrantedPieces(RewardType.Ship4Skin2, 2)
        );
        // Waits until the animations have ended, because the areas are compared in their final
        // places.
        Run(5);
        // The list must really be visible, or the overlap check would say nothing about what the
        // player sees.
        Assert.True(popup.ListPanel.IsActiveSelf);
        Assert.False(
            popup
                .SkinsSection.Get<UIRect>()!
                .WorldBounds.Overlaps(popup.ListCards[0].AmountText.Get<UIRect>()!.WorldBounds)
        );
    }

    /// <summary>
    /// The gold is owned as soon as this returns, before any popup has shown it. The top bar must
    /// not give that away.
    /// </summary>
    static RewardList GrantGold() => new RewardList().Grant(RewardType.Gold, 4000, TransactionSource.None);

    /// <summary>Pages that build up some tension before they show a reward, and for how long.</summary>
    static readonly Dictionary<string, (Action Open, Action Win, float Seconds)> Surprises = new()
    {
        ["chest"] = (
            static () => GachaPopup.Show(GachaPopup.Page.Chest),
            static () =>
                GachaPopup.Instance.ChestPage.OpeningAnimation.Show(ChestType.NormalChest, default, GrantGold()),
            0.9f
        ),
        ["wheel"] = (
            static () => GachaPopup.Show(GachaPopup.Page.Wheel),
            static () => GachaPopup.Instance.SecondFreeSpinButton.Clicked.Raise(),
            9
        ),
        ["gift code"] = (
            static () => GiftCodePopup.Instance.Show(),
            static () => RewardPopup.Instance.ShowAfterClosing(GiftCodePopup.Instance, GrantGold()),
            2
        ),
    };

    public static TheoryData<string> SurpriseNames => [.. Surprises.Keys];

    /// <summary>
    /// Owned amounts change at once, but the bar has to keep its old texts until the reward has
    /// been shown. The seconds of each surprise say how long the bar is watched before the popups
    /// are closed.
    /// </summary>
    [Theory, MemberData(nameof(SurpriseNames))]
    public void Top_bar_does_not_reveal_a_reward_that_is_still_to_be_shown(string surprise)
    {
        (Action open, Action win, float seconds) = Surprises[surprise];
        ProtectedData.Set(SaveKeys.CampaignLevel, 15);
        Scenes.Load("Home");
        Run(0.5f);
        open();
        // Opening a page may change the bar too, so both snapshots wait until it has settled.
        Run(2);
        (int, int) owned = Owned();
        string shown = Shown();
        win();
        World.RunFrame();
        // Proves that there is something to hide. A surprise that brings neither gold nor energy
        // would fail here.
        Assert.NotEqual(owned, Owned());
        Run(seconds);
        Assert.Equal(shown, Shown());
        ScreenVisitor.CloseRewards(Run);
        Run(3);
        Assert.NotEqual(shown, Shown());

        // Covers the same two values as the texts in Shown, so that a change in one can be
        // expected in the other.
        static (int, int) Owned() => (ProtectedData.Get(SaveKeys.Gold), PlayerEnergy.GetAmount());
        static string Shown() => $"{TopBar.Instance.GoldText!.Value} {TopBar.Instance.EnergyText!.Value}";
    }
}
