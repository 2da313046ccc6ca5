namespace Vantorix.Game;

/// <summary>
/// Lets Enter and Space press this button. Only for buttons that lead to the next battle, hand over a gift or close a
/// message, because an accidental press must not pay, risk or decide anything. Disable it while the button does any of
/// that.
/// </summary>
public sealed class ContinueKeyTarget : Component;
