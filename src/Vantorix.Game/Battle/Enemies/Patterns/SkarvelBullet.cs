namespace Vantorix.Game;

/// <summary>Lets a pattern move a whole game object, for bullets that are more than a sprite.</summary>
public partial class SkarvelBullet : SkarvelComponent
{
    const float TargetDistance = 14;
    static readonly List<Collider> Candidates = [];

    /// <summary>The shot that fired it.</summary>
    public SkarvelBaseShot? owner;
    public List<EBull> ebulls = [];
    public Transform? visualContainer;
    public float visualTurnSpin;
    public MGEBull? explosiveBullet;
    public MGBouncingBullet? bouncingBullet;
    public float maxSpeed;
    public float homingAngleSpeedIncr;

    /// <summary>Layer mask in which to look for new targets.</summary>
    public int targetLayer;
    public Func<Transform?>? getNewTarget;

    /// <summary>A lost target is replaced by a random one of this many targets nearest to the centre.</summary>
    public int homingCenterRandomRange = 1;

    internal PatternBullet Handle;

    public bool _Shooting => Handle.IsAlive && (PatternField.BulletOf(Handle).Traits & BulletTraits.Launched) != 0;

    public Enemy? FireEnemy
    {
        set
        {
            foreach (EBull bullet in ebulls)
                bullet.fireEnemy = value;
        }
    }

    protected override void Wake() => ebulls = GetAllInChildren<EBull>(inactive: true);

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
        if (getNewTarget != null)
            target = getNewTarget();
        else if (targetLayer != 0)
            target = GetMostCenterTarget(homingCenterRandomRange);
    }

    /// <param name="turn">Degrees by which the bullet has turned in this frame.</param>
    internal void SpinVisual(float turn)
    {
        if (visualContainer.IsAlive() && visualTurnSpin != 0)
            visualContainer.LocalRotation += turn * visualTurnSpin;
    }

    public Transform? GetMostCenterTarget(int centerRandomRange)
    {
        MGUtils.GetCollidersWithinCircle(
            Transform,
            TargetDistance,
            targetLayer,
            prioritizeFront: true,
            inScreen: true,
            into: Candidates
        );
        if (Candidates.Count == 0)
            return null;
        int index = centerRandomRange < 2 ? 0 : Math.Min(Rng.Range(0, centerRandomRange), Candidates.Count - 1);
        return Candidates[index].Transform;
    }
}
