namespace Vantorix.Game;

/// <summary>A boss's ball game, in which the ship's shield is the bat.</summary>
[Unbuilt("the pong mini-game")]
public class MGPongGame : Component
{
    public static MGPongGame? instance;

    public bool isGameStarted;

    public void StopGame() { }
}

/// <summary>The ball of that game. A <see cref="Body"/> beside it carries its speed.</summary>
[Unbuilt("the pong mini-game")]
public class MGPongBall : Component
{
    public static MGPongBall? instance;

    public bool isMoving;
}
