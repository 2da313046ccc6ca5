using System.Numerics;

namespace Vantorix.Engine;

public sealed class Button : Selectable
{
    public Signal OnClick { get; } = new();

    /// <summary>Raised when any button is clicked, for the sound that they all share.</summary>
    public static Signal<Button> AnyClicked { get; } = new();

    public void Click()
    {
        if (!IsActiveAndEnabled || !IsUsable)
            return;
        AnyClicked.Raise(this);
        OnClick.Raise();
    }

    /// <summary>
    /// A tap that begins within this many seconds and view pixels of the last one is the second half of a double tap,
    /// however long it is held. If the first half has put something else there, such as another scene, the content
    /// behind a window, the next row of a list or another label on the same button, the second half is ignored. Any
    /// further tap counts.
    /// </summary>
    const double DoubleTapSeconds = 0.25;
    const float SamePlaceDistance = 30;

    /// <summary>
    /// Seconds until a player who keeps tapping in one place notices that something else has appeared there.
    /// </summary>
    const double TapSeriesSeconds = 0.7;

    /// <summary>Longest time in seconds until the result of a tap appears.</summary>
    const double MaxResultSeconds = 5;

    /// <summary>Seconds within which nobody can react to the contents of a new scene.</summary>
    const double ReactionSeconds = 0.2;

    static (double At, Vector2 Place, string Scene, Button? On, string Meaning, bool IsSecond) lastTap;

    static Button()
    {
        ClearLastTap();
        World.OnReset(ClearLastTap);
    }

    /// <summary>
    /// Makes the next tap count as a single one, whatever came before. Scripts need this, since they aim anew for each
    /// tap.
    /// </summary>
    public static void ClearLastTap() => lastTap.At = double.NegativeInfinity;

    /// <summary>
    /// What a click refers to, such as the clan in a row. It is needed in lists whose rows are reused for other
    /// entries.
    /// </summary>
    public string Subject { get; set; } = "";

    /// <summary>Returns the currencies that a button shows. Set by the game.</summary>
    public static Func<Button, string> CurrenciesOf { get; set; } = static _ => "";

    /// <summary>
    /// What nobody should do by accident: pay in the currencies shown on the button, or anything else that the owner
    /// names here. Rapid taps may repeat the same action, but a button with another stake ignores them until the player
    /// pauses and the button has been visible for a moment.
    /// </summary>
    public string GuardedAction
    {
        get => field ?? CurrenciesOf(this);
        set;
    }

    static (Button? On, string Stake) done;

    /// <summary>
    /// The subject and the letters of the label. Digits are left out, since a button with another price or count still
    /// does the same.
    /// </summary>
    string ActionKey =>
        Subject
        + GetAllInChildren<Text>()
            .Select(static text => string.Concat(text.Value.Where(char.IsLetter)))
            .FirstOrDefault(static word => word != "");

    protected internal override void OnPointerClick(PointerEvent pointer)
    {
        string meaning = ActionKey;
        string stake = GuardedAction;
        double since = pointer.PressTime - lastTap.At;
        double passed =
            Vector2.Distance(pointer.PressedAt, lastTap.Place) < SamePlaceDistance ? since : double.PositiveInfinity;
        bool isSecond = passed < DoubleTapSeconds;
        bool isAnother = lastTap.On != this || lastTap.Meaning != meaning;
        // A scene takes a moment to load, so a tap meant for the old scene can arrive in the new one.
        bool isLeftOver =
            Scenes.Active != lastTap.Scene
                && (
                    passed < TapSeriesSeconds
                    || since < MaxResultSeconds && pointer.PressTime - shownAt < ReactionSeconds
                )
            || isSecond && isAnother && !lastTap.IsSecond
            || stake != ""
                && done != (this, stake)
                && passed < MaxResultSeconds
                && Math.Min(passed, Time.UnscaledNow - shownAt) < TapSeriesSeconds;
        lastTap = (Time.UnscaledNow, pointer.PressedAt, Scenes.Active, this, meaning, isSecond);
        if (isLeftOver)
            return;
        if (stake != "")
            done = (this, stake);
        // A tap that comes too early is remembered above, so the next one counts.
        if (IsUsable && ReactsToTaps)
            Click();
    }

    /// <summary>
    /// Continues a series of taps with one that hit no button, because the next one may hit another button.
    /// </summary>
    internal static void ExtendTapSeries(PointerEvent pointer)
    {
        if (
            lastTap.At < pointer.PressTime
            && pointer.PressTime - lastTap.At < TapSeriesSeconds
            && Vector2.Distance(pointer.PressedAt, lastTap.Place) < SamePlaceDistance
        )
            lastTap.At = Time.UnscaledNow;
    }

    double shownAt;

    protected internal override void OnEnable()
    {
        shownAt = Time.UnscaledNow;
        if (done.On == this)
            done.On = null;
    }

    /// <summary>
    /// Whether the button can be clicked, nothing covers it, and it has been visible for this many seconds.
    /// </summary>
    public bool CanBeClicked(double seconds)
    {
        if (!IsActiveAndEnabled || !IsUsable || !ReactsToTaps || Time.UnscaledNow - shownAt < seconds)
            return false;
        for (
            Transform? at = Canvas.Hit(Canvas.ToView(Transform, Rect.WorldBounds.Center))?.Transform;
            at != null;
            at = at.Parent
        )
        {
            if (at == Transform)
                return true;
        }
        return false;
    }

    bool ReactsToTaps
    {
        get
        {
            for (Transform? at = Transform; at != null; at = at.Parent)
            {
                if (at.GameObject.Get<CanvasGroup>() is { ReactsToTaps: false, IsActiveAndEnabled: true })
                    return false;
            }
            return true;
        }
    }
}
