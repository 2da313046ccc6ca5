namespace Vantorix.Game;

/// <summary>Why a player is out of a survival race.</summary>
public enum DeadReason { None = 0, WASTED = 1, KILLED_BY_OTHERS = 2, TOO_SLOW = 3 }
