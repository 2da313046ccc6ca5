namespace Vantorix.Game;

/// <summary>Lets a pattern move a whole game object, for bullets that are more than a sprite.</summary>
public partial class BulletObject : PatternComponent
{
    const float TargetDistance = 14;
    static readonly List<Collider> Candidates = [];

    /// <summary>The shot that fired it.</summary>
    public BaseShot? SourceShot;
    public List<EnemyBullet> EnemyBullets = [];
    public Transform? VisualContainer;
    public float VisualSpinFactor;
    public BurstingBullet? BurstingBullet;
    public BouncingBullet? BouncingBullet;
    public float MaxSpeed;
    public float HomingSpeedIncrease;

    /// <summary>Layer mask in which to look for new targets.</summary>
    public int TargetLayerMask;
    public Func<Transform?>? FindNewTarget;

    /// <summary>A lost target is replaced by a random one of this many targets nearest to the centre.</summary>
    public int RandomTargetCount = 1;

    internal PatternBullet Handle;

    public bool IsFlying => Handle.IsAlive && (PatternField.BulletOf(Handle).Traits & BulletTraits.Launched) != 0;

    public Enemy? FiringEnemy
    {
        set
        {
            foreach (EnemyBullet bullet in EnemyBullets)
                bullet.Shooter = value;
        }
    }

    protected override void Wake() => EnemyBullets = GetAllInChildren<EnemyBullet>(inactive: true);

    protected override void OnDisable()
    {
        PatternBullet flight = Handle;
        Handle = default;
        PatternField.Release(flight);
    }

    public void StopMoving()
    {
        StopAllRoutines();
        PatternField.Release(Handle);
    }

    /// <summary>Looks for a new target once the old one is gone.</summary>
    internal void RefreshTarget(ref Transform? target)
    {
        if (target.IsAlive() && target.GameObject.Active)
            return;
        if (FindNewTarget != null)
            target = FindNewTarget();
        else if (TargetLayerMask != 0)
            target = FindCentralTarget(RandomTargetCount);
    }

    /// <param name="turn">Degrees by which the bullet has turned in this frame.</param>
    internal void SpinVisual(float turn)
    {
        if (VisualContainer.IsAlive() && VisualSpinFactor != 0)
            VisualContainer.LocalRotation += turn * VisualSpinFactor;
    }

    public Transform? FindCentralTarget(int centerRandomRange)
    {
        GameUtilities.FindTargetsInCircle(
            Transform,
            TargetDistance,
            TargetLayerMask,
            prioritizeFront: true,
            inScreen: true,
            into: Candidates
        );
        if (Candidates.Count == 0)
            return null;
        int index = centerRandomRange < 2 ? 0 : Math.Min(GameRandom.Range(0, centerRandomRange), Candidates.Count - 1);
        return Candidates[index].Transform;
    }
}
