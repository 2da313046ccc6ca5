using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Shows the game's current value in a row. It is called every frame while the row is visible, and raises no change
/// events.
/// </summary>
delegate void RowRefresher();

/// <summary>Adds the controls to a row. Returns null if the row shows no value.</summary>
delegate RowRefresher? RowBuilder(DevForm form, Transform row);

/// <summary>A row of a form for developers, for example a switch with its name.</summary>
sealed record DevRow(string Name, RowBuilder Build)
{
    /// <summary>Part of a row's width that is used for the input control.</summary>
    const float InputShare = 0.58f;

    const float ButtonGap = 4;
    const float SliderShare = 0.38f;

    /// <summary>Width of the text to the right of a slider.</summary>
    const float SliderValueWidth = 64;

    /// <summary>One to three buttons side by side.</summary>
    public static DevRow CreateButtons(params (string Name, Action OnClick)[] buttons) =>
        new(
            buttons[0].Name,
            (form, row) =>
            {
                float width = (form.Width - ButtonGap * (buttons.Length - 1)) / buttons.Length;
                float firstX = (width - form.Width) / 2;
                for (int i = 0; i < buttons.Length; i++)
                    form.AddButton(
                        row,
                        buttons[i].Name,
                        new Vector2(firstX + i * (width + ButtonGap), 0),
                        new Vector2(width, form.RowHeight),
                        buttons[i].OnClick
                    );
                return null;
            }
        );

    public static DevRow CreateSwitch(string name, Func<bool> read, Action<bool> write) =>
        new(
            name,
            (form, row) =>
            {
                form.AddLabel(row, name);
                Toggle toggle = form.AddSwitch(row, new Vector2(form.Width / 2 - 32, 0));
                toggle.SetWithoutEvent(read());
                toggle.Changed.Add(write);
                return () => toggle.SetWithoutEvent(read());
            }
        );

    /// <summary>
    /// A slider with its value beside it. It is limited to integers unless <paramref name="format"/> is given.
    /// </summary>
    public static DevRow CreateSlider(
        string name,
        float min,
        float max,
        Func<float> read,
        Action<float> write,
        Func<float, string>? format = null
    ) =>
        new(
            name,
            (form, row) =>
            {
                form.AddLabel(row, name);
                Text valueText = form.AddText(
                    row,
                    "",
                    new Vector2((form.Width - SliderValueWidth) / 2 - 2, 0),
                    new Vector2(SliderValueWidth, form.RowHeight),
                    Alignment.MiddleRight
                );
                Slider slider = form.AddSlider(row, new Vector2(form.Width * 0.2f - 20, 0), form.Width * SliderShare);
                slider.Min = min;
                slider.Max = max;
                slider.WholeNumbers = format == null;
                slider.Changed.Add(write);
                float shownValue = float.NaN;
                return () =>
                {
                    float value = read();
                    if (value == shownValue)
                        return;
                    shownValue = value;
                    slider.SetWithoutEvent(value);
                    valueText.Value = format?.Invoke(value) ?? $"{value:0}";
                };
            }
        );

    public static DevRow CreateDropdown(string name, IEnumerable<string> options, Func<int> read, Action<int> write) =>
        new(
            name,
            (form, row) =>
            {
                form.AddLabel(row, name);
                Dropdown dropdown = form.AddDropdown(
                    row,
                    form.GetCenterAtRightEnd(InputShare),
                    new Vector2(form.Width * InputShare, form.RowHeight),
                    [.. options]
                );
                dropdown.Changed.Add(write);
                return () => dropdown.SetWithoutEvent(read());
            }
        );

    /// <summary>A text field. Its value is written when editing ends.</summary>
    public static DevRow CreateTextField(
        string name,
        Func<string> read,
        Action<string> write,
        ContentType content = ContentType.Any
    ) =>
        new(
            name,
            (form, row) =>
            {
                form.AddLabel(row, name);
                InputField field = form.AddInputField(
                    row,
                    form.GetCenterAtRightEnd(InputShare),
                    new Vector2(form.Width * InputShare, form.RowHeight)
                );
                field.ContentType = content;
                field.EditingEnded.Add(write);
                return () =>
                {
                    if (!field.IsFocused && field.Value != read())
                        field.SetWithoutEvent(read());
                };
            }
        );

    /// <summary>An integer that can be typed or changed with two buttons. It is clamped to the range.</summary>
    /// <param name="zeroHint">What the field shows for 0.</param>
    public static DevRow CreateIntegerField(
        string name,
        int min,
        int max,
        Func<int> read,
        Action<int> write,
        string zeroHint = "0"
    ) =>
        new(
            name,
            (form, row) =>
            {
                form.AddLabel(row, name);
                float width = form.Width * InputShare;
                Vector2 middle = form.GetCenterAtRightEnd(InputShare);
                float buttonWidth = form.RowHeight * 1.4f;
                Vector2 buttonSize = new(buttonWidth, form.RowHeight);
                Vector2 toButton = new((width - buttonWidth) / 2, 0);
                form.AddButton(row, "−", middle - toButton, buttonSize, () => Write(read() - 1));
                form.AddButton(row, "+", middle + toButton, buttonSize, () => Write(read() + 1));
                InputField field = form.AddInputField(
                    row,
                    middle,
                    new Vector2(width - 2 * buttonWidth - 8, form.RowHeight)
                );
                field.ContentType = ContentType.Integer;
                field.Label.Alignment = Alignment.MiddleCenter;
                field.Hint = zeroHint;
                field.EditingEnded.Add(text =>
                    Write(int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number : min)
                );
                return () =>
                {
                    string value = read() == 0 ? "" : $"{read()}";
                    if (!field.IsFocused && field.Value != value)
                        field.SetWithoutEvent(value);
                };

                void Write(int number) => write(Math.Clamp(number, min, max));
            }
        );
}
