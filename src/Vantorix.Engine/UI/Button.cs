using System.Numerics;

namespace Vantorix.Engine;

public sealed class Button : Selectable
{
    public Signal OnClick { get; } = new();

    /// <summary>Any button was used: for a sound that all of them share.</summary>
    public static Signal<Button> AnyClicked { get; } = new();

    public void Click()
    {
        if (!IsActiveAndEnabled || !IsUsable)
            return;
        AnyClicked.Raise(this);
        OnClick.Raise();
    }

    /// <summary>
    /// A second tap that begins so soon and so near belongs to the first, however long it is held. Where that one has brought something else
    /// under the finger, be it another scene, what lay below a window, the next row of a list or another word on the same button, it means
    /// nothing there. Who goes on tapping means it.
    /// </summary>
    const double DoubleTap = 0.25;
    const float SamePlace = 30;

    /// <summary>Whoever taps one place again and again sees only after so long that something else stands there.</summary>
    const double Series = 0.7;

    /// <summary>What a tap has led to is there by then.</summary>
    const double LongestWay = 5;

    /// <summary>So long nobody can have seen what another scene has brought.</summary>
    const double Unseen = 0.2;

    static (double At, Vector2 Place, string Scene, Button? On, string Meaning, bool IsSecond) lastTap;

    static Button() => World.OnReset(ForgetTap);

    /// <summary>The next tap is no second one, whatever came before: a script aims anew each time.</summary>
    public static void ForgetTap() => lastTap.At = double.NegativeInfinity;

    /// <summary>Whom or what its press is about, where the rows of a list pass from one to another.</summary>
    public string Subject { get; set; } = "";

    /// <summary>The kinds of money that a button shows.</summary>
    public static Func<Button, string> PriceOf { get; set; } = static _ => "";

    /// <summary>
    /// What no press may do by the way: pay in the kinds of money that it shows, or what its owner says here. Whoever taps on and on goes on with what
    /// he has done; anything else of the sort that comes under the finger waits until the taps pause and it has been there for a moment.
    /// </summary>
    public string Stake { get => field ?? PriceOf(this); set; }

    static (Button? On, string Stake) done;

    /// <summary>With another price or count it does the same once more.</summary>
    string Meaning => Subject + GetAllInChildren<Text>().Select(static text => string.Concat(text.Value.Where(char.IsLetter))).FirstOrDefault(static word => word != "");

    protected internal override void OnPointerClick(PointerEvent pointer)
    {
        (string meaning, string stake) = (Meaning, Stake);
        double since = pointer.PressedWhen - lastTap.At, passed = Vector2.Distance(pointer.PressedAt, lastTap.Place) < SamePlace ? since : double.PositiveInfinity;
        bool isSecond = passed < DoubleTap;
        bool isAnother = lastTap.On != this || lastTap.Meaning != meaning;
        // A scene takes a moment to come, and the second tap may wait for it.
        bool isLeftOver = Scenes.Active != lastTap.Scene && (passed < Series || since < LongestWay && pointer.PressedWhen - shownAt < Unseen) || isSecond && isAnother && !lastTap.IsSecond
            || stake != "" && done != (this, stake) && passed < LongestWay && Math.Min(passed, Time.UnscaledNow - shownAt) < Series;
        lastTap = (Time.UnscaledNow, pointer.PressedAt, Scenes.Active, this, meaning, isSecond);
        if (isLeftOver)
            return;
        if (stake != "")
            done = (this, stake);
        // Who came too early has begun here all the same: his next press counts.
        if (IsUsable && HearsTaps)
            Click();
    }

    /// <summary>A press that met no button belongs to the series all the same: the next one may meet another.</summary>
    internal static void GoOnTapping(PointerEvent pointer)
    {
        if (lastTap.At < pointer.PressedWhen && pointer.PressedWhen - lastTap.At < Series && Vector2.Distance(pointer.PressedAt, lastTap.Place) < SamePlace)
            lastTap.At = Time.UnscaledNow;
    }

    double shownAt;

    protected internal override void OnEnable()
    {
        shownAt = Time.UnscaledNow;
        if (done.On == this)
            done.On = null;
    }

    /// <summary>It could be pressed now, nothing lies over it, and it has been there for so many seconds.</summary>
    public bool IsWithinReach(double seconds)
    {
        if (!IsActiveAndEnabled || !IsUsable || !HearsTaps || Time.UnscaledNow - shownAt < seconds)
            return false;
        for (Transform? at = Canvas.Hit(Canvas.ToView(Transform, Rect.WorldBounds.Center))?.Transform; at != null; at = at.Parent)
        {
            if (at == Transform)
                return true;
        }
        return false;
    }

    bool HearsTaps
    {
        get
        {
            for (Transform? at = Transform; at != null; at = at.Parent)
            {
                if (at.GameObject.Get<CanvasGroup>() is { HearsTaps: false, IsActiveAndEnabled: true })
                    return false;
            }
            return true;
        }
    }
}
