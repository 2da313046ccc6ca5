namespace Vantorix.Game;

/// <summary>
/// A boss's pong minigame: the ship's front shield is one bat, the boss has the other. Guns are silent meanwhile, and
/// missing the ball costs health.
/// </summary>
public class MGPongGame : Component
{
    public static MGPongGame? instance;

    static MGPongGame() => World.OnSceneEnd(static () => instance = null);

    public bool isGameStarted;

    /// <summary>Distance of the ship below the middle of the screen during the game.</summary>
    public float playerOffsetY = 5;

    /// <summary>Largest deviation of the ball's first direction from straight up, in degrees.</summary>
    public float startAngleOffset = 30;
    public float startDelay = 2;
    public MGBossController mgbc = null!;
    public MGBossMovePong? mover;
    public MGPongBall ball = null!;
    public GameObject[] activateOnStart = [];

    /// <summary>
    /// Percentage of its health that each of the boss's living parts loses when the boss misses the ball.
    /// </summary>
    public float goalDamage = 6;

    protected override void Wake() => instance = this;

    protected override void OnDisable() => StopGame();

    public void StartGame()
    {
        if (isGameStarted || TheShip.Controller is not { } ship || TheShip.Player is not { isDead: false } body)
            return;
        isGameStarted = true;
        ball.game = this;
        ball.StartMoving(Rng.Range(-startAngleOffset, startAngleOffset), startDelay);
        mover?.Play();
        ship.canMove = false;
        ship.canMoveY = false;
        body.SetInvul(startDelay);
        ship.Transform.TweenPosition(new Vector2(0, -playerOffsetY), startDelay / 2)
            .Ease(Ease.InOutQuad)
            .OnComplete(() => ship.canMove = true);
        ship.frontShield?.Engage(true);
        foreach (GameObject gameObject in activateOnStart)
            gameObject.SetActive(true);
        FirstTimeHint.Show("KnowsPong", "boss_pong");
    }

    protected override void Update()
    {
        if (isGameStarted && TheShip.Player is { IsEvolving: true } ship)
            ship.DeactivateEvolve();
    }

    public void StopGame()
    {
        if (!isGameStarted)
            return;
        isGameStarted = false;
        mover?.Stop();
        ball.StopMoving();
        foreach (GameObject gameObject in activateOnStart)
            gameObject.SetActive(false);
        if (TheShip.Controller is not { } ship)
            return;
        ship.canMove = true;
        ship.canMoveY = true;
        ship.frontShield?.Engage(false);
        TheShip.Player?.QueueEvolve(false);
    }
}
