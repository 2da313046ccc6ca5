namespace Vantorix.Game;

/// <summary>Moves a whole formation once it is in place: from side to side, up and down, or at random.</summary>
public class FormationSweep : Component
{
    /// <summary>
    /// Enemies should not fly further to the side than this. Closer to the edge of the screen, straight shots hardly
    /// reach them.
    /// </summary>
    const float MaxEnemyX = 3.2f;

    const float MinReachX = 0.3f;
    const float MaxReachX = 1.3f;
    const float ReachY = 0.5f;

    /// <summary>Duration of the first move in seconds. Later moves take twice as long.</summary>
    const float FirstMoveSeconds = 1.6f;

    // At least one of the two must be set.
    public bool CanMoveSideways;
    public bool CanMoveVertically;

    readonly List<Tween> tweens = [];
    Vector2 home;

    /// <summary>How far the formation moves from its home in each direction.</summary>
    Vector2 reach;
    bool hasBegun;

    /// <summary>Speed factor; 0 stops the formation.</summary>
    public float SpeedFactor
    {
        get;
        set
        {
            field = value;
            tweens.ForEach(tween => tween.SpeedFactor = value);
        }
    } = 1;

    protected override void Update()
    {
        if (SpeedFactor != EnemySlowdown.FormationSpeedFactor)
            SpeedFactor = EnemySlowdown.FormationSpeedFactor;
        if (hasBegun || Get<WaveFormation>() is { IsInPlace: false })
            return;
        hasBegun = true;
        home = Transform.LocalPosition;
        reach = new Vector2(GetRoomBeside(Transform, MinReachX, MaxReachX), ReachY);
        Move(-1, -1, FirstMoveSeconds);
    }

    /// <summary>
    /// Returns how far a formation can move to either side before its outermost enemies are too close to the edge of
    /// the screen.
    /// </summary>
    /// <param name="min">The least distance to return, even if the formation is too wide for it.</param>
    internal static float GetRoomBeside(Transform formation, float min, float max)
    {
        float outermost = formation.Children.Select(static enemy => MathF.Abs(enemy.Position.X)).DefaultIfEmpty().Max();
        return Math.Clamp(MaxEnemyX - outermost, min, max);
    }

    /// <summary>Moves back and forth on a single axis, or at random on both.</summary>
    /// <param name="sideX">1 for the right, -1 for the left.</param>
    /// <param name="sideY">1 for up, -1 for down.</param>
    void Move(int sideX, int sideY, float seconds)
    {
        tweens.Clear();
        if (CanMoveSideways)
            tweens.Add(Transform.TweenLocalX(home.X + sideX * reach.X, seconds));
        if (CanMoveVertically)
            tweens.Add(Transform.TweenLocalY(home.Y + sideY * reach.Y, seconds));
        tweens.ForEach(tween => tween.Ease(Ease.InOutSine).SpeedFactor = SpeedFactor);
        tweens[0].OnComplete(MoveOn);

        void MoveOn()
        {
            bool isRandom = CanMoveSideways && CanMoveVertically;
            int nextX = isRandom ? PickSide() : -sideX;
            int nextY = isRandom ? PickSide() : -sideY;
            Move(nextX, nextY, 2 * FirstMoveSeconds);
        }
    }

    static int PickSide() => GameRandom.Range(0, 2) == 0 ? -1 : 1;
}
