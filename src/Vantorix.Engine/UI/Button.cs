using System.Numerics;

namespace Vantorix.Engine;

/// <summary>A button. It ignores clicks that the player probably meant for something else in the same place.</summary>
public sealed class Button : Control
{
    /// <summary>Longest time between the beginnings of the two halves of a double click.</summary>
    const double DoubleClickSeconds = 0.25;

    /// <summary>Two clicks that are this close, in view pixels, are in the same place.</summary>
    const float SamePlaceDistance = 30;

    /// <summary>
    /// Seconds until a player who keeps clicking in one place notices that something else has appeared there.
    /// </summary>
    const double ClickSeriesSeconds = 0.7;

    /// <summary>Longest time in seconds until the result of a click appears.</summary>
    const double MaxResultSeconds = 5;

    /// <summary>Seconds within which nobody can react to the contents of a new scene.</summary>
    const double ReactionSeconds = 0.2;

    struct RecordedClick
    {
        public double Time;
        public Vector2 Position;
        public string Scene;
        public Button? Button;

        /// <summary>What the button did at that time (<see cref="ActionKey"/>).</summary>
        public string Action;

        /// <summary>Whether it was the second half of a double click.</summary>
        public bool IsSecondHalf;
    }

    /// <summary>The last click on any button, whether it counted or not.</summary>
    static RecordedClick lastClick;

    /// <summary>The last guarded action that the player has clicked, and its button.</summary>
    static (Button? Button, string Action) lastGuardedAction;

    /// <summary>When the button was last enabled.</summary>
    double shownAt;

    static Button()
    {
        ClearLastClick();
        World.OnReset(ClearLastClick);
    }

    public Signal Clicked { get; } = new();

    /// <summary>Raised when any button is clicked, for the sound that they all share.</summary>
    public static Signal<Button> AnyClicked { get; } = new();

    /// <summary>
    /// What a click refers to, such as the clan in a row. It is needed in lists whose rows are reused for other
    /// entries.
    /// </summary>
    public string Subject { get; set; } = "";

    /// <summary>Returns the currencies that a button shows. Set by the game.</summary>
    public static Func<Button, string> CurrenciesOf { get; set; } = static _ => "";

    /// <summary>
    /// What nobody should do by accident: pay in the currencies shown on the button, or anything else that the owner
    /// names here. Rapid clicks may repeat the same action, but a button with another guarded action ignores them until
    /// the player pauses and the button has been visible for a moment.
    /// </summary>
    public string GuardedAction
    {
        get => field ?? CurrenciesOf(this);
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
        if (!IsActiveAndEnabled || !IsUsable || !ReactsToClicks || Time.NowIncludingPauses - shownAt < seconds)
            return false;
        UIGraphic? topmost = Canvas.FindGraphicAt(Canvas.ToView(Transform, Rect.WorldBounds.Center));
        return topmost != null && topmost.Transform.IsPartOf(Transform);
    }

    /// <summary>
    /// Makes the next click count as a single one, whatever came before. Scripts need this, since they aim anew for
    /// each click.
    /// </summary>
    public static void ClearLastClick() => lastClick.Time = double.NegativeInfinity;

    protected internal override void OnEnable()
    {
        shownAt = Time.NowIncludingPauses;
        if (lastGuardedAction.Button == this)
            lastGuardedAction.Button = null;
    }

    /// <summary>Clicks the button, unless the player was probably aiming at something else in the same place.</summary>
    protected internal override void OnPointerClick(PointerEvent pointer)
    {
        string action = ActionKey;
        string guardedAction = GuardedAction;
        double sinceLastClick = pointer.PressTime - lastClick.Time;
        bool isSamePlace = Vector2.Distance(pointer.PressPosition, lastClick.Position) < SamePlaceDistance;
        double sinceClickHere = isSamePlace ? sinceLastClick : double.PositiveInfinity;
        bool isSecondHalf = sinceClickHere < DoubleClickSeconds;
        bool isMeantForSomethingElse =
            IsForOldScene(pointer.PressTime, sinceLastClick, sinceClickHere)
            || (isSecondHalf && IsForOldContent(action))
            || IsAccidental(guardedAction, sinceClickHere);

        lastClick = new RecordedClick
        {
            Time = Time.NowIncludingPauses,
            Position = pointer.PressPosition,
            Scene = Scenes.ActiveName,
            Button = this,
            Action = action,
            IsSecondHalf = isSecondHalf,
        };
        if (isMeantForSomethingElse)
            return;
        if (guardedAction != "")
            lastGuardedAction = (this, guardedAction);
        // A click that comes too early is remembered above, so the next one counts.
        if (IsUsable && ReactsToClicks)
            Click();
    }

    /// <summary>
    /// The subject and the letters of the label. Digits are left out, since a button with another price or count still
    /// does the same.
    /// </summary>
    string ActionKey =>
        Subject
        + GetAllInChildren<Text>()
            .Select(static text => string.Concat(text.Value.Where(char.IsLetter)))
            .FirstOrDefault(static letters => letters != "");

    /// <summary>A scene takes a moment to load, so a click meant for the old scene can arrive in the new one.</summary>
    bool IsForOldScene(double pressTime, double sinceLastClick, double sinceClickHere)
    {
        if (Scenes.ActiveName == lastClick.Scene)
            return false;
        bool isTooFastToReact = sinceLastClick < MaxResultSeconds && pressTime - shownAt < ReactionSeconds;
        return isTooFastToReact || sinceClickHere < ClickSeriesSeconds;
    }

    /// <summary>
    /// Whether the first half of a double click has put something else here, such as the content behind a window, the
    /// next row of a list or another label on the same button. Any click after the second half counts.
    /// </summary>
    bool IsForOldContent(string action)
    {
        bool isOtherAction = lastClick.Button != this || lastClick.Action != action;
        return isOtherAction && !lastClick.IsSecondHalf;
    }

    /// <summary>Whether the player clicks rapidly and would begin another guarded action in this way.</summary>
    bool IsAccidental(string guardedAction, double sinceClickHere)
    {
        if (guardedAction == "" || lastGuardedAction == (this, guardedAction))
            return false;
        double sinceShown = Time.NowIncludingPauses - shownAt;
        return sinceClickHere < MaxResultSeconds && Math.Min(sinceClickHere, sinceShown) < ClickSeriesSeconds;
    }

    /// <summary>
    /// Continues a series of clicks with one that hit no button, because the next one may hit another button.
    /// </summary>
    internal static void ExtendClickSeries(PointerEvent pointer)
    {
        double sinceLastClick = pointer.PressTime - lastClick.Time;
        bool isSamePlace = Vector2.Distance(pointer.PressPosition, lastClick.Position) < SamePlaceDistance;
        if (sinceLastClick is > 0 and < ClickSeriesSeconds && isSamePlace)
            lastClick.Time = Time.NowIncludingPauses;
    }

    /// <summary>Whether all groups above the button react to clicks.</summary>
    bool ReactsToClicks
    {
        get
        {
            for (Transform? current = Transform; current != null; current = current.Parent)
            {
                if (current.GameObject.Get<ControlGroup>() is { ReactsToClicks: false, IsActiveAndEnabled: true })
                    return false;
            }
            return true;
        }
    }
}
