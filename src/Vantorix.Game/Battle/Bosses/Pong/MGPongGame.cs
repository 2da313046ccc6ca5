namespace Vantorix.Game;

/// <summary>
/// A boss's ball game: the ship's shield is one bat, his the other. Guns are silent meanwhile; whoever lets the ball pass is hurt.
/// </summary>
public class MGPongGame : Component
{
    public static MGPongGame? instance;

    static MGPongGame() => World.OnSceneEnd(static () => instance = null);

    public bool isGameStarted;

    /// <summary>The ship's line lies so far below the middle.</summary>
    public float playerOffsetY = 5;

    /// <summary>The ball starts straight up, give or take so many degrees.</summary>
    public float startAngleOffset = 30, startDelay = 2;
    public MGBossController mgbc = null!;
    public MGBossMovePong? mover;
    public MGPongBall ball = null!;
    public GameObject[] activateOnStart = [];

    /// <summary>Percent of the health of his living parts for each ball that he misses.</summary>
    public float goalDamage = 6;

    protected override void Wake() => instance = this;

    protected override void OnDisable() => StopGame();

    public void StartGame()
    {
        if (isGameStarted || TheShip.Controls is not { } ship || TheShip.Body is not { isDead: false } body)
            return;
        isGameStarted = true;
        ball.game = this;
        ball.StartMoving(Rng.Range(-startAngleOffset, startAngleOffset), startDelay);
        mover?.Play();
        (ship.canMove, ship.canMoveY) = (false, false);
        body.SetInvul(startDelay);
        ship.Transform.TweenPosition(new Vector2(0, -playerOffsetY), startDelay / 2).Ease(Ease.InOutQuad).OnComplete(() => ship.canMove = true);
        ship.frontShield?.Engage(true);
        foreach (GameObject thing in activateOnStart)
            thing.SetActive(true);
        FirstTimeHint.Show("KnowsPong", "boss_pong");
    }

    protected override void Update()
    {
        if (isGameStarted && TheShip.Body is { IsEvolving: true } ship)
            ship.DeactivateEvolve();
    }

    public void StopGame()
    {
        if (!isGameStarted)
            return;
        isGameStarted = false;
        mover?.Stop();
        ball.StopMoving();
        foreach (GameObject thing in activateOnStart)
            thing.SetActive(false);
        if (TheShip.Controls is not { } ship)
            return;
        (ship.canMove, ship.canMoveY) = (true, true);
        ship.frontShield?.Engage(false);
        TheShip.Body?.QueueEvolve(false);
    }
}
