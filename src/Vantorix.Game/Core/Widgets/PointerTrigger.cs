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

    public Signal Of(Kind kind) => signals[(int)kind];

    protected override void OnPointerEnter(PointerEvent e) => Of(Kind.Enter).Raise();

    protected override void OnPointerExit(PointerEvent e) => Of(Kind.Exit).Raise();

    protected override void OnPointerDown(PointerEvent e) => Of(Kind.Down).Raise();

    protected override void OnPointerUp(PointerEvent e) => Of(Kind.Up).Raise();

    protected override void OnPointerClick(PointerEvent e) => Of(Kind.Click).Raise();
}
