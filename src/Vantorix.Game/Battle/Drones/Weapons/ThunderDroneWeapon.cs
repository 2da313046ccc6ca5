using System.Numerics;

namespace Vantorix.Game;

/// <summary>Drone 5 strikes its targets with lightning. Their number depends on its power level.</summary>
public sealed class ThunderDroneWeapon(DroneController drone) : DroneWeapon(drone, Attack)
{
    const float LightningSeconds = 0.3f;

    /// <summary>Below this power level, the drone strikes only straight ahead.</summary>
    const int FirstTwinLevel = 6;

    static readonly DroneAttack Attack = new(
        VolleyDelay: 2,
        DelayReduction: 0.05f,
        Damage: [20.8f, 24.3f, 27.8f, 31.4f, 34.9f, 38.4f, 21, 22.7f, 24.5f, 26.3f, 28]
    );

    // The lanes in which the drone strikes, one after another: -1 is on the left, 0 ahead, and 1 on the right.
    static readonly int[] LanesAhead = [0];
    static readonly int[] LanesToBothSides = [-1, 1];
    static readonly int[] FullyUpgradedLanes = [0, -1, 1, -1, 1];

    /// <summary>The lightning of each lane, from left to right.</summary>
    public ThunderEffect[] Lightning = [];

    /// <summary>The last target in each lane, from left to right.</summary>
    readonly LastKnownPosition?[] targets = new LastKnownPosition?[3];
    float visibleSecondsLeft;

    protected override void Fire()
    {
        foreach (int lane in GetLanes())
            StrikeLane(lane);
    }

    int[] GetLanes()
    {
        if (IsFullyUpgraded)
            return FullyUpgradedLanes;
        return PowerLevel >= FirstTwinLevel ? LanesToBothSides : LanesAhead;
    }

    void StrikeLane(int lane)
    {
        if (FindTarget(lane) is not { } target)
            return;
        targets[lane + 1] = new(target);
        visibleSecondsLeft = LightningSeconds;
        PlaySound(Sounds.ThunderDroneShot);
        Drone.Look.Recoil();
        if (target.GameObject.GetInParent<Enemy>() is { } enemy)
        {
            // Ignores all protection, but counts towards the damage dealt like any other hit.
            enemy.RecordDamage((int)Damage, DamageType.None);
            enemy.TakePureDamage((int)Damage);
        }
        else
        {
            target.GameObject.Get<Rock>()?.TakePureDamage((int)Damage);
        }
    }

    /// <summary>
    /// Makes the lightning follow its targets. Most of them die at once, so it stays where they were; otherwise the
    /// player would not see what hit them.
    /// </summary>
    public override void Update(float delta)
    {
        base.Update(delta);
        if (visibleSecondsLeft <= 0)
            return;
        visibleSecondsLeft -= delta;
        if (visibleSecondsLeft <= 0)
        {
            HoldFire();
            return;
        }
        for (int i = 0; i < targets.Length; i++)
        {
            if (targets[i] is not { } target)
                continue;
            Draw(i, target.GetPosition());
            // The struct has just remembered the position of its target, so that copy has to be kept.
            targets[i] = target;
        }
    }

    void Draw(int index, Vector2 to)
    {
        float offsetX = 0.3f * (index - 1);
        Lightning[index].Strength = 0.3f + PowerLevel / 20f;
        Lightning[index].Show(Transform.Position + new Vector2(offsetX, 0.15f), to);
    }

    public override void HoldFire()
    {
        visibleSecondsLeft = 0;
        Array.Clear(targets);
        foreach (ThunderEffect lightning in Lightning)
            lightning.GameObject.SetActive(false);
    }
}
