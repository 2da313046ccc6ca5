using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A thunderstorm over the whole field. The boss sends balls to random places, and thin lines mark the paths to them.
/// Then lightning strikes the balls one after another, and kills a ship in its path.
/// </summary>
public class LightningStorm : Component
{
    public string BallTemplate = "Bosses/Common/LightningBall";
    public Transform[] BallSpawnPoints = [];
    public int[] BallCountRange = [14, 20];
    public float BallInterval = 0.1f;
    public float AimSeconds = 1;
    public float StrikeInterval = 0.1f;
    public float LightningRadius = 0.2f;

    // The balls go to different cells of a grid.
    public int Rows = 5;
    public int Columns = 3;
    public float CellWidth = 2;

    public List<LightningBall> Balls = [];

    /// <summary>Centres of the cells to which no ball goes yet.</summary>
    public List<Vector2> FreeCells = [];

    Routine? attackRoutine;

    protected override void OnEnable()
    {
        attackRoutine?.Stop();
        attackRoutine = StartRoutine(ReleaseAndStrikeBalls());
    }

    protected override void OnDisable()
    {
        attackRoutine?.Stop();
        Balls.ForEach(static ball => ball.Explode());
    }

    IEnumerator ReleaseAndStrikeBalls()
    {
        FillCells();
        Balls = [];
        int count = Math.Min(GameRandom.Range(BallCountRange[0], BallCountRange[1] + 1), FreeCells.Count);
        for (int i = 0; i < count; i++)
        {
            ReleaseBall();
            yield return Wait.Seconds(BallInterval);
        }
        Balls.ForEach(ball => ball.AimFrom(Transform));
        yield return Wait.Seconds(AimSeconds);
        GameRandom.Shuffle(Balls);
        foreach (LightningBall ball in Balls)
        {
            Strike(ball);
            yield return Wait.Seconds(StrikeInterval);
            ball.Explode();
        }
    }

    /// <summary>Fills the grid, which is centred on the field, wherever the boss is.</summary>
    public void FillCells()
    {
        FreeCells = [];
        for (int row = 0; row < Rows; row++)
        {
            for (int column = 0; column < Columns; column++)
                FreeCells.Add(new Vector2(column - (Columns - 1) / 2f, row - (Rows - 1) / 2f) * CellWidth);
        }
    }

    void ReleaseBall()
    {
        LightningBall ball = Pools.Spawn<LightningBall>(BallTemplate, GameRandom.Pick(BallSpawnPoints).Position);
        Balls.Add(ball);
        int cell = GameRandom.Range(0, FreeCells.Count);
        ball.TargetPosition = FreeCells[cell];
        FreeCells.RemoveAt(cell);
    }

    void Strike(LightningBall ball)
    {
        Vector2 from = Transform.Position;
        Vector2 toBall = ball.Transform.Position - from;
        ball.ShowLightning(from);
        if (toBall != Vector2.Zero)
            DeadlyPath.KillShip(from, LightningRadius, Vector2.Normalize(toBall), toBall.Length());
    }
}

/// <summary>
/// A ball that glides to its place and waits there. After it explodes, it stays dangerous for a while.
/// </summary>
public class LightningBall : Component
{
    public GameObject BallEffect = null!;
    public GameObject ExplosionEffect = null!;
    public LineRenderer LightningLine = null!;
    public Collider ExplosionCollider = null!;

    /// <summary>Marks the path of the coming lightning.</summary>
    public BeamCollider WarningLine = null!;
    public float ExplosionSeconds = 2;
    public float MoveSpeed = 2;
    public Vector2 TargetPosition;

    bool isExploding;

    protected override void OnEnable()
    {
        isExploding = false;
        ExplosionCollider.Enabled = false;
        LightningLine.Enabled = false;
        BallEffect.SetActive(true);
        ExplosionEffect.SetActive(false);
        WarningLine.GameObject.SetActive(false);
    }

    protected override void LateUpdate() =>
        Transform.Position += (TargetPosition - Transform.Position) * Math.Clamp(Time.Delta * MoveSpeed, 0, 1);

    public void AimFrom(Transform source)
    {
        WarningLine.Target = source;
        WarningLine.GameObject.SetActive(true);
    }

    public void ShowLightning(Vector2 from)
    {
        WarningLine.GameObject.SetActive(false);
        LightningLine.SetPoints(from, Transform.Position);
        LightningLine.Enabled = true;
        SoundManager.Instance.PlayEffect("boss-zap", 1, 0.05f);
    }

    public void Explode()
    {
        if (isExploding || !GameObject.IsActive)
            return;
        isExploding = true;
        ExplosionCollider.Enabled = true;
        LightningLine.Enabled = false;
        WarningLine.GameObject.SetActive(false);
        BallEffect.SetActive(false);
        ExplosionEffect.SetActive(true);
        CallLater(Despawn, ExplosionSeconds);
    }

    void Despawn() => BattlePool.Despawn(Transform);
}
