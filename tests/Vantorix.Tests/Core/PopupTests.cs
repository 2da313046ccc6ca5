namespace Vantorix.Tests;

public class PopupTests
{
    readonly List<string> events = [];

    public PopupTests()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        foreach (string name in (string[])["Alpha", "Beta", "Gamma"])
            Templates.Register("PopUps/" + name, static root => root.Add<UIRect>());
        TimeScale.Request("a paused battle", 0);
    }

    sealed class Alpha : SingletonPopup<Alpha>;

    sealed class Beta : SingletonPopup<Beta>;

    sealed class Gamma : SingletonPopup<Gamma>;

    static void Run(float seconds)
    {
        for (int i = 0; i < seconds * 60; i++)
            World.Tick();
    }

    static string Open => string.Join(' ', PopupManager.Instance.popupStacks.Select(p => p.GetType().Name));

    /// <summary>Name of the object directly above the backdrop; null if the screen is not dimmed.</summary>
    static string? NameAboveBackdrop()
    {
        Transform backdrop = PopupManager.Instance.transparent.Transform;
        return backdrop.GameObject.Active ? backdrop.Parent!.Child(backdrop.SiblingIndex + 1).GameObject.Name : null;
    }

    [Fact]
    public void Popups_close_one_by_one_while_the_game_is_paused()
    {
        Alpha.Instance.Show(() => events.Add("a shown"), true, () => events.Add("a hidden"));
        Beta.Instance.Show();
        Run(0.5f);
        Assert.Equal(("Alpha Beta", "Beta", "a shown"), (Open, NameAboveBackdrop(), events.Single()));
        Assert.True(PopupManager.Instance.SequenceHidePopup());
        Assert.Equal("Alpha", NameAboveBackdrop());
        Run(0.5f);
        Assert.Equal(("Alpha", false), (Open, Beta.hasInstance));
        PopupManager.Instance.SequenceHidePopup();
        Run(0.5f);
        Assert.Equal(("", null, "a hidden"), (Open, NameAboveBackdrop(), events[^1]));
        Assert.False(PopupManager.Instance.SequenceHidePopup());
    }

    [Fact]
    public void Popup_without_overlay_waits_until_all_other_popups_are_closed()
    {
        Alpha.Instance.Show();
        Beta.Instance.Show();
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
        Beta.Instance.Hide();
        Run(0.5f);
        Assert.Equal("Alpha Gamma", Open);
        Alpha.Instance.Show();
        Assert.Equal(("Gamma Alpha", "Alpha"), (Open, NameAboveBackdrop()));
        PopupManager.Instance.HideAllPopup(() => events.Add("all gone: " + Open));
        Run(2);
        Assert.Equal("all gone: ", events.Single());
    }

    [Fact]
    public void Popup_that_is_shown_again_while_it_closes_stays_open()
    {
        Alpha.Instance.Show();
        Alpha.Instance.Hide(() => events.Add("what followed"));
        Run(0.05f);
        Alpha.Instance.Show();
        Run(1);
        Assert.Equal(("Alpha", "Alpha", "what followed"), (Open, NameAboveBackdrop(), events.Single()));

        DialogConfirm.Instance.Show("Really?", () => { }, () => DialogConfirm.Instance.Show("A pity"));
        PopupManager.Instance.SequenceHidePopup();
        Run(1);
        Assert.Equal(("Alpha DialogConfirm", "A pity"), (Open, DialogConfirm.Instance.textContent.Value));
    }

    [Theory]
    [InlineData("Yes", "yes")]
    [InlineData("No", "no")]
    [InlineData("back", "no")]
    [InlineData("all", "")]
    [InlineData("No", "no", true)]
    [InlineData("back", "", true)]
    public void Confirm_dialog_calls_at_most_one_of_its_callbacks(string how, string answer, bool givesUp = false)
    {
        DialogConfirm dialog = DialogConfirm.Instance;
        if (givesUp)
            dialog.AskToContinue("Go on?", () => events.Add("yes"), () => events.Add("no"));
        else
            dialog.Show("Really?", () => events.Add("yes"), () => events.Add("no"));
        Run(0.5f);
        switch (how)
        {
            case "Yes":
                dialog.YesButton.OnClick.Raise();
                break;
            case "No":
                dialog.NoButton.OnClick.Raise();
                break;
            case "all":
                PopupManager.Instance.HideAllPopup();
                break;
            default:
                PopupManager.Instance.SequenceHidePopup();
                break;
        }
        PopupManager.Instance.SequenceHidePopup();
        Run(1);
        Assert.Equal((answer, false), (string.Join(' ', events), DialogConfirm.hasInstance));
    }

    [Fact]
    public void Repeated_taps_that_open_a_dialog_do_not_answer_it()
    {
        DialogConfirm.Instance.Show("Sure?", static () => { });
        Run(1);
        Vector2 yes = DialogConfirm.Instance.YesButton.TapPoint();
        DialogConfirm.Instance.Hide();
        Run(1);
        GameObject way = new("Way", parent: new GameObject("Ways").Add<Canvas>().Transform);
        way.Add<UIRect>().SizeDelta = new Vector2(720, 1280);
        way.Add<Image>();
        way.Add<Button>().OnClick.Add(() => DialogConfirm.Instance.Show("Sure?", () => events.Add("yes")));
        ScriptedInput hand = new();
        Input.Backend = hand;
        void Tap(int times)
        {
            for (int tap = 0; tap < times; tap++)
            {
                hand.Tap(yes);
                Run(0.4f);
            }
        }
        Tap(4);
        Assert.Empty(events);
        Run(1);
        Tap(1);
        Input.Backend = null;
        Assert.Equal(["yes"], events);
    }

    [Fact]
    public void Message_has_only_an_OK_button_and_deletion_requires_typing_DELETE()
    {
        DialogConfirm.Instance.Show("Told", null, () => events.Add("heard"));
        Assert.Equal(
            (true, false),
            (DialogConfirm.Instance.OkButton.GameObject.Active, DialogConfirm.Instance.YesButton.GameObject.Active)
        );
        Run(0.1f);
        DialogConfirm.Instance.OkButton.OnClick.Raise();
        Run(0.5f);

        DialogConfirmDelete danger = DialogConfirmDelete.Instance;
        danger.Show(OnYesAction: () => events.Add("deleted"));
        Run(0.1f);
        danger.ifDelete.Value = "delete";
        danger.YesButton.OnClick.Raise();
        Run(0.5f);
        Assert.True(danger.IsShowed && ToastManager.instance.isShowing);
        danger.ifDelete.Value = "DELETE";
        danger.YesButton.OnClick.Raise();
        Run(0.5f);
        Assert.Equal(["heard", "deleted"], events);
    }

    [Fact]
    public void Only_one_toast_is_shown_at_a_time_and_it_stays_long_enough_to_be_read()
    {
        ToastManager toast = ToastManager.instance;
        toast.Show("first", -3);
        Run(1.2f);
        toast.Show("second");
        Assert.Equal("first", toast.textToast.Value);
        Run(0.5f);
        toast.Show("third");
        Assert.Equal("third", toast.textToast.Value);
        Run(1.7f);
        toast.Show("Not enough tech cores. Every level beyond a promotion brings one.");
        Run(3.5f);
        Assert.Equal(1, toast.toastObj.Get<CanvasGroup>()!.Alpha);
        toast.Show("newer");
        toast.ShowInTurn("said once");
        Assert.Equal("newer", toast.textToast.Value);
        World.SetPaused(true);
        Run(5);
        Assert.Equal("newer", toast.textToast.Value);
        World.SetPaused(false);
        Run(0.1f);
        Assert.Equal("said once", toast.textToast.Value);
    }

    [Theory]
    [InlineData(LanguageSetting.English)]
    [InlineData(LanguageSetting.Chinese)]
    [InlineData(LanguageSetting.Japanese)]
    [InlineData(LanguageSetting.Thai)]
    public void Long_toast_stays_long_enough_to_be_read_in_any_script(LanguageSetting language)
    {
        LocalizationManager.Instance.ChangeLanguage(language);
        ToastManager toast = ToastManager.instance;
        toast.Show(Localizer.Localize("boss_boxes"));
        Run(4.1f);
        Assert.Equal(1, toast.toastObj.Get<CanvasGroup>()!.Alpha);
        LocalizationManager.Instance.ChangeLanguage(LanguageSetting.English);
    }

    [Fact]
    public void Back_key_is_ignored_while_waiting_for_a_server_and_an_error_is_shown_as_a_message()
    {
        UIWaiting.Instance.Show();
        Run(0.3f);
        EventBackButton.Instance.HandlerClick();
        Assert.True(UIWaiting.Instance.IsShowed);
        UIWaiting.Instance.Hide("No answer");
        Run(0.5f);
        Assert.Equal((false, "No answer"), (GAMESTATE.isWaiting, DialogConfirm.Instance.textContent.Value));

        // The same applies while a match is loading: a player who went home would be pulled out of there into that
        // match.
        WaitScene.ShowLoadingLite();
        EventBackButton.Instance.HandlerClick();
        Run(0.5f);
        Assert.True(DialogConfirm.Instance.IsShowed);
        WaitScene.HideLoading();
        EventBackButton.Instance.HandlerClick();
        Run(0.5f);
        Assert.False(DialogConfirm.hasInstance);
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
        UIWaiting.Instance.Show();
        CanvasGroup window = UIWaiting.Instance.Get<CanvasGroup>()!;
        float most = 0;
        for (int picture = 0; window.IsAlive(); picture++)
        {
            Assert.Equal(("Alpha", false), (NameAboveBackdrop(), below.CanBeClicked(0)));
            if (picture == 3)
                UIWaiting.Instance.Hide(static () => { });
            World.Tick();
            most = Math.Max(most, window.Alpha);
        }
        Assert.InRange(most, 0, 0.05f);
        Assert.True(below.CanBeClicked(0));
    }

    [Fact]
    public void Loading_cover_returns_for_the_next_scene_after_a_wait_that_showed_only_the_spinner()
    {
        WaitScene cover = WaitScene.Instance;
        WaitScene.ShowLoadingLite();
        WaitScene.LoadScene("PopupGallery");
        Assert.Equal((true, 0), (cover.lite.ActiveSelf, cover.cgrp.Alpha));
        Run(0.1f);
        WaitScene.HideLoading();
        WaitScene.LoadScene("PopupGallery");
        Assert.Equal((false, 1), (cover.lite.ActiveSelf, cover.cgrp.Alpha));
    }

    [Fact]
    public void Back_key_does_nothing_on_a_screen_without_a_rule_for_it()
    {
        ScriptedInput hand = new();
        Input.Backend = hand;
        new GameObject("Key").Add<BackKey>();
        foreach (bool down in (bool[])[true, false])
        {
            if (down)
                hand.KeyDown(Key.Escape);
            else
                hand.KeyUp(Key.Escape);
            World.Tick();
            World.Tick();
        }
        Input.Backend = null;
        Assert.False(DialogConfirm.hasInstance);
    }

    [Fact]
    public void The_back_key_closes_popups_and_then_asks_to_quit()
    {
        Alpha.Instance.Show();
        Run(0.5f);
        EventBackButton.Instance.HandlerClick();
        Run(0.5f);
        // The screen has only just appeared, so the press was probably meant for the one before.
        EventBackButton.Instance.HandlerClick();
        Assert.False(DialogConfirm.hasInstance);
        Run(1);
        EventBackButton.Instance.HandlerClick();
        Assert.True(DialogConfirm.Instance.IsShowed);
        EventBackButton.Instance.type = 99;
        EventBackButton.Instance.HandlerClick();
        Assert.True(DialogConfirm.Instance.IsShowed);
    }
}
