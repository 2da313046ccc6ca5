namespace Vantorix.Game;

/// <summary>Fires a beam at a random angle.</summary>
public partial class LightningStrike : Component
{
    public float CameraShakeFactor = 1;
    public float[] AngleRange = [];
    public Transform? AimingPart;
    public string Sound = "";
    public string BeamTemplate = "";

    public void Fire()
    {
        Transform aim = AimingPart ?? Transform;
        aim.LocalRotation = AngleRange.GetRandomFloatWithin();
        SoundManager.Instance.PlayEffect(Sound);
        Pools.Spawn(BeamTemplate, aim.Position, aim.Rotation);
        BattleCamera.LastInstance?.ShakeCamera(CameraShakeFactor);
    }
}

/// <summary>Fades lasers out. They stop being deadly as soon as the fade begins.</summary>
public partial class LaserFader : Component
{
    public float FadeSeconds = 0.2f;
    public List<LineRenderer> Beams = [];
    public List<Collider> Colliders = [];

    readonly List<Tween> runningFades = [];

    public void FadeOut()
    {
        StopFading();
        foreach (LineRenderer beam in Beams.Where(Alive.Exists))
            runningFades.Add(beam.TweenWidth(0, FadeSeconds));
        Colliders.ForEach(static collider => collider.Enabled = false);
    }

    public void Restore()
    {
        StopFading();
        Beams.ForEach(static beam => beam.WidthFactor = 1);
        Colliders.ForEach(static collider => collider.Enabled = true);
    }

    void StopFading()
    {
        runningFades.ForEach(static fade => fade.Stop());
        runningFades.Clear();
    }
}

/// <summary>Lists the colliders of the player's ship that touch its own.</summary>
public partial class LineOfSight : Component
{
    public List<Collider> ShipColliders = [];

    /// <summary>A disabled object is not told when a contact ends, so there may be colliders from its last use.</summary>
    protected override void OnEnable() => ShipColliders.Clear();

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Layer == CollisionLayers.Player)
            ShipColliders.AddDistinct(contact.OtherCollider);
    }

    protected override void OnContactEnd(Contact contact) => ShipColliders.Remove(contact.OtherCollider);

    protected override void PhysicsStep() => ShipColliders.RemoveAll(static collider => !collider.Exists());
}
