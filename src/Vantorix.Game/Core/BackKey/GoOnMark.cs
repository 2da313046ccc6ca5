namespace Vantorix.Game;

/// <summary>
/// Enter and Space may press this button. It leads to the next battle, hands over what is given, or closes what only tells: whoever presses
/// it by accident pays, risks and decides nothing. Switched off while that is not so.
/// </summary>
public sealed class GoOnMark : Component;
