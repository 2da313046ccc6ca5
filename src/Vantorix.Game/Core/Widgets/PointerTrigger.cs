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

    readonly Signal[] signals = [.. Enum.GetValues<Kind>().Select(_ => new Signal())];

    public Signal SignalOf(Kind kind) => signals[(int)kind];

    protected override void OnPointerEnter(PointerEvent e) => SignalOf(Kind.Enter).Raise();

    protected override void OnPointerExit(PointerEvent e) => SignalOf(Kind.Exit).Raise();

    protected override void OnPointerDown(PointerEvent e) => SignalOf(Kind.Down).Raise();

    protected override void OnPointerUp(PointerEvent e) => SignalOf(Kind.Up).Raise();

    protected override void OnPointerClick(PointerEvent e) => SignalOf(Kind.Click).Raise();
}
