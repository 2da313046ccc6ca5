/*
 * Runs one attack whenever the component is enabled: ReleaseBalls lays out the cells, sends a
 * pooled ball to each chosen one, lets all of them aim, then strikes and explodes them in shuffled
 * order. Strike draws the lightning and tests the same stretch for the ship. Each ball handles its
 * own glide, effects and return to the pool, so its explosion does not hold up the routine.
 * Disabling the component stops the routine and explodes the balls that are left.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Sends balls to random places on the field. Thin lines mark the paths to them; then lightning strikes the balls one
/// after another and kills a ship in its path.
/// </summary>
public class MGBossLightningMatrix : Component
{
    public string ballTemplate = "Bosses/Common/LightningBall";
    public Transform[] ballSpawnPoints = [];
    /// <summary>
    /// Lowest and highest count, both included. The number of cells caps it: with 5 rows of 3, a
    /// roll of 14 gives 14 balls, and any higher roll 15.
    /// </summary>
    public int[] maxBalls = [14, 20];
    public float spawnGap = 0.1f;
    public float aimTime = 1;
    public float detonateGap = 0.1f;
    public int nRows = 5;
    public int nCols = 3;
    public float cellWidth = 2;
    public float lineRadius = 0.2f;

    public List<MGBossLightningMatrix_Ball> balls = [];
    public List<Vector2> cells = [];

    Routine? attack;

    protected override void OnEnable() => Activate(true);

    protected override void OnDisable() => Activate(false);

    public void Activate(bool isOn)
    {
        attack?.Stop();
        if (isOn)
            attack = StartRoutine(ReleaseBalls());
        else
            balls.ForEach(static ball => ball.Explode());
    }

    /// <summary>Fills the grid of places for the balls. It is centred on the field, wherever the boss is.</summary>
    public void InitMatrix()
    {
        cells = [];
        for (int row = 0; row < nRows; row++)
        {
            // With 3 columns of width 2, x is -2, 0 or 2; with 5 rows, y runs from -4 to 4.
            for (int column = 0; column < nCols; column++)
                cells.Add(new Vector2(column - (nCols - 1) / 2f, row - (nRows - 1) / 2f) * cellWidth);
        }
    }

    IEnumerator ReleaseBalls()
    {
        InitMatrix();
        // A new list, so that balls of an earlier attack are not struck again.
        balls = [];
        int count = Math.Min(Rng.Range(maxBalls[0], maxBalls[1] + 1), cells.Count);
        for (int i = 0; i < count; i++)
        {
            MGBossLightningMatrix_Ball ball = Pools.Spawn<MGBossLightningMatrix_Ball>(
                ballTemplate,
                Rng.Pick(ballSpawnPoints).Position
            );
            balls.Add(ball);
            int cell = Rng.Range(0, cells.Count);
            ball.targetPos = cells[cell];
            // Removing the cell keeps a second ball from being sent there.
            cells.RemoveAt(cell);
            yield return Wait.Seconds(spawnGap);
        }
        balls.ForEach(ball => ball.AimFrom(Transform));
        yield return Wait.Seconds(aimTime);
        Rng.Shuffle(balls);
        foreach (MGBossLightningMatrix_Ball ball in balls)
        {
            Strike(ball);
            // The lightning stays visible for this long, as Explode switches it off.
            yield return Wait.Seconds(detonateGap);
            ball.Explode();
        }
    }

    void Strike(MGBossLightningMatrix_Ball ball)
    {
        Vector2 from = Transform.Position;
        Vector2 toBall = ball.Transform.Position - from;
        ball.ShowLightning(from);
        // A zero vector has no direction to normalize.
        if (toBall != Vector2.Zero)
            GameManager.CircleCastKillPlayer(from, lineRadius, Vector2.Normalize(toBall), toBall.Length());
    }
}

/// <summary>
/// A ball that glides to its place and waits there. After it explodes, it stays dangerous for a while.
/// </summary>
public class MGBossLightningMatrix_Ball : Component
{
    public GameObject fxBall = null!;
    public GameObject fxExplosion = null!;
    public LineRenderer lrDetonate = null!;
    public Collider col = null!;

    /// <summary>Marks the path of the coming lightning.</summary>
    public MGBoxCol2DLine aim = null!;
    public float explosionDur = 2;
    public float moveSpeed = 2;
    public Vector2 targetPos;

    bool isExploding;

    protected override void OnEnable()
    {
        isExploding = false;
        col.Enabled = false;
        lrDetonate.Enabled = false;
        fxBall.SetActive(true);
        fxExplosion.SetActive(false);
        aim.GameObject.SetActive(false);
    }

    /// <summary>
    /// Covers a share of the remaining distance, so the ball slows as it nears its place. At speed
    /// 2, a frame of 0.1 s covers a fifth; the clamp prevents overshooting in long frames.
    /// </summary>
    protected override void LateUpdate() =>
        Transform.Position += (targetPos - Transform.Position) * Math.Clamp(Time.Delta * moveSpeed, 0, 1);

    public void AimFrom(Transform source)
    {
        aim.target = source;
        aim.GameObject.SetActive(true);
    }

    public void ShowLightning(Vector2 from)
    {
        aim.GameObject.SetActive(false);
        lrDetonate.SetPoints(from, Transform.Position);
        lrDetonate.Enabled = true;
        SoundManager.Instance.PlaySoundFx("boss-zap", 1, 0.05f);
    }

    public void Explode()
    {
        // OnDisable also reaches balls that have already exploded; without this check, Leave would
        // be scheduled twice.
        if (isExploding || !GameObject.Active)
            return;
        isExploding = true;
        col.Enabled = true;
        lrDetonate.Enabled = false;
        aim.GameObject.SetActive(false);
        fxBall.SetActive(false);
        fxExplosion.SetActive(true);
        Invoke(Leave, explosionDur);
    }

    void Leave() => PoolUtils.Despawn(Transform);
}
