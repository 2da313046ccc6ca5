/*
 * Describes form rows as data: each factory method returns a name and a Build function, and
 * nothing is created until a form calls Build. Build places the controls in the row and connects
 * them to the read and write callbacks of the caller. The game keeps the real value: input goes
 * out through write, and the returned callback brings the current value back through read. Since
 * that callback sets controls quietly, a refresh does not trigger another write.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// A row of a developer form. Build adds its controls and returns a callback, which is called every frame while the row
/// is visible and shows the game's current value without raising change events.
/// </summary>
sealed record DevControl(string Name, Func<DevForm, Transform, Action?> Build)
{
    /// <summary>Part of a row's width that is used for the input control.</summary>
    const float Share = 0.58f;

    /// <summary>One to three buttons side by side.</summary>
    public static DevControl Buttons(params (string Name, Action Does)[] buttons) =>
        new(
            buttons[0].Name,
            (form, row) =>
            {
                // Needs at least one button, as the first one names the row. The gaps are 4 wide:
                // in a form 400 wide, two buttons get (400 - 4) / 2 = 198 each, with centres at
                // -101 and 101.
                float width = (form.Width - 4 * (buttons.Length - 1)) / buttons.Length;
                for (int i = 0; i < buttons.Length; i++)
                    form.AddButton(
                        row,
                        buttons[i].Name,
                        new Vector2((width - form.Width) / 2 + i * (width + 4), 0),
                        new Vector2(width, form.RowHeight),
                        buttons[i].Does
                    );
                // Buttons show no value, so there is nothing to refresh.
                return null;
            }
        );

    public static DevControl Switch(string name, Func<bool> read, Action<bool> write) =>
        new(
            name,
            (form, row) =>
            {
                form.AddLabel(row, name);
                Toggle toggle = form.AddSwitch(row, new Vector2(form.Width / 2 - 32, 0));
                // The switch takes the game's value before write is attached, so building the row
                // changes nothing in the game.
                toggle.SetQuietly(read());
                toggle.OnChanged.Add(write);
                return () => toggle.SetQuietly(read());
            }
        );

    /// <summary>
    /// A slider with its value beside it. It is limited to integers unless <paramref name="show"/> is given.
    /// </summary>
    public static DevControl Slider(
        string name,
        float min,
        float max,
        Func<float> read,
        Action<float> write,
        Func<float, string>? show = null
    ) =>
        new(
            name,
            (form, row) =>
            {
                form.AddLabel(row, name);
                Text value = form.AddText(
                    row,
                    "",
                    new Vector2(form.Width / 2 - 34, 0),
                    new Vector2(64, form.RowHeight),
                    TextAnchor.MiddleRight
                );
                Slider slider = form.AddSlider(row, new Vector2(form.Width * 0.2f - 20, 0), form.Width * 0.38f);
                slider.Min = min;
                slider.Max = max;
                // Giving a show function therefore does two things: it formats the text and allows
                // fractions.
                slider.WholeNumbers = show == null;
                // Attached after the range is set, so that an adjustment of the slider to its new
                // limits is not written to the game.
                slider.OnChanged.Add(write);
                // NaN equals no number, not even itself, so the first refresh always fills in the
                // slider and the text.
                float shown = float.NaN;
                return () =>
                {
                    float now = read();
                    // Skips the work, including building a new string, in frames where the value
                    // has not changed.
                    if (now == shown)
                        return;
                    shown = now;
                    slider.SetQuietly(now);
                    // Without show, the text is rounded to an integer: 2.6 appears as 3.
                    value.Value = show?.Invoke(now) ?? $"{now:0}";
                };
            }
        );

    public static DevControl Dropdown(string name, IEnumerable<string> options, Func<int> read, Action<int> write) =>
        new(
            name,
            (form, row) =>
            {
                form.AddLabel(row, name);
                Dropdown choice = form.AddChoice(
                    row,
                    form.RightPart(Share),
                    new Vector2(form.Width * Share, form.RowHeight),
                    [.. options]
                );
                choice.OnChanged.Add(write);
                // The values of read and write are positions in options, starting at 0.
                return () => choice.SetQuietly(read());
            }
        );

    /// <summary>A text field. Its value is written when editing ends.</summary>
    public static DevControl TextField(
        string name,
        Func<string> read,
        Action<string> write,
        TypedContent content = TypedContent.Any
    ) =>
        new(
            name,
            (form, row) =>
            {
                form.AddLabel(row, name);
                InputField field = form.AddField(
                    row,
                    form.RightPart(Share),
                    new Vector2(form.Width * Share, form.RowHeight)
                );
                field.ContentType = content;
                field.OnEndEdit.Add(write);
                return () =>
                {
                    // A field being edited is left alone. Otherwise the refresh in each frame
                    // would replace the text while it is typed.
                    if (!field.IsFocused && field.Value != read())
                        field.SetQuietly(read());
                };
            }
        );

    /// <summary>An integer that can be typed or changed with two buttons. It is clamped to the range.</summary>
    public static DevControl Count(
        string name,
        int least,
        int most,
        Func<int> read,
        Action<int> write,
        string none = "0"
    ) =>
        new(
            name,
            (form, row) =>
            {
                form.AddLabel(row, name);
                float step = form.RowHeight * 1.4f;
                float width = form.Width * Share;
                Vector2 middle = form.RightPart(Share);
                Vector2 size = new(step, form.RowHeight);
                // Both buttons read the value at the time of the click, so they count from the
                // game's current value and not from the text in the field. With a width of 232 and
                // a step of 42, their centres lie 95 from the middle, and the field of 140 leaves
                // a gap of 4 on each side.
                form.AddButton(row, "−", middle - new Vector2((width - step) / 2, 0), size, () => Write(read() - 1));
                form.AddButton(row, "+", middle + new Vector2((width - step) / 2, 0), size, () => Write(read() + 1));
                InputField field = form.AddField(row, middle, new Vector2(width - 2 * step - 8, form.RowHeight));
                field.ContentType = TypedContent.Integer;
                field.Label.Anchor = TextAnchor.MiddleCenter;
                field.Hint = none;
                // Text that is not an integer, including an empty field, counts as the least
                // value. With a range of 0 to 10, "25" becomes 10 and "abc" becomes 0.
                field.OnEndEdit.Add(text =>
                    Write(int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number : least)
                );
                return () =>
                {
                    // Zero is shown as an empty field, so that the hint with the text of none
                    // appears instead.
                    string now = read() == 0 ? "" : $"{read()}";
                    if (!field.IsFocused && field.Value != now)
                        field.SetQuietly(now);
                };

                // Buttons and typed text both pass through here, so write only receives numbers
                // within the range. Math.Clamp throws if least is greater than most.
                void Write(int number) => write(Math.Clamp(number, least, most));
            }
        );
}
