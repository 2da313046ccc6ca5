using System.Numerics;

namespace Vantorix.Game;

/// <summary>A drone's weapon that fires volleys of bullets.</summary>
public abstract class DroneGun : DroneWeapon
{
    const float MuzzleHeight = 0.2f;

    // Speeds by power level, from 0 to 10.
    protected static readonly float[] BulletSpeeds = [23, 25, 27, 25, 27, 28, 30, 32, 33, 34, 35];
    protected static readonly float[] HomingSpeeds = [15, 15.5f, 16, 16.5f, 17, 17.5f, 18, 18.5f, 19, 19.5f, 20];

    /// <summary>One shot of a volley.</summary>
    /// <param name="Lane">Where the shot looks for its target: -1 to the left, 0 ahead, 1 to the right.</param>
    /// <param name="Delay">Seconds from the start of the volley.</param>
    protected readonly record struct Shot(
        float X,
        float Angle = 0,
        float Y = MuzzleHeight,
        int Lane = 0,
        float Delay = 0
    );

    readonly Shot[][] volleys;

    /// <summary>The shots that are still to be fired, each with the place where its volley began.</summary>
    readonly DelayedShots<(Shot Shot, Vector2 VolleyStart)> delayedShots;

    /// <param name="volleys">One volley for each volley level, and one for fully upgraded drones.</param>
    protected DroneGun(DroneController drone, DroneAttack attack, Shot[][] volleys)
        : base(drone, attack)
    {
        this.volleys = volleys;
        delayedShots = new(ReleaseShot);
    }

    /// <summary>Two shots that mirror each other.</summary>
    protected static Shot[] CreatePair(float x, float angle = 0, float y = MuzzleHeight) =>
        [new(-x, -angle, y), new(x, angle, y)];

    /// <summary>Several groups of shots, one after another.</summary>
    protected static Shot[] CreateSalvo(float pause, params Shot[][] groups) =>
        [.. groups.SelectMany((group, i) => group.Select(shot => shot with { Delay = i * pause }))];

    /// <summary>Shots straight ahead, one after another. The first one comes at once or after the same pause.</summary>
    protected static Shot[] CreateStream(int count, bool startsWithPause = false)
    {
        const float Pause = 0.1f;
        return
        [
            .. Enumerable
                .Range(startsWithPause ? 1 : 0, count)
                .Select(static pauses => new Shot(0, Y: 0, Delay: pauses * Pause)),
        ];
    }

    /// <summary>Played at the start of each volley; null if every shot has its own sound.</summary>
    protected virtual string? VolleySound => null;

    /// <summary>
    /// Whether all shots start where the volley began. Otherwise, they start where the drone is at that moment.
    /// </summary>
    protected virtual bool DoesVolleyStayInPlace => false;

    protected override void Fire()
    {
        if (VolleySound is { } sound)
            PlaySound(sound);
        Vector2 volleyStart = Transform.Position;
        Drone.Look.Recoil();
        foreach (Shot shot in volleys[VolleyIndex])
        {
            if (shot.Delay == 0)
                ReleaseShot((shot, volleyStart));
            else
                delayedShots.Add(shot.Delay, (shot, volleyStart));
        }
    }

    void ReleaseShot((Shot Shot, Vector2 VolleyStart) release)
    {
        (Shot shot, Vector2 volleyStart) = release;
        Vector2 origin = DoesVolleyStayInPlace ? volleyStart : Transform.Position;
        FireShot(shot, origin + new Vector2(shot.X, shot.Y));
    }

    protected abstract void FireShot(Shot shot, Vector2 position);

    public override void Update(float delta)
    {
        base.Update(delta);
        delayedShots.ReleaseDueShots(delta);
    }

    public override void HoldFire() => delayedShots.Clear();

    protected void FireBullet(
        Vector2 position,
        float angle = 0,
        int type = PlayerBulletType.OrdinaryBullet,
        BulletHitShape hitShape = BulletHitShape.Bolt,
        Transform? target = null
    ) =>
        Pools
            .Spawn<PlayerBullet>("PlayerBullet", position, angle)
            .InitialiseForDrone(GetSprite(Drone.Kind.Shot), hitShape, Damage, BulletSpeed, target, type);

    protected Sprite GetSprite(DroneShot? shot) => PlayerBulletLooks.Instance.DroneSprites.GetSprite(shot, Drone.Skin);
}
