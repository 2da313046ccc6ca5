using System.Reflection;

namespace Vantorix.Game;

/// <summary>
/// A row of a developers' form. It is built into its place and gives back what keeps it true to the game: called every
/// frame while the row can be seen, without raising anything.
/// </summary>
sealed record DevControl(string Name, Func<Transform, Action?> Build)
{
    const float Width = DevForm.Width, Height = DevForm.RowHeight, Middle = Width * 0.2f, Half = Width * 0.58f;

    /// <summary>One to three buttons side by side. Those that lead nowhere yet are dimmed.</summary>
    public static DevControl Press(params (string Name, Action Does)[] buttons) => new(buttons[0].Name, row =>
    {
        float width = (Width - 4 * (buttons.Length - 1)) / buttons.Length;
        for (int i = 0; i < buttons.Length; i++)
        {
            Button button = DevForm.AddButton(row, buttons[i].Name, new Vector2((width - Width) / 2 + i * (width + 4), 0), new Vector2(width, Height), buttons[i].Does);
            Dim(button, buttons[i].Does);
        }
        return null;
    });

    public static DevControl Switch(string name, Func<bool> read, Action<bool> write) => new(name, row =>
    {
        DevForm.AddLabel(row, name);
        Toggle toggle = DevForm.AddSwitch(row, new Vector2(Width / 2 - 32, 0));
        toggle.SetQuietly(read());
        toggle.OnChanged.Add(write);
        Dim(toggle, write);
        return () => toggle.SetQuietly(read());
    });

    /// <summary>A slider with its value beside it.</summary>
    public static DevControl Slide(string name, float min, float max, Func<float> read, Action<float> write, Func<float, string>? show = null) => new(name, row =>
    {
        DevForm.AddLabel(row, name);
        Text value = DevForm.AddText(row, "", new Vector2(Width / 2 - 34, 0), new Vector2(64, Height), TextAnchor.MiddleRight);
        Slider slider = DevForm.AddSlider(row, new Vector2(Middle - 20, 0), Width * 0.38f);
        (slider.Min, slider.Max, slider.WholeNumbers) = (min, max, show == null);
        slider.OnChanged.Add(write);
        Dim(slider, write);
        float shown = float.NaN;
        return () =>
        {
            float now = read();
            if (now == shown)
                return;
            shown = now;
            slider.SetQuietly(now);
            value.Value = show?.Invoke(now) ?? $"{now:0}";
        };
    });

    public static DevControl Choose(string name, IEnumerable<string> options, Func<int> read, Action<int> write) => new(name, row =>
    {
        DevForm.AddLabel(row, name);
        Dropdown choice = DevForm.AddChoice(row, new Vector2(Width / 2 - Half / 2, 0), new Vector2(Half, Height), [.. options]);
        choice.OnChanged.Add(write);
        Dim(choice, write);
        return () => choice.SetQuietly(read());
    });

    /// <summary>Written when the typing ends.</summary>
    public static DevControl Type(string name, Func<string> read, Action<string> write, TypedContent content = TypedContent.Any) => new(name, row =>
    {
        DevForm.AddLabel(row, name);
        InputField field = DevForm.AddField(row, new Vector2(Width / 2 - Half / 2, 0), new Vector2(Half, Height));
        field.ContentType = content;
        field.OnEndEdit.Add(write);
        Dim(field, write);
        return () =>
        {
            if (!field.IsFocused && field.Value != read())
                field.SetQuietly(read());
        };
    });

    static void Dim(Selectable control, Delegate does)
    {
        if (does.Method.GetCustomAttribute<UnbuiltAttribute>() == null)
            return;
        control.Interactable = false;
        control.GameObject.GetOrAdd<CanvasGroup>().Alpha = 0.35f;
    }
}
