namespace Vantorix.Game;

/// <summary>Lets a pattern move a whole game object, for bullets that are more than a sprite.</summary>
public partial class BulletObject : PatternComponent
{
    const float TargetDistance = 14;
    static readonly List<Collider> Candidates = [];

    public BaseShot? SourceShot;
    public List<EnemyBullet> EnemyBullets = [];
    public Transform? VisualContainer;
    public float VisualSpinFactor;
    public BurstingBullet? BurstingBullet;
    public BouncingBullet? BouncingBullet;
    public float MaxSpeed;
    public float HomingSpeedIncrease;

    /// <summary>The layers in which the bullet looks for a new target; 0 for none.</summary>
    public int TargetLayerMask;

    /// <summary>Finds a new target in another way.</summary>
    public Func<Transform?>? FindNewTarget;

    /// <summary>Number of targets among which a new one is drawn, beginning with the most central.</summary>
    public int RandomTargetCount = 1;

    /// <summary>The bullet that moves this object.</summary>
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
        PatternBullet bullet = Handle;
        Handle = default;
        PatternField.Release(bullet);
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

    /// <summary>Returns one of the most central targets, drawn at random from the given number of them.</summary>
    public Transform? FindCentralTarget(int randomTargetCount)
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
        if (randomTargetCount < 2)
            return Candidates[0].Transform;
        int index = Math.Min(GameRandom.Range(0, randomTargetCount), Candidates.Count - 1);
        return Candidates[index].Transform;
    }
}
