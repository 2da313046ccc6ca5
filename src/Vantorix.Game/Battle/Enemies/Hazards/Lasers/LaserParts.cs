namespace Vantorix.Game;

/// <summary>Fires a beam at a random angle.</summary>
public partial class LightningStrike : Component
{
    public float CameraShakeFactor = 1;
    public float[] AngleRange = [];
    public Transform? Aim;
    public string Sound = "";
    public string BeamTemplate = "";

    public void Fire()
    {
        Transform aim = Aim ?? Transform;
        aim.LocalRotation = AngleRange.GetRandomFloatWithin();
        SoundManager.Instance.PlayEffect(Sound);
        Pools.Spawn(BeamTemplate, aim.Position, aim.Rotation);
        BattleCamera.LastInstance?.ShakeCamera(CameraShakeFactor);
    }
}

/// <summary>Fades lasers out. They stop being deadly as soon as the fade begins.</summary>
public partial class LaserFader : Component
{
    public float FullBeamWidth = 1;
    public float FadeSeconds = 0.2f;
    public float FadeDurationFactor = 1;
    public Vector2 FullMuzzleSize = Vector2.One;
    public List<LineRenderer> Beams = [];
    public List<Transform> Muzzles = [];
    public List<Collider> Colliders = [];

    readonly List<Tween> runningFades = [];

    public void FadeOut()
    {
        StopFading();
        float seconds = FadeSeconds * FadeDurationFactor;
        foreach (LineRenderer beam in Beams.Where(Alive.IsAlive))
            runningFades.Add(beam.TweenWidth(0, seconds));
        foreach (Transform muzzle in Muzzles.Where(Alive.IsAlive))
            runningFades.Add(muzzle.TweenScale(0, seconds));
        Colliders.ForEach(static collider => collider.Enabled = false);
    }

    public void Restore()
    {
        StopFading();
        Beams.ForEach(beam => beam.WidthFactor = FullBeamWidth);
        Muzzles.ForEach(muzzle => muzzle.LocalScale = FullMuzzleSize);
        Colliders.ForEach(static collider => collider.Enabled = true);
    }

    void StopFading()
    {
        runningFades.ForEach(static fade => fade.Stop());
        runningFades.Clear();
    }
}

/// <summary>Lists the targets that touch its collider.</summary>
public partial class LineOfSight : Component
{
    public int TargetLayerMask = 1 << CollisionLayers.Player;
    public List<Collider> Targets = [];

    protected override void OnContactBegin(Contact contact)
    {
        if ((TargetLayerMask & (1 << contact.Layer)) != 0)
            Targets.AddDistinct(contact.Other);
    }

    protected override void OnContactEnd(Contact contact) => Targets.Remove(contact.Other);

    protected override void PhysicsStep() => Targets.RemoveAll(static target => !target.IsAlive());
}
