/*
 * Tests the user interface from the player's side: taps, drags and wheel turns are scripted in a
 * ScriptedInput, RunSteps plays them frame by frame, and the tests then read click counters,
 * scroll positions or rectangles. The constructor installs that input and creates the canvas that
 * most tests build on. Part, AddButton and List create the controls, placed relative to the centre
 * of their parent. Other tests check layouts, the order in which controls receive a click, and the
 * memory used by an idle screen.
 */
namespace Vantorix.Tests;

public class ScreenTests : GameTest
{
    readonly ScriptedInput hand = new();
    readonly Transform screen;

    public ScreenTests()
    {
        Input.Source = hand;
        screen = new GameObject("Screen").Add<Canvas>().Transform;
    }

    static T Part<T>(Transform parent, Vector2 at, Vector2 size)
        where T : Component, new()
    {
        // The rectangle is added first, and GetOrAdd then returns that same one if T is UIRect
        // itself.
        GameObject part = new(typeof(T).Name, parent: parent);
        UIRect rect = part.Add<UIRect>();
        rect.SizeDelta = size;
        rect.AnchoredPosition = at;
        return part.GetOrAdd<T>();
    }

    /// <summary>Creates a button and returns a function that counts its clicks.</summary>
    static Func<int> AddButton(Transform parent, Vector2 at)
    {
        // Each call captures its own variable, so the counters of several buttons stay separate.
        int clicks = 0;
        Image box = Part<Image>(parent, at, new Vector2(200, 80));
        box.Color = Color.Black;
        box.GameObject.Add<Button>().Clicked.Add(() => clicks++);
        return () => clicks;
    }

    /// <summary>
    /// The centre of the 720 by 1280 view, and therefore the place of a part at position zero on
    /// the canvas.
    /// </summary>
    static readonly Vector2 Middle = new(360, 640);

    /// <summary>
    /// What the first tap does to the button, by the name of what then appears under the finger.
    /// The last entry changes the last text found, which is the label and not the button's own
    /// empty text.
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
        // Four replacements with two delays each, and the long delay for the scene, make nine
        // cases.
        get
        {
            TheoryData<string, int> all = [];
            foreach (string other in Replacements.Keys)
            {
                all.Add(other, 0);
                all.Add(other, 12);
            }
            all.Add("another scene", 30);
            return all;
        }
    }

    [Theory]
    [MemberData(nameof(ReplacementCases))]
    public void Second_half_of_a_double_tap_does_not_click_what_the_first_half_has_brought_up(string other, int frames)
    {
        // Counts clicks that reach a replacement. The first click on the first button is left out,
        // so the count must stay 0 until the last tap.
        int meant = 0;
        Button Make(Transform parent) =>
            Part<Image>(parent, Vector2.Zero, new Vector2(200, 80)).GameObject.Add<Button>();
        Scenes.Register("Next", () => Make(new GameObject("Next").Add<Canvas>().Transform).Clicked.Add(() => meant++));
        // Lies at the same place as the first button but was created earlier, so it is covered
        // until the first one is deactivated.
        Make(screen).Clicked.Add(() => meant++);
        Button first = Make(screen);
        // Many buttons have an empty text of their own, and their label next to an icon.
        first.GameObject.Add<Text>();
        Part<Text>(first.Transform, Vector2.Zero, new Vector2(200, 80)).Value = "Ask";
        bool isFirst = true;
        first.Clicked.Add(() =>
        {
            // When the button stays and only its subject or label changes, its second click counts
            // as a click on something else.
            if (!isFirst)
                meant++;
            else
                Replacements[other](first);
            isFirst = false;
        });
        hand.Click(Middle);
        hand.RunSteps(frames);
        // A drag that ends where it began is a press held still, here for 0.1 seconds in the slow
        // cases.
        hand.Drag(Middle, Middle, frames > 0 ? 0.1f : 0);
        hand.RunSteps();
        Assert.Equal(0, meant);
        // Any further tap counts.
        hand.Click(Middle);
        hand.RunSteps();
        Assert.Equal(1, meant);
    }

    /// <summary>
    /// The second button lies 300 units away from the first tap, so this is not about a double tap
    /// in one place. What counts is how long the scene has been visible: 6 frames are too few and
    /// 20 are enough.
    /// </summary>
    [Theory, InlineData(6, 0), InlineData(20, 1)]
    public void Button_of_a_new_scene_can_be_clicked_once_it_has_been_visible_for_a_moment(int frames, int heard)
    {
        // Gives 0 until the scene has been built and its real counter takes over.
        Func<int> next = static () => 0;
        Scenes.Register(
            "Next",
            () => next = AddButton(new GameObject("Next").Add<Canvas>().Transform, new Vector2(0, 300))
        );
        Part<Image>(screen, Vector2.Zero, new Vector2(200, 80))
            .GameObject.Add<Button>()
            .Clicked.Add(static () => Scenes.Load("Next"));
        hand.Click(Middle);
        hand.RunSteps(frames);
        hand.Click(Middle + new Vector2(0, 300));
        hand.RunSteps();
        Assert.Equal(heard, next());
    }

    /// <summary>
    /// What the first button does after being paid, and how many of the six rapid taps then pay. If
    /// the price stays the same all six do; if it changes or uncovers another button, only the
    /// first does.
    /// </summary>
    static readonly Dictionary<string, (Action<Button> ByFirst, int Heard)> Prices = new()
    {
        ["the same price again"] = (static _ => { }, 6),
        ["a price in crystals"] = (static first => first.GuardedAction = "crystals", 1),
        ["the price of what lay below"] = (static first => first.GameObject.SetActive(false), 1),
    };

    public static TheoryData<string> Costs => [.. Prices.Keys];

    [Theory]
    [MemberData(nameof(Costs))]
    public void Rapid_taps_pay_only_at_the_first_button_and_in_the_first_currency_until_the_player_pauses(string comes)
    {
        int paid = 0;
        Button Sell()
        {
            Button button = Part<Image>(screen, Vector2.Zero, new Vector2(200, 80)).GameObject.Add<Button>();
            button.GuardedAction = "gold";
            button.Clicked.Add(() => paid++);
            return button;
        }
        // This button lies below the next one and can be reached only after the first has been
        // deactivated.
        Sell();
        Button first = Sell();
        first.Clicked.Add(() => Prices[comes].ByFirst(first));
        // The last taps come about 100 steps after the payment and are still ignored, while a
        // pause of 24 and 60 steps is enough below. The wait therefore has to start again with
        // each tap.
        for (int tap = 0; tap < 6; tap++)
        {
            hand.Click(Middle);
            hand.RunSteps(24);
        }
        Assert.Equal(Prices[comes].Heard, paid);
        hand.RunSteps(60);
        hand.Click(Middle);
        hand.RunSteps();
        Assert.Equal(Prices[comes].Heard + 1, paid);
    }

    /// <summary>
    /// The window refuses the first tap, and this must not count as the start of rapid tapping, or
    /// the second tap 24 steps later would be lost too.
    /// </summary>
    [Fact]
    public void Tap_on_a_price_is_ignored_while_its_window_is_opening_but_the_next_tap_pays()
    {
        int paid = 0;
        GameObject window = Part<Image>(screen, Vector2.Zero, new Vector2(400, 400)).GameObject;
        ControlGroup opening = window.Add<ControlGroup>();
        opening.IsReadyForClicks = false;
        Button price = Part<Image>(window.Transform, Vector2.Zero, new Vector2(200, 80)).GameObject.Add<Button>();
        price.GuardedAction = "gold";
        price.Clicked.Add(() => paid++);
        List<int> after = [];
        for (int tap = 0; tap < 2; tap++)
        {
            hand.Click(Middle);
            hand.RunSteps(24);
            after.Add(paid);
            opening.IsReadyForClicks = true;
        }
        Assert.Equal([0, 1], after);
    }

    [Fact]
    public void A_tap_reaches_only_the_topmost_control_under_it()
    {
        Func<int> below = AddButton(screen, Vector2.Zero);
        int hits = 0;
        // Lies in the game world at the origin, behind the middle of the screen, and is found
        // through its collider instead of a UI rectangle.
        GameObject target = new("Target");
        target.Add<CircleCollider>().Radius = 1;
        target.Add<Listener>().Clicked = () => hits++;
        hand.Click(Middle);
        hand.RunSteps();
        Assert.Equal((1, 0), (below(), hits));

        Canvas popups = new GameObject("Popups").Add<Canvas>();
        popups.SortingLayer = "Popups";
        // Covers the whole view and has no button, so it swallows the tap in the middle without
        // counting it.
        Image dialog = Part<Image>(popups.Transform, Vector2.Zero, new Vector2(720, 1280));
        Func<int> above = AddButton(dialog.Transform, new Vector2(0, 300));
        // The dialog's button has to work although game time stands still.
        GameSpeed.Request("dialog", 0);
        hand.Click(Middle);
        hand.Click(Middle + new Vector2(0, 300));
        hand.RunSteps();
        Assert.Equal((1, 1, 0), (below(), above(), hits));

        // The dialog stays visible but lets taps through. With the screen switched off as well,
        // nothing is left above the target in the world.
        dialog.GameObject.Add<ControlGroup>().BlocksClicks = false;
        screen.GameObject.SetActive(false);
        hand.Click(Middle);
        hand.RunSteps();
        Assert.Equal((1, 1, 1), (below(), above(), hits));
    }

    sealed class Listener : Component
    {
        /// <summary>
        /// Starts as an empty action, so a click before a handler is assigned does nothing.
        /// </summary>
        public Action Clicked = () => { };

        protected override void OnPointerClick(PointerEvent pointer) => Clicked();
    }

    [Fact]
    public void Button_is_not_clicked_if_the_pointer_slides_off_it_or_its_group_is_disabled()
    {
        Func<int> clicks = AddButton(screen, Vector2.Zero);
        hand.Press(Middle);
        // The button reaches only 40 units up from its middle, so the pointer is released well
        // outside it.
        hand.Move(Middle + new Vector2(0, 200));
        hand.Release();
        hand.RunSteps();
        ControlGroup group = screen.GameObject.Add<ControlGroup>();
        group.Interactable = false;
        hand.Click(Middle);
        hand.RunSteps();
        Assert.Equal(0, clicks());
    }

    [Fact]
    public void Nested_lists_each_scroll_in_their_own_direction()
    {
        ScrollRect outer = List(screen, new Vector2(600, 600), new Vector2(600, 2000), isColumn: true);
        ScrollRect inner = List(
            outer.Content!.Transform,
            new Vector2(600, 200),
            new Vector2(3000, 200),
            isColumn: false
        );
        // The content reaches from -1000 to 1000, so an inner list 200 high at 900 touches its top
        // edge and is visible at the start.
        inner.Get<UIRect>()!.AnchoredPosition = new Vector2(0, 900);
        // The inner content begins at -1500 and its first 600 units are visible, which puts this
        // button in the middle of the window. The drags start on it and must not click it.
        Func<int> clicks = AddButton(inner.Content!.Transform, new Vector2(-1200, 0));
        World.RunFrame();
        Vector2 start = Canvas.ToView(inner.Transform, inner.Transform.Position);

        // Mostly sideways, so only the inner list may move; the 20 units down must not reach the
        // outer one.
        hand.Drag(start, start - new Vector2(250, 20), 0.2f);
        hand.RunSteps();
        float across = inner.ScrollPosition.X;
        Assert.True(across > 0.05f);
        Assert.Equal(1, outer.ScrollPosition.Y, 3);

        // Mostly upwards and started on the inner list, which cannot scroll that way, so the outer
        // list has to take the drag.
        hand.Drag(start, start + new Vector2(10, 250), 0.2f);
        hand.RunSteps(90);
        Assert.True(outer.ScrollPosition.Y < 0.9f);
        Assert.Equal(0, clicks());

        // Pulls the outer list far beyond its top and leaves it 240 steps to come to rest at 1
        // again.
        hand.Drag(start, start - new Vector2(0, 900), 0.1f);
        hand.RunSteps(240);
        Assert.Equal(1, outer.ScrollPosition.Y, 3);

        across = inner.ScrollPosition.X;
        hand.Move(start);
        // The wheel is turned over the inner list but moves the outer one, because the turn is
        // vertical.
        hand.TurnWheel(new Vector2(0, -2));
        hand.RunSteps(60);
        Assert.True(outer.ScrollPosition.Y < 0.9f);
        Assert.Equal(across, inner.ScrollPosition.X, 3);
    }

    /// <param name="heldUpdates">For how long the player holds the list still before letting go.</param>
    [Theory]
    [InlineData(0, true)]
    [InlineData(20, false)]
    public void List_flies_on_after_a_drag_unless_it_was_held_still(int heldUpdates, bool fliesOn)
    {
        ScrollRect list = List(screen, new Vector2(600, 600), new Vector2(600, 9000), isColumn: true);
        hand.Press(Middle);
        // Moves 20 units per update, up to 200. The second loop repeats the last place, which
        // brings the speed to zero before the release.
        for (int update = 1; update <= 10; update++)
            hand.Move(Middle + new Vector2(0, 20 * update));
        for (int update = 0; update < heldUpdates; update++)
            hand.Move(Middle + new Vector2(0, 200));
        hand.Release();
        hand.RunSteps();
        float released = list.ScrollPosition.Y;
        hand.RunSteps(extraUpdates: 30);
        // Moving towards the end of the list lowers the position, so the difference is positive
        // while the list flies on.
        Assert.Equal(fliesOn, released - list.ScrollPosition.Y > 0.001f);
    }

    [Fact]
    public void List_that_is_too_short_to_scroll_rests_at_its_top()
    {
        ScrollRect list = List(screen, new Vector2(600, 600), new Vector2(600, 100), isColumn: true);
        // Content of 100 units in a window of 600 has no room to scroll, so its upper edge has to
        // meet that of the window.
        Assert.Equal(list.Get<UIRect>()!.WorldBounds.Max.Y, list.Content!.WorldBounds.Max.Y, 4);
    }

    [Theory]
    [InlineData(2)]
    [InlineData(3)]
    public void List_glides_equally_far_at_a_low_frame_rate(int updatesAPicture)
    {
        ScrollRect list = List(screen, new Vector2(600, 600), new Vector2(600, 9000), isColumn: true);
        float Glide(int updates)
        {
            list.ScrollPosition = Vector2.UnitY;
            hand.Press(Middle);
            for (int moved = 0; moved <= 24; moved++)
                hand.Move(Middle + new Vector2(0, moved / updates * updates * 20));
            hand.Release();
            hand.RunSteps(240);
            return 1 - list.ScrollPosition.Y;
        }
        // The distances may differ by a tenth at most, whichever way the same drag was divided.
        Assert.Equal(1, Glide(updatesAPicture) / Glide(1), 0.1f);
    }

    static ScrollRect List(Transform parent, Vector2 size, Vector2 contentSize, bool isColumn)
    {
        Image window = Part<Image>(parent, Vector2.Zero, size);
        ScrollRect scroll = window.GameObject.Add<ScrollRect>();
        scroll.Content = Part<UIRect>(window.Transform, Vector2.Zero, contentSize);
        scroll.Horizontal = !isColumn;
        scroll.Vertical = isColumn;
        // X is 0 at the left end and Y is 1 at the top, so a list starts at its beginning.
        scroll.ScrollPosition = new Vector2(0, 1);
        return scroll;
    }

    /// <summary>
    /// After the change the panel is 600 by 300 and its centre is 100 to the right. The strip keeps
    /// its margins: 600 - 10 - 30 = 560 and 300 - 20 - 40 = 240. The corner sits at 100 + 300 = 400
    /// and 150, which is 4 and 1.5 in the world at 100 units each. The strip's lower left is at
    /// -190 and -110, or -1.9 and -1.1.
    /// </summary>
    [Fact]
    public void UI_rectangles_follow_their_anchors_and_transforms()
    {
        UIRect panel = Part<UIRect>(screen, Vector2.Zero, new Vector2(400, 200));
        UIRect corner = Part<UIRect>(panel.Transform, Vector2.Zero, new Vector2(50, 50));
        corner.Anchor = corner.Pivot = Vector2.One;
        UIRect strip = Part<UIRect>(panel.Transform, Vector2.Zero, Vector2.Zero);
        strip.Stretch(left: 10, right: 30, top: 20, bottom: 40);
        panel.SizeDelta = new Vector2(600, 300);
        panel.Transform.LocalPosition += new Vector2(100, 0);

        Assert.Equal(new Vector2(100, 0), panel.AnchoredPosition);
        Assert.Equal(new Vector2(560, 240), strip.Size);
        Assert.Equal(new Vector2(4, 1.5f), corner.Transform.Position);
        Assert.True(Vector2.Distance(new Vector2(-1.9f, -1.1f), strip.WorldBounds.Min) < 1e-4f);

        // Without keepWorld, the position relative to the anchor is kept and the place on the
        // screen changes.
        corner.Transform.SetParent(screen, keepWorld: false);
        Assert.Equal(Vector2.Zero, corner.AnchoredPosition);
        World.RunFrame();
        Assert.Equal(new Vector2(720, 1280), screen.GameObject.Get<UIRect>()!.Size);
    }

    [Fact]
    public void List_grows_with_the_texts_in_its_rows()
    {
        VerticalLayout list = Part<VerticalLayout>(screen, Vector2.Zero, new Vector2(300, 10));
        list.Spacing = 10;
        list.FillAcross = true;
        list.GameObject.Add<ContentFitter>();
        Text[] rows = [.. "ab".Select(_ => Part<Text>(list.Transform, Vector2.Zero, new Vector2(10, 10)))];
        foreach (Text row in rows)
        {
            row.GameObject.Add<ContentFitter>();
            row.Value = "short";
        }
        World.RunFrame();
        // The height of a single line, measured after a layout pass, is the unit for the checks
        // below.
        float line = rows[0].Rect.Height;
        rows[0].Value = string.Join(' ', Enumerable.Repeat("words", 30));
        // Sizes follow a changed text only after a frame, first in the row and then in the list
        // around it.
        World.RunFrame();

        Assert.True(rows[0].LineCount > 3);
        Assert.Equal(rows[0].LineCount * line, rows[0].Rect.Height, 1f);
        Assert.Equal(rows[0].Rect.Height + 10 + line, list.Rect.Height, 1f);
        // The spacing of 10 is 0.1 in world units, and the second row has to move down by the
        // growth of the first.
        Assert.Equal(rows[0].Rect.WorldBounds.Min.Y - 0.1f, rows[1].Rect.WorldBounds.Max.Y, 0.001f);
    }

    [Fact]
    public void Element_scaled_in_a_grid_stays_centred_in_its_cell()
    {
        GridLayout grid = Part<GridLayout>(screen, Vector2.Zero, new Vector2(210, 100));
        grid.Spacing = new Vector2(10);
        Transform[] cells = [.. "ab".Select(_ => Part<UIRect>(grid.Transform, Vector2.Zero, Vector2.Zero).Transform)];
        World.RunFrame();
        Vector2[] places = [.. cells.Select(static cell => cell.Position)];
        cells[0].LocalScale = new Vector2(1.1f);
        cells[1].LocalScale = new Vector2(0.5f);
        // A different vertical spacing makes the grid arrange its cells again. It does not move a
        // single row, so any shift would come from the scales.
        grid.Spacing += Vector2.UnitY;
        World.RunFrame();
        Assert.Equal(places, cells.Select(static cell => cell.Position));
    }

    /// <summary>
    /// Gives each sprite the same region, so images can be drawn without loading anything.
    /// </summary>
    sealed class FakeGraphics : ISpriteLoader
    {
        public TextureRegion Load(Sprite sprite, float scale) => new(1, default);

        public void Preload(Sprite sprite) { }
    }

    [Fact]
    public void Screen_without_changes_allocates_almost_no_memory()
    {
        Graphics.SpriteLoader = new FakeGraphics();
        for (int i = 0; i < 20; i++)
        {
            AddButton(screen, new Vector2(0, i * 10));
            Text text = Part<Text>(screen, Vector2.Zero, new Vector2(200, 50));
            text.Value = $"<b>Text</b> {i}";
            text.AutoSize = true;
            text.Outline = Color.Black;
        }
        Part<VerticalLayout>(screen, Vector2.Zero, new Vector2(100, 100)).GameObject.Add<ContentFitter>();
        // Lets layouts settle and buffers grow first, so that the measurement covers only frames
        // without changes.
        RunFrames(60);
        // The runtime itself allocates memory now and then, so the lowest of three measurements counts.
        long each = Enumerable
            .Range(0, 3)
            .Min(static _ =>
            {
                long before = GC.GetAllocatedBytesForCurrentThread();
                RunFrames(200);
                return (GC.GetAllocatedBytesForCurrentThread() - before) / 200;
            });
        Graphics.SpriteLoader = null;
        // The limit is an average per frame: 30 bytes allow 6000 in the 200 frames of a
        // measurement.
        Assert.InRange(each, 0, 30);
        // Makes sure that the screen was really drawn, since an empty one would pass the memory
        // check without effort.
        Assert.True(Graphics.DrawList.Count >= 20);
    }

    [Fact]
    public void Click_goes_to_the_newest_of_several_canvases_in_the_same_place()
    {
        // Collecting into an array creates the canvases once and in order. A lazy query would
        // build new ones each time it was read.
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

    /// <summary>
    /// A closed tab opens and closes the other one, whatever AllowNone says. An open tab stays open
    /// when tapped, unless AllowNone permits that both are closed.
    /// </summary>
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
        Image box = Part<Image>(screen, default, new Vector2(200, 80));
        box.Color = Color.Black;
        Toggle tab = box.GameObject.Add<Toggle>();
        Toggle other = Part<Toggle>(screen, new Vector2(0, 300), new Vector2(200, 80));
        tab.Group = other.Group = group;
        (isOpen ? tab : other).IsOn = true;
        hand.Click(Middle);
        hand.RunSteps();
        Assert.Equal((isOpenAfterwards, false), (tab.IsOn, other.IsOn));
    }
}
