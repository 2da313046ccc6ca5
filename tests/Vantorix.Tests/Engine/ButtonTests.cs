/*
 * Sends scripted taps to buttons, toggles and world objects and checks which of them react. The
 * constructor makes the scripted hand the input source and creates a screen. Tests place controls
 * at the middle of it or 300 above, queue taps, and let RunSteps play them. Much of the code deals
 * with taps in quick succession: they must not hit something that has just appeared under the
 * finger, nor spend a currency the player did not choose. The rest covers who gets a tap when
 * controls, canvases and world objects overlap.
 */
using static Vantorix.Tests.TestScreen;

namespace Vantorix.Tests;

public class ButtonTests : GameTest
{
    readonly ScriptedInput hand = new();
    readonly Transform screen;

    public ButtonTests()
    {
        Input.Source = hand;
        screen = Create();
    }

    /// <summary>
    /// What the first tap does to the button it hits. Each entry puts something different under the
    /// finger without moving it.
    /// </summary>
    static readonly Dictionary<string, Action<Button>> Replacements = new()
    {
        ["another scene"] = static _ => Scenes.Load("Next"),
        ["what lay below a window"] = static first => first.GameObject.SetActive(false),
        ["the next row of a list"] = static first => first.Subject = "next",
        ["another word"] = static first => first.GetAllInChildren<Text>()[^1].Value = "Cancel",
    };

    /// <summary>
    /// Frames until the second tap. A slow player presses again after 0.2 seconds, for 0.1 seconds, and even later if a
    /// scene is loading.
    /// </summary>
    public static TheoryData<string, int> ReplacementCases
    {
        get
        {
            TheoryData<string, int> all = [];
            foreach (string replacement in Replacements.Keys)
            {
                // The second tap follows at once or after 12 frames, which is 0.2 seconds. A scene
                // change gets a third case of 30 frames, half a second.
                all.Add(replacement, 0);
                all.Add(replacement, 12);
            }
            all.Add("another scene", 30);
            return all;
        }
    }

    [Theory]
    [MemberData(nameof(ReplacementCases))]
    public void Second_half_of_a_double_tap_does_not_click_what_the_first_half_has_brought_up(
        string replacement,
        int frames
    )
    {
        int clicks = 0;
        // Buttons made here share place and size, so taps at the middle meet whichever lies on
        // top.
        Button Make(Transform parent) =>
            AddPart<Image>(parent, Vector2.Zero, new Vector2(200, 80)).GameObject.Add<Button>();
        Scenes.Register("Next", () => Make(new GameObject("Next").Add<Canvas>().Transform).Clicked.Add(() => clicks++));
        // Made before the first button and therefore below it. It comes within reach once that one
        // is hidden.
        Make(screen).Clicked.Add(() => clicks++);
        Button first = Make(screen);
        // Many buttons have an empty text of their own, and their label next to an icon.
        first.GameObject.Add<Text>();
        // The button's own empty text is found first and this label last, so "another word"
        // changes this one through its index [^1].
        AddPart<Text>(first.Transform, Vector2.Zero, new Vector2(200, 80)).Value = "Ask";
        bool isFirst = true;
        first.Clicked.Add(() =>
        {
            // The first click carries out the replacement and is not counted. Any later click on
            // the same button is.
            if (!isFirst)
                clicks++;
            else
                Replacements[replacement](first);
            isFirst = false;
        });
        hand.Click(Middle);
        hand.RunSteps(frames);
        // A drag without movement is a press held in place, here for 0.1 seconds in the slow
        // cases.
        hand.Drag(Middle, Middle, frames > 0 ? 0.1f : 0);
        hand.RunSteps();
        Assert.Equal(0, clicks);
        // Any further tap counts.
        hand.Click(Middle);
        hand.RunSteps();
        Assert.Equal(1, clicks);
    }

    [Theory, InlineData(6, 0), InlineData(20, 1)]
    public void Button_of_a_new_scene_can_be_clicked_once_it_has_been_visible_for_a_moment(int frames, int clicks)
    {
        // Answers 0 until the scene is loaded, and is then replaced by the click counter of the
        // button made there.
        Func<int> next = static () => 0;
        Scenes.Register(
            "Next",
            () => next = AddButton(new GameObject("Next").Add<Canvas>().Transform, new Vector2(0, 300))
        );
        AddPart<Image>(screen, Vector2.Zero, new Vector2(200, 80))
            .GameObject.Add<Button>()
            .Clicked.Add(static () => Scenes.Load("Next"));
        hand.Click(Middle);
        // Six frames are a tenth of a second, too soon for the new button. Twenty frames are a
        // third of a second, and the tap counts.
        hand.RunSteps(frames);
        hand.Click(Middle + new Vector2(0, 300));
        hand.RunSteps();
        Assert.Equal(clicks, next());
    }

    /// <summary>
    /// For each thing that the first tap can bring up, how many of six rapid taps pay. If price and
    /// button stay the same, all six do. If the currency or the button changes, just the first
    /// does.
    /// </summary>
    static readonly Dictionary<string, (Action<Button> ByFirst, int PaidTaps)> Prices = new()
    {
        ["the same price again"] = (static _ => { }, 6),
        ["a price in crystals"] = (static first => first.GuardedAction = "crystals", 1),
        ["the price of what lay below"] = (static first => first.GameObject.SetActive(false), 1),
    };

    public static TheoryData<string> Costs => [.. Prices.Keys];

    [Theory]
    [MemberData(nameof(Costs))]
    public void Rapid_taps_pay_only_at_the_first_button_and_in_the_first_currency_until_the_player_pauses(string next)
    {
        int paid = 0;
        Button Sell()
        {
            Button button = AddPart<Image>(screen, Vector2.Zero, new Vector2(200, 80)).GameObject.Add<Button>();
            button.GuardedAction = "gold";
            button.Clicked.Add(() => paid++);
            return button;
        }
        // This button lies below the next one and sells for gold too. It would collect the
        // remaining taps if hiding the upper button were enough to expose it.
        Sell();
        Button first = Sell();
        first.Clicked.Add(() => Prices[next].ByFirst(first));
        for (int tap = 0; tap < 6; tap++)
        {
            hand.Click(Middle);
            // Taps follow each other after 24 steps, 0.4 seconds, which still counts as rapid.
            hand.RunSteps(24);
        }
        Assert.Equal(Prices[next].PaidTaps, paid);
        // With the 24 steps after the last tap this makes 84, or 1.4 seconds. After such a pause
        // the next tap pays at whatever is there, so the totals become 7, 2 and 2.
        hand.RunSteps(60);
        hand.Click(Middle);
        hand.RunSteps();
        Assert.Equal(Prices[next].PaidTaps + 1, paid);
    }

    [Fact]
    public void Tap_on_a_price_is_ignored_while_its_window_is_opening_but_the_next_tap_pays()
    {
        int paid = 0;
        GameObject window = AddPart<Image>(screen, Vector2.Zero, new Vector2(400, 400)).GameObject;
        ControlGroup opening = window.Add<ControlGroup>();
        opening.IsReadyForClicks = false;
        Button price = AddPart<Image>(window.Transform, Vector2.Zero, new Vector2(200, 80)).GameObject.Add<Button>();
        price.GuardedAction = "gold";
        price.Clicked.Add(() => paid++);
        List<int> after = [];
        for (int tap = 0; tap < 2; tap++)
        {
            hand.Click(Middle);
            hand.RunSteps(24);
            after.Add(paid);
            // The window is ready from the second tap on. That tap comes as quickly as the rapid
            // ones above, yet it must pay, since the ignored one before it must not hold it back.
            opening.IsReadyForClicks = true;
        }
        Assert.Equal([0, 1], after);
    }

    [Fact]
    public void A_tap_reaches_only_the_topmost_control_under_it()
    {
        Func<int> below = AddButton(screen, Vector2.Zero);
        int hits = 0;
        // A world object at the origin, which lies under the middle of the screen and so behind
        // the button.
        GameObject target = new("Target");
        target.Add<CircleCollider>().Radius = 1;
        target.Add<Listener>().Clicked = () => hits++;
        hand.Click(Middle);
        hand.RunSteps();
        Assert.Equal((1, 0), (below(), hits));

        Canvas popups = new GameObject("Popups").Add<Canvas>();
        popups.SortingLayer = "Popups";
        // The image covers the whole screen. It has no button at the middle, but it has to swallow
        // the tap there all the same.
        Image dialog = AddPart<Image>(popups.Transform, Vector2.Zero, new Vector2(720, 1280));
        Func<int> above = AddButton(dialog.Transform, new Vector2(0, 300));
        // Game speed 0 must not stop taps from arriving, neither at the dialog nor at the world
        // object below.
        GameSpeed.Request("dialog", 0);
        hand.Click(Middle);
        hand.Click(Middle + new Vector2(0, 300));
        hand.RunSteps();
        Assert.Equal((1, 1, 0), (below(), above(), hits));

        // The dialog now lets taps through and the screen with the lower button is gone, so the
        // world object is the next to be hit.
        dialog.GameObject.Add<ControlGroup>().BlocksClicks = false;
        screen.GameObject.SetActive(false);
        hand.Click(Middle);
        hand.RunSteps();
        Assert.Equal((1, 1, 1), (below(), above(), hits));
    }

    sealed class Listener : Component
    {
        /// <summary>
        /// Does nothing by default, so a listener can be clicked before it is given a handler.
        /// </summary>
        public Action Clicked = () => { };

        protected override void OnPointerClick(PointerEvent pointer) => Clicked();
    }

    [Fact]
    public void Button_is_not_clicked_if_the_pointer_slides_off_it_or_its_group_is_disabled()
    {
        Func<int> clicks = AddButton(screen, Vector2.Zero);
        hand.Press(Middle);
        // The pointer is released 200 away from where it was pressed, outside the button, so the
        // press must not become a click.
        hand.Move(Middle + new Vector2(0, 200));
        hand.Release();
        hand.RunSteps();
        ControlGroup group = screen.GameObject.Add<ControlGroup>();
        // The second way to prevent a click. One count at the end covers both attempts.
        group.Interactable = false;
        hand.Click(Middle);
        hand.RunSteps();
        Assert.Equal(0, clicks());
    }

    [Fact]
    public void Click_goes_to_the_newest_of_several_canvases_in_the_same_place()
    {
        // Three canvases with equal settings, made one after the other, each with a button at the
        // same place. The array keeps their order, so the last counter belongs to the newest.
        Func<int>[] clicks =
        [
            .. Enumerable
                .Range(1, 3)
                .Select(static number => AddButton(new GameObject($"Layer {number}").Add<Canvas>().Transform, default)),
        ];
        hand.Click(Middle);
        hand.RunSteps();
        Assert.Equal([0, 0, 1], clicks.Select(static count => count()));
    }

    [Theory]
    [InlineData(false, false, true)]
    [InlineData(false, true, true)]
    [InlineData(true, false, true)]
    [InlineData(true, true, false)]
    public void Click_on_a_tab_opens_it_and_closes_it_only_if_none_may_be_open(
        bool isOpen,
        bool allowsNone,
        bool isOpenAfterwards
    )
    {
        ToggleGroup group = screen.GameObject.Add<ToggleGroup>();
        group.AllowNone = allowsNone;
        Image box = AddPart<Image>(screen, default, new Vector2(200, 80));
        box.Color = Color.Black;
        Toggle tab = box.GameObject.Add<Toggle>();
        // Lies 300 away from the tap, so it can change only through the group.
        Toggle other = AddPart<Toggle>(screen, new Vector2(0, 300), new Vector2(200, 80));
        tab.Group = other.Group = group;
        (isOpen ? tab : other).IsOn = true;
        hand.Click(Middle);
        hand.RunSteps();
        // The other tab is closed in all four cases. Either it was open and gives way to the
        // tapped one, or it was closed from the start. The tapped tab ends up closed just when it
        // was open and the group allows none.
        Assert.Equal((isOpenAfterwards, false), (tab.IsOn, other.IsOn));
    }
}
