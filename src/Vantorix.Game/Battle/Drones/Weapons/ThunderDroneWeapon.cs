using System.Numerics;

namespace Vantorix.Game;

/// <summary>Drone 5 strikes its targets with lightning. Their number depends on its power level.</summary>
public sealed class ThunderDroneWeapon(DroneController drone) : DroneWeapon(drone, Attack)
{
    const float LightningSeconds = 0.3f;

    /// <summary>From this power level on, the drone strikes to both sides instead of straight ahead.</summary>
    const int FirstTwinLevel = 6;

    static readonly DroneAttack Attack = new(
        VolleyDelay: 2,
        DelayReduction: 0.05f,
        Damage: [20.8f, 24.3f, 27.8f, 31.4f, 34.9f, 38.4f, 21, 22.7f, 24.5f, 26.3f, 28]
    );

    // The lanes in which the drone strikes: -1 to the left, 0 ahead, 1 to the right.
    static readonly int[] OneLane = [-1];
    static readonly int[] TwoLanes = [-1, 1];
    static readonly int[] FullyUpgradedLanes = [0, -1, 1, -1, 1];

    /// <summary>Lightning for the left, the middle and the right lane.</summary>
    public ThunderEffect[] Lightning = [];

    /// <summary>The last target in each lane, from left to right.</summary>
    readonly LastKnownPosition?[] targets = new LastKnownPosition?[3];
    float secondsLeft;

    bool StrikesToBothSides => PowerLevel >= FirstTwinLevel;

    protected override void Fire()
    {
        foreach (int lane in GetLanes())
            StrikeLane(lane);
    }

    int[] GetLanes()
    {
        if (IsFullyUpgraded)
            return FullyUpgradedLanes;
        return StrikesToBothSides ? TwoLanes : OneLane;
    }

    void StrikeLane(int lane)
    {
        // A weak drone uses the lightning of the left lane, but strikes straight ahead.
        int targetLane = StrikesToBothSides ? lane : 0;
        if (FindTarget(targetLane) is not { } target)
            return;
        targets[lane + 1] = new(target);
        secondsLeft = LightningSeconds;
        PlaySound(Sounds.ThunderDrone);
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
        if (secondsLeft <= 0)
            return;
        secondsLeft -= delta;
        if (secondsLeft <= 0)
        {
            HoldFire();
            return;
        }
        for (int i = 0; i < targets.Length; i++)
        {
            if (targets[i] is not { } target)
                continue;
            Draw(i, target.GetPosition());
            targets[i] = target;
        }
    }

    void Draw(int index, Vector2 to)
    {
        float offsetX = StrikesToBothSides ? 0.3f * (index - 1) : 0;
        Lightning[index].Width = 0.3f + PowerLevel / 20f;
        Lightning[index].Show(Transform.Position + new Vector2(offsetX, 0.15f), to);
    }

    public override void HoldFire()
    {
        secondsLeft = 0;
        Array.Clear(targets);
        foreach (ThunderEffect lightning in Lightning)
            lightning.GameObject.SetActive(false);
    }
}
