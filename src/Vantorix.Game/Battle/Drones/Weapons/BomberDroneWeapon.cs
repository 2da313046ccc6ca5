namespace Vantorix.Game;

/// <summary>Drone 9 throws bombs into the field, one after the other.</summary>
public sealed class BomberDroneWeapon : DroneWeapon
{
    const float SecondsBetweenBombs = 0.7f;

    static readonly DroneAttack Attack = new(
        VolleyDelay: 3.5f,
        DelayReduction: 0.1f,
        Damage: [24.8f, 28.7f, 32.6f, 36.5f, 40.5f, 44.4f, 48.3f, 52.2f, 56.1f, 60.1f, 64]
    );

    /// <summary>By volley index.</summary>
    static readonly int[] BombCounts = [1, 2, 2, 3, 3, 4];

    /// <summary>The bombs that are not thrown yet, by their position in the volley.</summary>
    readonly DelayedShots<int> delayedBombs;

    public BomberDroneWeapon(DroneController drone)
        : base(drone, Attack) => delayedBombs = new(_ => ThrowBomb());

    protected override void Fire()
    {
        ThrowBomb();
        for (int i = 1; i < BombCounts[VolleyIndex]; i++)
            delayedBombs.Add(i * SecondsBetweenBombs, i);
    }

    void ThrowBomb()
    {
        PlaySound(Sounds.Drone9Launch);
        Drone.Look.Recoil();
        Pools.Spawn<DroneBomb>(DroneBomb.Template, Transform.Position).Damage = Damage;
    }

    public override void Update(float delta)
    {
        base.Update(delta);
        delayedBombs.ReleaseDueShots(delta);
    }

    public override void HoldFire() => delayedBombs.Clear();
}
