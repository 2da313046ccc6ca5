namespace Vantorix.Game;

/// <summary>
/// A boss's pong minigame: the ship's front shield is one bat, the boss has the other. Guns are silent meanwhile, and
/// missing the ball costs health.
/// </summary>
public class PongGame : Component
{
    public static PongGame? Instance;

    static PongGame() => World.OnSceneEnd(static () => Instance = null);

    public bool IsGameStarted;

    /// <summary>Distance of the ship below the middle of the screen during the game.</summary>
    public float ShipOffsetY = 5;

    /// <summary>Largest deviation of the ball's first direction from straight up, in degrees.</summary>
    public float MaxStartAngle = 30;
    public float StartDelay = 2;
    public BossController Boss = null!;
    public PongOpponent? Opponent;
    public PongBall Ball = null!;
    public GameObject[] ActiveDuringGame = [];

    /// <summary>
    /// Percentage of its health that each of the boss's living parts loses when the boss misses the ball.
    /// </summary>
    public float GoalDamagePercent = 6;

    protected override void Wake() => Instance = this;

    protected override void OnDisable() => StopGame();

    public void StartGame()
    {
        if (IsGameStarted || TheShip.Controller is not { } ship || TheShip.Player is not { IsDead: false } player)
            return;
        IsGameStarted = true;
        Ball.Game = this;
        Ball.StartMoving(GameRandom.Range(-MaxStartAngle, MaxStartAngle), StartDelay);
        Opponent?.Play();
        // The ship flies to its base line first. From then on it can only move sideways.
        ship.Steering.CanMove = false;
        ship.Steering.CanMoveVertically = false;
        player.Protection.ExtendInvulnerability(StartDelay);
        ship.Transform.TweenPosition(new Vector2(0, -ShipOffsetY), StartDelay / 2)
            .Ease(Ease.InOutQuad)
            .OnComplete(() => ship.Steering.CanMove = true);
        ship.FrontShield?.SetRaised(true);
        foreach (GameObject gameObject in ActiveDuringGame)
            gameObject.SetActive(true);
        FirstTimeHint.Show("KnowsPong", "boss_hint_pong");
    }

    /// <summary>The ship keeps its normal form during the game. Its next evolve begins to charge afterwards.</summary>
    protected override void Update()
    {
        if (IsGameStarted && TheShip.Player is { IsEvolved: true } ship)
            ship.Evolution.TransformBack();
    }

    public void StopGame()
    {
        if (!IsGameStarted)
            return;
        IsGameStarted = false;
        Opponent?.Stop();
        Ball.StopMoving();
        foreach (GameObject gameObject in ActiveDuringGame)
            gameObject.SetActive(false);
        if (TheShip.Controller is not { } ship)
            return;
        ship.Steering.CanMove = true;
        ship.Steering.CanMoveVertically = true;
        ship.FrontShield?.SetRaised(false);
        TheShip.Player?.Evolution.RestartCycle();
    }
}
