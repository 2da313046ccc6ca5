using System.Numerics;

namespace Vantorix.Game;

/// <summary>Drone 5 strikes its targets with lightning. Their number depends on its power level.</summary>
public partial class DroneController
{
    const float ThunderSeconds = 0.3f;
    const int FirstTwinLevel = 6;

    static readonly int[] OneLane = [-1];
    static readonly int[] TwoLanes = [-1, 1];
    static readonly int[] FullyUpgradedLanes = [0, -1, 1, -1, 1];

    /// <summary>Lightning for the left, the middle and the right target.</summary>
    public ThunderEffect[] Thunders = [];

    readonly LastSeen?[] thunderTargets = new LastSeen?[3];
    float thunderTimeLeft;

    void StrikeWithThunder()
    {
        foreach (int lane in ThunderLanes())
            StrikeLane(lane);
    }

    int[] ThunderLanes()
    {
        if (IsFullyUpgraded)
            return FullyUpgradedLanes;
        return PowerLevel >= FirstTwinLevel ? TwoLanes : OneLane;
    }

    void StrikeLane(int lane)
    {
        if (FindTarget(PowerLevel >= FirstTwinLevel ? lane : 0) is not { } target)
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
        float offsetX = PowerLevel >= FirstTwinLevel ? 0.3f * (index - 1) : 0;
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
