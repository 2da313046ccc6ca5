using System.Numerics;

namespace Vantorix.Game;

/// <summary>Drone 5 strikes its targets with lightning. Their number depends on its power level.</summary>
public partial class DroneController
{
    const float ThunderSeconds = 0.3f;

    /// <summary>From this power level on, the drone strikes to both sides instead of straight ahead.</summary>
    const int FirstTwinLevel = 6;

    // The lanes in which the drone strikes: -1 to the left, 0 ahead, 1 to the right.
    static readonly int[] OneLane = [-1];
    static readonly int[] TwoLanes = [-1, 1];
    static readonly int[] FullyUpgradedLanes = [0, -1, 1, -1, 1];

    /// <summary>Lightning for the left, the middle and the right lane.</summary>
    public ThunderEffect[] Thunders = [];

    /// <summary>The last target in each lane, from left to right.</summary>
    readonly LastSeen?[] thunderTargets = new LastSeen?[3];
    float thunderTimeLeft;

    bool StrikesToBothSides => PowerLevel >= FirstTwinLevel;

    void StrikeWithThunder()
    {
        foreach (int lane in ThunderLanes())
            StrikeLane(lane);
    }

    int[] ThunderLanes()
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
        thunderTargets[lane + 1] = new(target);
        thunderTimeLeft = ThunderSeconds;
        PlaySound(Sounds.ThunderDrone);
        Look.Recoil();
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
    void UpdateThunder(float delta)
    {
        if (thunderTimeLeft <= 0)
            return;
        thunderTimeLeft -= delta;
        if (thunderTimeLeft <= 0)
        {
            StopThunder();
            return;
        }
        for (int i = 0; i < thunderTargets.Length; i++)
        {
            if (thunderTargets[i] is not { } target)
                continue;
            DrawThunder(i, target.Follow());
            thunderTargets[i] = target;
        }
    }

    void DrawThunder(int index, Vector2 to)
    {
        float offsetX = StrikesToBothSides ? 0.3f * (index - 1) : 0;
        Thunders[index].Width = 0.3f + PowerLevel / 20f;
        Thunders[index].Show(Transform.Position + new Vector2(offsetX, 0.15f), to);
    }

    public void StopThunder()
    {
        thunderTimeLeft = 0;
        Array.Clear(thunderTargets);
        foreach (ThunderEffect thunder in Thunders)
            thunder.GameObject.SetActive(false);
    }
}
