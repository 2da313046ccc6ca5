/*
 * Turns each pointer callback into a raise of the signal for its Kind, which listeners obtain
 * through GetSignal; the event's data is not passed on.
 */
namespace Vantorix.Game;

/// <summary>Exposes an object's pointer events as signals.</summary>
public sealed class PointerTrigger : Component
{
    public enum Kind
    {
        Enter,
        Exit,
        Down,
        Up,
        Click,
    }

    /// <summary>
    /// Indexed by the numeric value of Kind, so its members must stay numbered from 0 without gaps.
    /// </summary>
    readonly Signal[] signals = [.. Enum.GetValues<Kind>().Select(_ => new Signal())];

    public Signal GetSignal(Kind kind) => signals[(int)kind];

    protected override void OnPointerEnter(PointerEvent e) => GetSignal(Kind.Enter).Raise();

    protected override void OnPointerExit(PointerEvent e) => GetSignal(Kind.Exit).Raise();

    protected override void OnPointerDown(PointerEvent e) => GetSignal(Kind.Down).Raise();

    protected override void OnPointerUp(PointerEvent e) => GetSignal(Kind.Up).Raise();

    protected override void OnPointerClick(PointerEvent e) => GetSignal(Kind.Click).Raise();
}
