namespace Vantorix.Engine;

/// <summary>A button. It ignores clicks that the player probably meant for something else in the same place.</summary>
public sealed class Button : Control
{
    /// <summary>When the button was last enabled.</summary>
    internal double ShownAt { get; private set; }

    public Signal Clicked { get; } = new();

    /// <summary>Raised when any button is clicked, for the sound that they all share.</summary>
    public static Signal<Button> AnyClicked { get; } = new();

    /// <summary>
    /// What a click refers to, such as the clan in a row. It is needed in lists whose rows are reused for other
    /// entries.
    /// </summary>
    public string Subject { get; set; } = "";

    /// <summary>Returns the currencies that a button shows. Set by the game.</summary>
    public static Func<Button, string> GetCurrencies { get; set; } = static _ => "";

    /// <summary>
    /// Any text that stands for what the button does, if nobody should do that by accident; "" if it does not matter.
    /// By default, it is the currencies that the button shows. Rapid clicks may repeat the action, but never begin
    /// another one: a button with another text ignores them until the player pauses and it has been visible for a
    /// moment.
    /// </summary>
    public string GuardedAction
    {
        get => field ?? GetCurrencies(this);
        set;
    }

    public void Click()
    {
        if (!IsActiveAndEnabled || !IsUsable)
            return;
        AnyClicked.Raise(this);
        Clicked.Raise();
    }

    /// <summary>
    /// Whether the button can be clicked, nothing covers it, and it has been visible for this many seconds.
    /// </summary>
    public bool CanBeClicked(double seconds)
    {
        if (!IsActiveAndEnabled || !IsUsable || !IsReadyForClicks || Time.UnscaledNow - ShownAt < seconds)
            return false;
        UIGraphic? topmost = Canvas.FindGraphicAt(Canvas.ToView(Transform, Rect.WorldBounds.Center));
        return topmost != null && topmost.Transform.IsPartOf(Transform);
    }

    protected internal override void OnEnable()
    {
        ShownAt = Time.UnscaledNow;
        ClickHistory.ForgetGuardedAction(this);
    }

    /// <summary>Clicks the button, unless the player was probably aiming at something else in the same place.</summary>
    protected internal override void OnPointerClick(PointerEvent pointer)
    {
        bool isAccidental = ClickHistory.IsAccidental(this, pointer);
        ClickHistory.Add(this, pointer, isAccidental);
        if (isAccidental)
            return;
        // A click that comes too early is remembered, too, so the next one counts.
        if (IsUsable && IsReadyForClicks)
            Click();
    }

    /// <summary>
    /// The subject and the letters of the label. Digits are left out, since a button with another price or count still
    /// does the same.
    /// </summary>
    internal string ActionKey =>
        Subject
        + GetAllInChildren<Text>()
            .Select(static text => string.Concat(text.Value.Where(char.IsLetter)))
            .FirstOrDefault(static letters => letters != "");

    /// <summary>Whether all groups above the button react to clicks.</summary>
    bool IsReadyForClicks
    {
        get
        {
            for (Transform? current = Transform; current != null; current = current.Parent)
            {
                if (current.GameObject.Get<ControlGroup>() is { IsReadyForClicks: false, IsActiveAndEnabled: true })
                    return false;
            }
            return true;
        }
    }
}
