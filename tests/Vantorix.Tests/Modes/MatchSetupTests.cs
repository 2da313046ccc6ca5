/*
 * Drives the match screen as a player would: the tests open MatchSetupPopup, click its cards and
 * tabs, and read the texts, locks and positions that result. What the player owns, has played or
 * follows is set before the popup opens, since the screen is checked against that state. The last
 * test also needs a running TestServer, which has to refuse a match code.
 */
namespace Vantorix.Tests;

/// <summary>The screen on which players choose a match.</summary>
public class MatchSetupTests : GameTest
{
    [Fact]
    public void Play_button_is_grey_for_match_offers_that_are_locked()
    {
        // One point below the minimum locks an offer by power, while the gold and crystals set
        // below are plentiful.
        PlayerSession.CombatPower = SpecialMatchRules.MinPowerForSuperLeague - 1;
        ProtectedData.Set(SaveKeys.Gold, 900_000);
        ProtectedData.Set(SaveKeys.Crystals, 9000);
        MatchSetupPopup.Open(withFriends: false);
        MatchOfferPicker picker = MatchSetupPopup.Instance.OfferPicker;
        MatchOfferCard[] cards =
        [
            .. picker.CardParent.GetAllInChildren<MatchOfferCard>().Where(static card => card.GameObject.IsActive),
        ];
        // Without a locked card among them, the loop below would pass without testing the grey
        // button.
        Assert.Contains(cards, static card => card.LockIcon.IsActiveSelf);
        foreach (MatchOfferCard card in cards)
        {
            card.Button.Click();
            // A locked card can still be selected, so the start button has to follow the card that
            // was clicked last.
            Assert.Equal(card.LockIcon.IsActiveSelf, picker.StartButton.GameObject.Get<Image>()!.Effects.Grey > 0);
        }
    }

    [Fact]
    public void Invitation_to_a_friend_uses_the_bet_that_was_selected_before()
    {
        SocialData.FollowedPlayers.Add(new("ann", "Ann", 1, IsOnline: true));
        MatchSetupPopup.Open(withFriends: true);
        MatchSetupPopup table = MatchSetupPopup.Instance;
        foreach (
            MatchOfferCard card in table
                .OfferPicker.CardParent.GetAllInChildren<MatchOfferCard>()
                .Where(static card => card.GameObject.IsActive)
        )
        {
            card.Button.Click();
            // The click opens MatchInvitePopup, which has an offer picker of its own. The stake
            // and currency have to be carried over to it.
            table.FriendButtonParent.GetInChildren<FriendButton>()!.Get<Button>()!.Click();
            MatchTerms chosen = table.OfferPicker.Chosen.Terms;
            MatchTerms invitation = MatchInvitePopup.Instance.OfferPicker.Chosen.Terms;
            Assert.Equal((chosen.Stake, chosen.Currency), (invitation.Stake, invitation.Currency));
        }
    }

    [Theory]
    [InlineData(false, false, false)]
    [InlineData(true, true, false)]
    [InlineData(true, false, true)]
    public void Match_screen_shows_whether_friends_are_online_and_free(bool isHere, bool flies, bool isFree)
    {
        SocialData.FollowedPlayers.Add(new("ann", "Ann", 1, IsOnline: isHere, IsInBattle: flies));
        MatchSetupPopup.Open(withFriends: true);
        // A friend who is online but in a battle is named with that state, so the player can tell
        // this from having no friends online.
        Assert.Equal(
            isFree ? Localizer.Localize("match_setup_friends_free")
                : flies ? $"Ann · {Localizer.Localize("friends_in_battle")}"
                : Localizer.Localize("match_today_no_friends"),
            MatchSetupPopup.Instance.FriendsText.Value
        );
    }

    /// <summary>
    /// The first match comes before power: even with 900,000 power, a player who has not played yet
    /// is told to do that first.
    /// </summary>
    [Theory]
    [InlineData(false, 0, "text_noti_play_pvp1_first")]
    [InlineData(false, 900_000, "text_noti_play_pvp1_first")]
    [InlineData(true, 0, "match_needs_power")]
    [InlineData(true, 900_000, "")]
    public void Locked_matches_of_four_say_what_the_player_still_needs(bool hasPlayed, int power, string reasonKey)
    {
        if (hasPlayed)
            MatchRecords.MarkPlayed();
        PlayerSession.CombatPower = power;
        string reason = reasonKey == "" ? "" : Localizer.Localize(reasonKey, "70,000");
        MatchSetupPopup.Open(withFriends: false);
        foreach (HangarTab tab in MatchSetupPopup.Instance.FormatTabs.Skip(1))
        {
            // Until the previous message has been read, there is no other.
            Run(2);
            // An emptied text shows that a message comes from this click. In the unlocked case it
            // has to stay empty.
            ToastManager.Instance.MessageText.Value = "";
            tab.Button.Click();
            Assert.Equal(reason, ToastManager.Instance.MessageText.Value);
        }
        // The entries give the same reason as the tabs, so the two places cannot contradict each
        // other.
        Assert.All(new[] { MatchEntries.Four, MatchEntries.Teams }, entry => Assert.Equal(reason, entry.ClosedReason));
    }

    /// <summary>Players who choose quickly press the next button without checking where it is.</summary>
    [Fact]
    public void Buttons_of_the_match_screen_keep_their_positions_whatever_is_selected()
    {
        MatchRecords.MarkPlayed();
        PlayerSession.CombatPower = SpecialMatchRules.MinPowerForSuperLeague;
        MatchSetupPopup.Open(withFriends: false);
        MatchSetupPopup table = MatchSetupPopup.Instance;
        (double, double)[] Places()
        {
            // The layout gets 60 frames to settle, and rounding to two decimals hides tiny
            // differences in the floating-point positions.
            RunFrames(60);
            return
            [
                .. table
                    .OpponentTabs.Concat(table.FormatTabs)
                    .Select(static tab => tab.Transform.Position)
                    .Append(table.StartButtonText.Transform.Position)
                    .Select(static at => (Math.Round(at.X, 2), Math.Round(at.Y, 2))),
            ];
        }
        (double, double)[] places = Places();
        // The formats are clicked twice, before and after changing to the second opponent tab, so
        // both pages are compared with the same first positions.
        foreach (HangarTab tab in table.FormatTabs.Append(table.OpponentTabs[1]).Concat(table.FormatTabs))
        {
            tab.Button.Click();
            Assert.Equal(places, Places());
        }
        // This proves that the second round really took place on the friends page.
        Assert.True(table.FriendsPage.IsActive);
    }

    [Fact]
    public void Input_field_for_the_match_code_is_focused_again_after_a_wrong_code()
    {
        using TestServer server = new();
        ProgressStore.SetPlayerName("Player");
        server.Connect();
        MatchSetupPopup.Open(withFriends: true);
        MatchSetupPopup.Instance.CodeInput.Focus();
        EnterInvalidCode(MatchSetupPopup.Instance.CodeInput, "match_room_NotFound");
    }

    /// <summary>Types a number that nobody has, and waits for the refusal.</summary>
    internal static void EnterInvalidCode(InputField field, string refusal)
    {
        ScriptedInput hand = new();
        Input.Source = hand;
        World.RunFrame();
        hand.Type("99");
        hand.PressKey(Key.Enter);
        // The refusal is awaited first. The field has the focus while the code is typed, so
        // checking the focus alone could succeed before the answer has arrived.
        TestServer.RunUntil(() => ToastManager.Instance.MessageText.Value == Localizer.Localize(refusal));
        TestServer.RunUntil(() => field.IsFocused);
    }
}
