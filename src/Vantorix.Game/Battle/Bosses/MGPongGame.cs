namespace Vantorix.Game;

/// <summary>A boss's ball game, in which the ship's shield is the bat.</summary>
[Unbuilt("the pong mini-game")]
public class MGPongGame : Component
{
    public static MGPongGame? instance;

    public bool isGameStarted;

    public void StopGame() { }
}
