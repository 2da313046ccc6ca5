/*
 * Plays scripted typing, keys, clicks and drags into an InputField and checks its value, focus and
 * events. The constructor focuses the field with a click, so a test starts in the middle of
 * editing unless it calls EndEditing first. Calls such as Type, PressKey and Click only queue
 * steps, and the field sees them once RunSteps or RunAndListenForBack plays them. The lists ends
 * and submits record the texts passed to EditingEnded and Submitted. Two tests use TextEditor
 * directly, without a field or frames.
 */
namespace Vantorix.Tests;

public class InputFieldTests : GameTest
{
    readonly ScriptedInput hand = new();
    readonly InputField field;
    readonly List<string> ends = [];
    readonly List<string> submits = [];

    public InputFieldTests()
    {
        Input.Source = hand;
        Transform screen = new GameObject("Screen").Add<Canvas>().Transform;
        GameObject box = new("Field", parent: screen);
        box.Add<UIRect>().SizeDelta = new Vector2(500, 80);
        box.Add<Image>();
        field = box.Add<InputField>();
        field.EditingEnded.Add(ends.Add);
        field.Submitted.Add(submits.Add);
        // The middle of the 720 by 1280 screen. The field spans 110 to 610 across and 600 to 680
        // down, so the clicks at (20, 20) in the tests miss it.
        hand.Click(new Vector2(360, 640));
        hand.RunSteps();
    }

    [Fact]
    public void Caret_and_deletion_keys_work_on_whole_characters()
    {
        // Two Backspaces remove the last letter and then the one before it together with its vowel
        // mark. Home and two steps right put the caret behind "Zo", where Delete removes the e and
        // its combining dots as one character.
        hand.Type("Zoe\u0308 กัปตัน");
        hand.PressKey(Key.Backspace);
        hand.PressKey(Key.Backspace);
        hand.PressKey(Key.Home);
        hand.PressKey(Key.Right);
        hand.PressKey(Key.Right);
        hand.PressKey(Key.Delete);
        hand.RunSteps();
        Assert.Equal("Zo กัป", field.Value);
    }

    [Fact]
    public void Text_can_be_copied_and_pasted_but_a_password_cannot_be_copied()
    {
        hand.Type("ship");
        hand.PressKey(Key.A, Key.Control);
        hand.PressKey(Key.X, Key.Control);
        hand.PressKey(Key.V, Key.Control);
        hand.PressKey(Key.V, Key.Control);
        hand.RunSteps();
        Assert.Equal("shipship", field.Value);

        // The clipboard is set at once and not queued. A new value shows that the copy below
        // leaves it alone, since it still held "ship".
        hand.Clipboard = "before";
        field.ContentType = ContentType.Password;
        hand.PressKey(Key.A, Key.Control);
        hand.PressKey(Key.C, Key.Control);
        hand.RunSteps();
        Assert.Equal("before", hand.Clipboard);
        Assert.Equal("••••••••", field.Label.Value);
    }

    [Fact]
    public void Only_Enter_submits_the_text()
    {
        hand.Type("one");
        hand.Click(new Vector2(20, 20));
        hand.RunSteps();
        Assert.False(field.IsFocused);
        Assert.Empty(submits);

        hand.Click(new Vector2(360, 640));
        hand.Type("two");
        hand.PressKey(Key.Escape);
        // Escape is used up by the field, which drops "two" and returns to "one", so the window
        // hears nothing.
        Assert.False(RunAndListenForBack());
        Assert.Equal("one", field.Value);

        hand.Click(new Vector2(360, 640));
        hand.Type("three");
        hand.PressKey(Key.Enter);
        // Enter has already ended the editing, so this Escape goes to the window.
        hand.PressKey(Key.Escape);
        Assert.True(RunAndListenForBack());
        Assert.Equal(["three"], submits);
        // The click elsewhere, Escape and Enter each end the editing once, and Escape reports the
        // restored text. Typing after a new click replaced "one", so the last entry is not
        // "onethree".
        Assert.Equal(["one", "one", "three"], ends);
    }

    /// <summary>Runs all keys, and returns whether the window behind the field was told to go back.</summary>
    bool RunAndListenForBack()
    {
        bool hasHeard = false;
        // Goes frame by frame instead of calling RunSteps, because the signal has to be looked for
        // after each frame and not only at the end.
        while (!hand.IsIdle)
        {
            World.RunFrame();
            hasHeard |= Input.WasBackReleased;
        }
        return hasHeard;
    }

    [Fact]
    public void Letter_key_that_seems_to_be_held_after_typing_does_not_block_other_keys()
    {
        // Q is never released, so it still seems to be held when Left has to steer.
        hand.HoldKey(Key.Q);
        hand.Type("q");
        hand.PressKey(Key.Enter);
        hand.RunSteps();
        hand.HoldKey(Key.Left);
        hand.RunSteps();
        Assert.Equal(-1, Input.Steering.X);
    }

    /// <summary>
    /// With nothing typed, Escape reaches the window. After "x" the field uses it to restore the
    /// empty text. Either way the field ends up empty and without focus.
    /// </summary>
    [Theory]
    [InlineData("", true)]
    [InlineData("x", false)]
    public void Escape_is_left_to_the_window_unless_something_has_been_typed(string typed, bool isForWindow)
    {
        field.EndEditing();
        hand.RunSteps();
        field.Focus();
        hand.Type(typed);
        hand.PressKey(Key.Escape);
        Assert.Equal((isForWindow, "", false), (RunAndListenForBack(), field.Value, field.IsFocused));
    }

    [Fact]
    public void Field_focused_by_the_game_waits_for_the_first_typed_text_even_after_a_tap_elsewhere()
    {
        field.EndEditing();
        field.Focus();
        // This tap comes before any typing and must not take the focus away. The second tap, after
        // "Zoe", does, so the "x" is lost.
        hand.Click(new Vector2(20, 20));
        hand.Type("Zoe");
        hand.Click(new Vector2(20, 20));
        hand.Type("x");
        hand.RunSteps();
        Assert.Equal(("Zoe", false), (field.Value, field.IsFocused));
    }

    [Fact]
    public void Long_text_is_kept_after_a_click_elsewhere_and_after_Escape()
    {
        // In a free text, typing after a new focus continues the old text instead of replacing it,
        // and Escape restores nothing: "Dear Anna" and "," give "Dear Anna,".
        field.IsFreeText = true;
        hand.Type("Dear Anna");
        hand.RunSteps();
        field.EndEditing();
        field.Focus();
        hand.Type(",");
        hand.PressKey(Key.Escape);
        hand.RunSteps();
        Assert.Equal(("Dear Anna,", false), (field.Value, field.IsFocused));
    }

    [Fact]
    public void Draft_is_kept_until_it_has_been_sent_even_if_its_window_is_closed_or_opened_again()
    {
        field.DraftKey = "a friend";
        field.Value = "Hello";
        // Has to be read before the field is destroyed, as the later fields need the same parent.
        Transform screen = field.Transform.Parent!;
        field.GameObject.DestroyNow();
        InputField Next()
        {
            InputField next = new GameObject("Next", parent: screen).Add<InputField>();
            next.DraftKey = "a friend";
            return next;
        }
        InputField again = Next();
        InputField longer = Next();
        Assert.Equal("Hello", again.Value);
        longer.Value += " Anna";
        // Works through the destroyed field, because drafts belong to the key. A field that still
        // shows exactly the sent text is emptied, one with a longer text keeps it, and a field
        // opened afterwards starts empty.
        field.ClearSentText("Hello");
        Assert.Equal(("", "Hello Anna", ""), (again.Value, longer.Value, Next().Value));
    }

    /// <summary>Simulates a slow frame in which the last letter and Enter arrive together.</summary>
    sealed class SlowFrameInput : IInputSource
    {
        public string Clipboard { get; set; } = "";

        public void Read(InputFrame into) => (into.TypedText, into.Keys[(int)Key.Enter]) = ("a", true);
    }

    [Fact]
    public void Text_typed_for_one_field_does_not_end_up_in_the_next()
    {
        InputField next = new GameObject("Next", parent: field.Transform.Parent).Add<InputField>();
        next.Submitted.Add(submits.Add);
        // Moves the focus while the Enter of this frame is still being handled, which is when the
        // letter or Enter could leak into the next field.
        field.Submitted.Add(_ => next.Focus());
        Input.Source = new SlowFrameInput();
        // Exactly one frame, because the source delivers "a" and Enter again at every read.
        World.RunFrame();
        Input.Source = hand;
        Assert.Equal(("a", "", true), (field.Value, next.Value, next.IsFocused));
        Assert.Equal(["a"], submits);
    }

    [Fact]
    public void Tab_moves_the_focus_from_field_to_field()
    {
        InputField hidden = new GameObject("Hidden", parent: field.Transform.Parent).Add<InputField>();
        InputField last = new GameObject("Last", parent: field.Transform.Parent).Add<InputField>();
        // An inactive field must be skipped, so the first Tab goes straight to the last one.
        hidden.GameObject.SetActive(false);
        hand.Type("name");
        hand.PressKey(Key.Tab);
        hand.Type("sec");
        hand.PressKey(Key.Tab);
        hand.Type("ret");
        hand.RunSteps();
        // The second Tab finds no further field, so the focus stays and "ret" is added to "sec".
        Assert.Equal(("name", "", "secret"), (field.Value, hidden.Value, last.Value));
        hand.PressKey(Key.Tab, Key.Shift);
        hand.Type("other");
        hand.RunSteps();
        // Going back with Shift and Tab selects the old text, so "other" replaces "name".
        Assert.Equal(("other", "secret"), (field.Value, last.Value));
        Assert.Empty(submits);
    }

    /// <summary>
    /// A length of 0 means no limit. In the third case the emoji counts as one character although
    /// it takes five chars, so "ab" fills the field. In the last, a line break inside the text
    /// becomes one space and the one at the end disappears.
    /// </summary>
    [Theory]
    [InlineData(ContentType.Integer, 0, "-12a.3", "-123")]
    [InlineData(ContentType.Decimal, 0, "1.2.5x", "1.25")]
    [InlineData(ContentType.Any, 3, "👩‍🚀ab\ncd", "👩‍🚀ab")]
    [InlineData(ContentType.Any, 0, "one\r\ntwo\n", "one two")]
    public void Field_accepts_only_characters_that_suit_its_type_and_length(
        ContentType kind,
        int length,
        string typed,
        string expected
    )
    {
        field.ContentType = kind;
        field.MaxLength = length;
        hand.Type(typed);
        hand.RunSteps();
        Assert.Equal(expected, field.Value);
    }

    [Fact]
    public void Digits_cannot_be_typed_before_a_minus_sign()
    {
        TextEditor editor = new() { ContentType = ContentType.Integer };
        editor.Set("-3");
        editor.Select(0, 0);
        // The result would be "5-3", which is no integer, so the insertion is refused.
        editor.Insert("5");
        Assert.Equal("-3", editor.Value);
    }

    /// <summary>In Thai, each vowel mark and each tone mark is a character of its own.</summary>
    [Fact]
    public void Full_field_still_accepts_marks_on_its_last_letter_but_none_of_the_next_letter()
    {
        field.MaxLength = 2;
        // Each sign arrives in a step of its own. The two letters with their marks fill the field,
        // the third letter is refused, and its vowel must then be refused too instead of joining
        // the second letter.
        foreach (char sign in "ที่นี่กำ")
        {
            hand.Type(sign.ToString());
            hand.RunSteps();
        }
        Assert.Equal("ที่นี่", field.Value);
    }

    [Fact]
    public void Mark_can_be_typed_again_after_a_letter_of_a_full_field_was_deleted()
    {
        field.MaxLength = 2;
        // The "c" is refused by the full field. Once "b" is deleted, that refusal must no longer
        // block the accent, which joins the "a".
        hand.Type("abc");
        hand.PressKey(Key.Backspace);
        hand.Type("\u0301");
        hand.RunSteps();
        Assert.Equal("a\u0301", field.Value);
    }

    [Fact]
    public void Escape_returns_to_the_text_that_the_game_has_set_last()
    {
        field.EndEditing();
        field.Value = "Anna";
        field.Focus();
        // Set during editing, this replaces "Anna" as the text to which Escape returns.
        field.Value = "Bert";
        hand.Type("x");
        hand.PressKey(Key.Escape);
        hand.RunSteps();
        Assert.Equal("Bert", field.Value);
    }

    [Fact]
    public void Second_selection_with_the_mouse_does_not_continue_the_first()
    {
        hand.Type("one two three");
        string expected = Select(300, 400);
        Select(150, 250);
        Assert.Equal(expected, Select(300, 400));
        // Rules out an empty selection and the whole text of 13 characters, with which the
        // comparison would prove nothing.
        Assert.InRange(expected.Length, 1, 12);

        // Drags along the middle of the field and returns what was copied, which shows the
        // selected part.
        string Select(float from, float to)
        {
            hand.Drag(new Vector2(from, 640), new Vector2(to, 640), 0.2f);
            hand.PressKey(Key.C, Key.Control);
            hand.RunSteps();
            return hand.Clipboard;
        }
    }

    [Fact]
    public void Caret_stands_behind_a_pasted_text_that_was_cut_off()
    {
        TextEditor editor = new() { MaxLength = 5 };
        editor.Insert("spaceship");
        // The caret must follow the five characters that were kept, not the nine that were
        // inserted, or it would stand beyond the end.
        Assert.Equal(("space", 5), (editor.Value, editor.Caret));
    }
}
