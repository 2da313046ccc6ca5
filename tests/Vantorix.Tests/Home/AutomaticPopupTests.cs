/*
 * Keeps the pointer or keyboard busy on the home screen while something is due to open, and checks
 * that it waits. Afterwards the input pauses, and the tests check that the popup does open, so
 * that the waiting was not just an absence. Both tests send their input through the shared hand,
 * which must be set as the input source before the scene loads.
 */
namespace Vantorix.Tests;

/// <summary>What opens by itself on the home screen must not take a click that was meant for something else.</summary>
public class AutomaticPopupTests : HomeTest
{
    [Theory, InlineData(false), InlineData(true)]
    public void No_popup_opens_and_no_button_moves_while_the_player_uses_the_pointer_or_the_keyboard(bool isOnKeys)
    {
        BeginOnAUsualDay(60);
        Input.Source = hand;
        Scenes.Load("Home");
        World.RunFrame();
        HomeScreen home = HomeScreen.Instance;
        HomeEntry[] Side() => [.. HomeEntries.All.Where(way => home.FindButton(way) is { GameObject.IsActive: true })];
        HomeEntry[] before = Side();
        // Changes which side buttons are due, as the last assertion proves, while the player is
        // still busy.
        ProtectedData.Set(SaveKeys.CampaignLevel, 5);
        PlayFor5Seconds();
        // Responses from the server may arrive at any time.
        UnreadMail.SetCounts(1, 0);
        PlayFor5Seconds();
        Assert.Equal((0, false, false), (HomeScreen.GiftDay, RewardPopup.Instance.IsOpen, home.CanAutoOpen));
        Assert.Equal(before, Side());
        // The desktop has intercepted a shortcut, so the game never receives the release of the key.
        hand.HoldKey(Key.Shift);
        TestServer.RunUntil(static () => RewardPopup.Instance.IsOpen);
        Run(1);
        Assert.NotEqual(before, Side());

        void PlayFor5Seconds()
        {
            if (!isOnKeys)
            {
                RunWithMovingPointer(5);
                return;
            }
            // 150 presses of 2 frames each make 300 frames, or 5 seconds.
            for (int press = 0; press < 150; press++)
            {
                hand.PressKey(Key.Left);
                RunFrames(2);
            }
        }
    }

    [Theory]
    [InlineData("")]
    [InlineData("player")]
    [InlineData("shop")]
    public void Invitation_to_a_mode_waits_for_a_pause_in_the_input_and_yields_to_any_other_popup(string opens)
    {
        BeginOnAUsualDay(HomeEntries.Versus.AnnounceLevel + 6);
        HomeScreen.BeginDayIfNew();
        // Gets the gift out of the way, so that the invitation competes only with what the case
        // opens.
        CloseDailyGift();
        Input.Source = hand;
        Scenes.Load("Home");
        World.RunFrame();
        ModeInvitationPopup.InviteIfIdle(HomeScreen.Instance);
        if (opens == "shop")
            HomeScreen.Instance.RunWhenReadyForPopup(HomeShopActions.OfferDelaySeconds, OfferCatalog.OpenDueOffer);
        RunWithMovingPointer(5);
        Assert.False(ModeInvitationPopup.HasInstance);
        if (opens == "player")
        {
            EventListPopup.Instance.Show();
            Run(1);
            EventListPopup.Instance.Hide();
        }
        Run(4);
        // The invitation appears only if nothing else has opened, even when that popup is already
        // closed again.
        Assert.Equal(opens == "", ModeInvitationPopup.HasInstance);
    }
}
