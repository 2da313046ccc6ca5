using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Remembers the last click, and recognises those that the player probably meant for something else in the same place.
/// </summary>
public static class ClickHistory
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

        /// <summary>What the button did at that time (<see cref="Button.ActionKey"/>).</summary>
        public string Action;

        /// <summary>Whether it was the second half of a double click.</summary>
        public bool IsSecondHalf;
    }

    /// <summary>The last click on any button, whether it counted or not.</summary>
    static RecordedClick lastClick;

    /// <summary>
    /// The last guarded action that the player has clicked, and its button. Such an action should never happen by
    /// accident, for example because it costs crystals (<see cref="Button.GuardedAction"/>).
    /// </summary>
    static (Button? Button, string Action) lastGuardedAction;

    static ClickHistory()
    {
        Clear();
        World.OnReset(Clear);
    }

    /// <summary>
    /// Makes the next click count as a single one, whatever came before. Scripts need this, since they aim anew for
    /// each click.
    /// </summary>
    public static void Clear() => lastClick.Time = double.NegativeInfinity;

    /// <summary>Lets a button that has appeared again guard its action anew.</summary>
    internal static void ForgetGuardedAction(Button button)
    {
        if (lastGuardedAction.Button == button)
            lastGuardedAction.Button = null;
    }

    /// <summary>Returns whether the player probably did not mean this button.</summary>
    internal static bool IsAccidental(Button button, PointerEvent pointer) =>
        IsForOldScene(button, pointer) || IsForOldContent(button, pointer) || WouldStartGuardedAction(button, pointer);

    /// <summary>Remembers the click, also an accidental one, so that the next one counts.</summary>
    internal static void Add(Button button, PointerEvent pointer, bool isAccidental)
    {
        lastClick = new RecordedClick
        {
            IsSecondHalf = GetSecondsSinceClickAt(pointer) < DoubleClickSeconds,
            Time = Time.UnscaledNow,
            Position = pointer.PressPosition,
            Scene = Scenes.ActiveName,
            Button = button,
            Action = button.ActionKey,
        };
        if (!isAccidental && button.GuardedAction != "")
            lastGuardedAction = (button, button.GuardedAction);
    }

    /// <summary>
    /// Continues a series of clicks with one that hit no button, because the next one may hit another button.
    /// </summary>
    internal static void ExtendSeries(PointerEvent pointer)
    {
        if (GetSecondsSinceClickAt(pointer) is > 0 and < ClickSeriesSeconds)
            lastClick.Time = Time.UnscaledNow;
    }

    /// <summary>Returns infinity if the last click was in another place.</summary>
    static double GetSecondsSinceClickAt(PointerEvent pointer)
    {
        bool isSamePlace = Vector2.Distance(pointer.PressPosition, lastClick.Position) < SamePlaceDistance;
        return isSamePlace ? pointer.PressTime - lastClick.Time : double.PositiveInfinity;
    }

    /// <summary>
    /// Whether the click was meant for the scene before. Loading takes a moment, so somebody who clicks on the home
    /// screen twice would otherwise press a button of the hangar.
    /// </summary>
    static bool IsForOldScene(Button button, PointerEvent pointer)
    {
        if (Scenes.ActiveName == lastClick.Scene)
            return false;
        bool isTooFastToReact =
            pointer.PressTime - lastClick.Time < MaxResultSeconds
            && pointer.PressTime - button.ShownAt < ReactionSeconds;
        return isTooFastToReact || GetSecondsSinceClickAt(pointer) < ClickSeriesSeconds;
    }

    /// <summary>
    /// Whether the first half of a double click has put something else here, such as the content behind a window, the
    /// next row of a list or another label on the same button. Any click after the second half counts.
    /// </summary>
    static bool IsForOldContent(Button button, PointerEvent pointer)
    {
        bool isOtherAction = lastClick.Button != button || lastClick.Action != button.ActionKey;
        return isOtherAction && !lastClick.IsSecondHalf && GetSecondsSinceClickAt(pointer) < DoubleClickSeconds;
    }

    /// <summary>
    /// Whether the player clicks rapidly and would begin another guarded action in this way: somebody who quickly
    /// closes several popups must not buy what appears behind them.
    /// </summary>
    static bool WouldStartGuardedAction(Button button, PointerEvent pointer)
    {
        string action = button.GuardedAction;
        if (action == "" || lastGuardedAction == (button, action))
            return false;
        double sinceClickHere = GetSecondsSinceClickAt(pointer);
        double sinceShown = Time.UnscaledNow - button.ShownAt;
        return sinceClickHere < MaxResultSeconds && Math.Min(sinceClickHere, sinceShown) < ClickSeriesSeconds;
    }
}
