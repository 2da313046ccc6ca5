namespace Vantorix.Game;

/// <summary>Fires a beam at a random angle.</summary>
public partial class MGLightningStrike : Component
{
    public float shakeMult = 1;
    public float[] angleRange = [];
    public Transform? tRot;
    public string ac = "";
    public string templateBeam = "";

    public void Fire()
    {
        Transform aim = tRot ?? Transform;
        aim.LocalRotation = angleRange.GetRandomWithin();
        SoundManager.Instance.PlaySoundFx(ac);
        Pools.Spawn(templateBeam, aim.Position, aim.Rotation);
        CameraFollow.instance?.ShakeCamera(shakeMult);
    }
}

/// <summary>Fades lasers out. They stop being deadly as soon as the fade begins.</summary>
public partial class MGFadeOutLaser : Component
{
    public float oriLaserWidth = 1;
    public float duration = 0.2f;
    public float durationMult = 1;
    public Vector2 oriMuzzleSize = Vector2.One;
    public List<LineRenderer> beams = [];
    public List<Transform> muzzles = [];
    public List<Collider> cols = [];

    readonly List<Tween> running = [];

    public void FadeOut()
    {
        StopFading();
        running.AddRange(beams.Where(Alive.IsAlive).Select(beam => beam.TweenWidth(0, duration * durationMult)));
        running.AddRange(muzzles.Where(Alive.IsAlive).Select(muzzle => muzzle.TweenScale(0, duration * durationMult)));
        cols.ForEach(static col => col.Enabled = false);
    }

    public void Restore()
    {
        StopFading();
        beams.ForEach(beam => beam.Width = oriLaserWidth);
        muzzles.ForEach(muzzle => muzzle.LocalScale = oriMuzzleSize);
        cols.ForEach(static col => col.Enabled = true);
    }

    void StopFading()
    {
        running.ForEach(static fade => fade.Kill());
        running.Clear();
    }
}

/// <summary>Lists the targets that touch its collider.</summary>
public partial class MGLineOfSight : Component
{
    public int targetMask = 1 << Layers.Player;
    public List<Collider> targets = [];

    protected override void OnContactBegin(Contact contact)
    {
        if ((targetMask & (1 << contact.Layer)) != 0)
            targets.AddDistinct(contact.Other);
    }

    protected override void OnContactEnd(Contact contact) => targets.Remove(contact.Other);

    protected override void PhysicsStep() => targets.RemoveAll(static target => !target.IsAlive());
}
