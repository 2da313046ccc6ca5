namespace Vantorix.Game;

/// <summary>Where the executable enters the game.</summary>
public static class GameStart
{
}
