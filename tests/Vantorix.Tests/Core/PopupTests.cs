/*
 * Tests how popups open, stack, close and answer, along with the waiting popup, the loading
 * overlay and the back key. Three empty popups serve where only the order matters; the dialogs of
 * the game serve where buttons and callbacks do. A test shows or hides something, lets game time
 * pass with Run and then compares the open popups, the place of the backdrop and the callbacks
 * noted in the events list. Checks without a Run before them demand an effect at once.
 */
namespace Vantorix.Tests;

public class PopupTests : GameTest
{
    readonly List<string> events = [];

    /// <summary>
    /// Each test popup gets a bare template under its class name. The game speed is 0 in these
    /// tests, so opening and closing must not depend on scaled time, or Run would never bring them
    /// to an end.
    /// </summary>
    public PopupTests()
    {
        foreach (string name in (string[])["Alpha", "Beta", "Gamma"])
            Templates.Register("Popups/" + name, static root => root.Add<UIRect>());
        GameSpeed.Request("a paused battle", 0);
    }

    sealed class Alpha : SingletonPopup<Alpha>;

    sealed class Beta : SingletonPopup<Beta>;

    sealed class Gamma : SingletonPopup<Gamma>;

    /// <summary>
    /// The order is that of the stack, with the front popup last: after Alpha and then Beta it
    /// reads "Alpha Beta".
    /// </summary>
    static string Open => string.Join(' ', PopupManager.Instance.OpenPopups.Select(p => p.GetType().Name));

    /// <summary>Name of the object directly above the backdrop; null if the screen is not dimmed.</summary>
    static string? NameAboveBackdrop()
    {
        // The sibling after the backdrop is drawn directly over it. An active backdrop therefore
        // needs a popup above it, or there is no such child to ask for.
        Transform backdrop = PopupManager.Instance.Backdrop.Transform;
        return backdrop.GameObject.IsActive
            ? backdrop.Parent!.GetChild(backdrop.SiblingIndex + 1).GameObject.Name
            : null;
    }

    [Fact]
    public void Popups_close_one_by_one_while_the_game_is_paused()
    {
        Alpha.Instance.Show(() => events.Add("a shown"), true, () => events.Add("a hidden"));
        Beta.Instance.Show();
        Run(0.5f);
        Assert.Equal(("Alpha Beta", "Beta", "a shown"), (Open, NameAboveBackdrop(), events.Single()));
        Assert.True(PopupManager.Instance.HideTopPopup());
        // The backdrop must move down as soon as the closing begins, hence no Run before this
        // check.
        Assert.Equal("Alpha", NameAboveBackdrop());
        Run(0.5f);
        // A closed popup also gives up its instance, so the next use of Instance starts with a new
        // one.
        Assert.Equal(("Alpha", false), (Open, Beta.HasInstance));
        PopupManager.Instance.HideTopPopup();
        Run(0.5f);
        Assert.Equal(("", null, "a hidden"), (Open, NameAboveBackdrop(), events[^1]));
        Assert.False(PopupManager.Instance.HideTopPopup());
    }

    [Fact]
    public void Popup_without_overlay_waits_until_all_other_popups_are_closed()
    {
        Alpha.Instance.Show();
        Beta.Instance.Show();
        // Nothing here hides Alpha and Beta, so showing Gamma without an overlay must close them.
        // The callback records the stack at the moment it runs, which proves that Gamma did not
        // appear before they were gone.
        Gamma.Instance.Show(() => events.Add("alone with " + Open), overlay: false);
        Run(1);
        Assert.Equal("alone with Gamma", events.Single());
    }

    [Fact]
    public void Any_open_popup_can_be_closed_or_brought_to_the_front()
    {
        Alpha.Instance.Show();
        Beta.Instance.Show();
        Gamma.Instance.Show();
        // Beta lies in the middle of the stack, so hiding must not depend on being in front.
        Beta.Instance.Hide();
        Run(0.5f);
        Assert.Equal("Alpha Gamma", Open);
        // Showing an open popup again moves it instead of adding it twice: "Alpha Gamma" becomes
        // "Gamma Alpha" at once.
        Alpha.Instance.Show();
        Assert.Equal(("Gamma Alpha", "Alpha"), (Open, NameAboveBackdrop()));
        // The callback must wait for the last popup to go; if it ran earlier, the recorded text
        // would still hold names.
        PopupManager.Instance.HideAllPopups(() => events.Add("all gone: " + Open));
        Run(2);
        Assert.Equal("all gone: ", events.Single());
    }

    [Fact]
    public void Callback_of_a_popup_does_not_run_again_when_it_comes_to_the_front()
    {
        Alpha.Instance.Show(() => events.Add("shown"));
        Run(1);
        Beta.Instance.Show();
        // This call brings no callback. The one from the first call has been used up and must not
        // run again.
        Alpha.Instance.Show();
        Run(1);
        Assert.Equal(("Beta Alpha", "shown"), (Open, events.Single()));
    }

    [Fact]
    public void Popup_that_is_shown_again_while_it_closes_stays_open()
    {
        Alpha.Instance.Show();
        // The callback belongs to the hiding, not to the popup's absence, so it still has to run
        // once although Alpha is shown again 0.05 s later.
        Alpha.Instance.Hide(() => events.Add("what followed"));
        Run(0.05f);
        Alpha.Instance.Show();
        Run(1);
        Assert.Equal(("Alpha", "Alpha", "what followed"), (Open, NameAboveBackdrop(), events.Single()));

        // Closing this question answers no, and that answer shows the same popup with a new text
        // while it is on its way out. It must stay open with "A pity".
        ConfirmPopup.Instance.Show("Really?", () => { }, () => ConfirmPopup.Instance.Show("A pity"));
        PopupManager.Instance.HideTopPopup();
        Run(1);
        Assert.Equal(("Alpha ConfirmPopup", "A pity"), (Open, ConfirmPopup.Instance.ContentText.Value));
    }

    /// <summary>
    /// Each row gives the action, the expected answer and whether the question comes from
    /// AskToContinue. Going back counts as no after Show but gives no answer after AskToContinue,
    /// and closing all popups answers nothing.
    /// </summary>
    [Theory]
    [InlineData("Yes", "yes")]
    [InlineData("No", "no")]
    [InlineData("back", "no")]
    [InlineData("all", "")]
    [InlineData("No", "no", true)]
    [InlineData("back", "", true)]
    public void Confirm_dialog_calls_at_most_one_of_its_callbacks(string action, string answer, bool givesUp = false)
    {
        ConfirmPopup dialog = ConfirmPopup.Instance;
        if (givesUp)
            dialog.AskToContinue("Go on?", () => events.Add("yes"), () => events.Add("no"));
        else
            dialog.Show("Really?", () => events.Add("yes"), () => events.Add("no"));
        Run(0.5f);
        switch (action)
        {
            case "Yes":
                dialog.YesButton.Clicked.Raise();
                break;
            case "No":
                dialog.NoButton.Clicked.Raise();
                break;
            case "all":
                PopupManager.Instance.HideAllPopups();
                break;
            // Stands for "back", which closes the top popup as the back key would.
            default:
                PopupManager.Instance.HideTopPopup();
                break;
        }
        // A second attempt to close follows while the dialog may still be fading. If it answered
        // again, the joined events would read "yes no" or "no no".
        PopupManager.Instance.HideTopPopup();
        Run(1);
        Assert.Equal((answer, false), (string.Join(' ', events), ConfirmPopup.HasInstance));
    }

    [Fact]
    public void Question_that_replaces_another_is_answered_by_no_when_it_is_closed()
    {
        ConfirmPopup.Instance.AskToContinue("Go on?", static () => { }, () => events.Add("first"));
        Run(1);
        // The new question takes over the dialog with its callbacks and its rule for going back.
        // The first one is dropped unanswered, and closing now means no, which it would not have
        // meant after AskToContinue.
        ConfirmPopup.Instance.Show("Really?", static () => { }, () => events.Add("second"));
        Run(1);
        PopupManager.Instance.HideTopPopup();
        Run(1);
        Assert.Equal(["second"], events);
    }

    [Fact]
    public void Repeated_taps_that_open_a_dialog_do_not_answer_it()
    {
        // This first dialog serves to find out where the Yes button lies; it is closed before the
        // real attempt.
        ConfirmPopup.Instance.Show("Sure?", static () => { });
        Run(1);
        Vector2 yes = ConfirmPopup.Instance.YesButton.GetTapPoint();
        ConfirmPopup.Instance.Hide();
        Run(1);
        GameObject opener = new("Way", parent: new GameObject("Ways").Add<Canvas>().Transform);
        // The opener fills the canvas, so a tap where Yes will appear hits the opener first.
        opener.Add<UIRect>().SizeDelta = new Vector2(720, 1280);
        opener.Add<Image>();
        opener.Add<Button>().Clicked.Add(() => ConfirmPopup.Instance.Show("Sure?", () => events.Add("yes")));
        ScriptedInput hand = new();
        Input.Source = hand;
        // The first tap opens the dialog and the others land where its Yes button is. They must
        // not count until the dialog has been up for a while, as the single tap after Run shows.
        hand.Tap(yes, 4);
        Assert.Empty(events);
        Run(1);
        hand.Tap(yes, 1);
        Assert.Equal(["yes"], events);
    }

    [Fact]
    public void Message_has_only_an_OK_button()
    {
        ConfirmPopup message = ConfirmPopup.Instance;
        // Null for the yes callback turns the question into a message, and its OK button then runs
        // the other callback.
        message.Show("Told", null, () => events.Add("heard"));
        Assert.Equal((true, false), (message.OkButton.GameObject.IsActive, message.YesButton.GameObject.IsActive));
        Run(0.1f);
        message.OkButton.Clicked.Raise();
        Run(0.5f);
        Assert.Equal(["heard"], events);
    }

    [Fact]
    public void Deletion_requires_typing_the_word_as_it_is_shown()
    {
        TypedConfirmPopup question = TypedConfirmPopup.Instance;
        question.Show("Delete Account", "Are you sure?", "DELETE", () => events.Add("deleted"));
        Run(0.1f);
        // The comparison minds upper and lower case: "delete" leaves the question open with a
        // toast, and only "DELETE" deletes.
        question.WordInput.Value = "delete";
        question.YesButton.Clicked.Raise();
        Run(0.5f);
        Assert.Empty(events);
        Assert.True(question.IsShown && ToastManager.Instance.IsToastNew);
        question.WordInput.Value = "DELETE";
        question.YesButton.Clicked.Raise();
        Run(0.5f);
        Assert.Equal(["deleted"], events);
    }

    [Fact]
    public void Back_key_is_ignored_while_waiting_for_a_server_whose_error_is_then_shown()
    {
        WaitingPopup.Instance.Show();
        Run(0.3f);
        SceneBackKey.Instance.HandleKey();
        Assert.True(WaitingPopup.Instance.IsShown);
        // Replaces the wait by a message: the server no longer counts as awaited, and the error
        // text stands in the confirm dialog.
        WaitingPopup.Instance.FinishWithError("No answer");
        Run(0.5f);
        Assert.Equal((false, "No answer"), (OpenScreens.IsWaitingForServer, ConfirmPopup.Instance.ContentText.Value));
    }

    /// <summary>Otherwise, a player who went home would be pulled out of there into the match.</summary>
    [Fact]
    public void Back_key_is_ignored_while_a_match_is_loading()
    {
        ConfirmPopup.Instance.Show("Told", null);
        Run(0.5f);
        LoadingOverlay.ShowSpinner();
        SceneBackKey.Instance.HandleKey();
        Run(0.5f);
        Assert.True(ConfirmPopup.Instance.IsShown);
        LoadingOverlay.Close();
        // The same key press works once the overlay is closed, so it was the overlay that held it
        // back before.
        SceneBackKey.Instance.HandleKey();
        Run(0.5f);
        Assert.False(ConfirmPopup.HasInstance);
    }

    [Fact]
    public void Wait_of_a_few_frames_blocks_taps_without_being_visible()
    {
        Alpha.Instance.Show();
        GameObject box = new("Below", parent: Alpha.Instance.Transform);
        box.Add<Image>();
        Button below = box.Add<Button>();
        Run(1);
        Assert.True(below.CanBeClicked(0));
        WaitingPopup.Instance.Show();
        // Held from the start, because the loop lasts until this object is destroyed and must not
        // ask Instance for a new popup.
        ControlGroup window = WaitingPopup.Instance.Get<ControlGroup>()!;
        float most = 0;
        for (int picture = 0; window.Exists(); picture++)
        {
            // Checked before each frame: taps are blocked from the first one on, yet the backdrop
            // stays beneath Alpha, so nothing on the screen jumps.
            Assert.Equal(("Alpha", false), (NameAboveBackdrop(), below.CanBeClicked(0)));
            // Finishes after three frames, while the window has hardly begun to fade in. The
            // greatest alpha of the whole wait may be 0.05.
            if (picture == 3)
                WaitingPopup.Instance.Finish(static () => { });
            World.RunFrame();
            most = Math.Max(most, window.Alpha);
        }
        Assert.InRange(most, 0, 0.05f);
        Assert.True(below.CanBeClicked(0));
    }

    [Fact]
    public void Loading_cover_returns_for_the_next_scene_after_a_wait_that_showed_only_the_spinner()
    {
        LoadingOverlay cover = LoadingOverlay.Instance;
        LoadingOverlay.ShowSpinner();
        // With the spinner already up, loading a scene keeps it and leaves the cover transparent.
        // After Close the next load must start afresh with the opaque cover and no spinner.
        LoadingOverlay.LoadScene("PopupGallery");
        Assert.Equal((true, 0), (cover.Spinner.IsActiveSelf, cover.OpaqueGroup.Alpha));
        Run(0.1f);
        LoadingOverlay.Close();
        LoadingOverlay.LoadScene("PopupGallery");
        Assert.Equal((false, 1), (cover.Spinner.IsActiveSelf, cover.OpaqueGroup.Alpha));
    }

    [Fact]
    public void Back_key_does_nothing_on_a_screen_without_a_rule_for_it()
    {
        ScriptedInput hand = new();
        Input.Source = hand;
        new GameObject("Key").Add<BackKey>();
        // Press and release each last two frames, so that the key has time to be noticed in both
        // states.
        foreach (bool down in (bool[])[true, false])
        {
            if (down)
                hand.HoldKey(Key.Escape);
            else
                hand.ReleaseKey(Key.Escape);
            RunFrames(2);
        }
        Assert.False(ConfirmPopup.HasInstance);
    }

    [Fact]
    public void The_back_key_closes_popups_and_then_asks_to_quit()
    {
        Alpha.Instance.Show();
        Run(0.5f);
        SceneBackKey.Instance.HandleKey();
        Run(0.5f);
        // The screen has only just appeared, so the press was probably meant for the one before.
        SceneBackKey.Instance.HandleKey();
        Assert.False(ConfirmPopup.HasInstance);
        Run(1);
        SceneBackKey.Instance.HandleKey();
        Assert.True(ConfirmPopup.Instance.IsShown);
        // With this rule the key does not even close the dialog that it opened itself.
        SceneBackKey.Instance.Rule = BackRule.Ignore;
        SceneBackKey.Instance.HandleKey();
        Assert.True(ConfirmPopup.Instance.IsShown);
    }
}
