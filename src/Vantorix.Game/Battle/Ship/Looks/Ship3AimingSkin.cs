using System.Numerics;

namespace Vantorix.Game;

/// <summary>A skin of ship 3 with two self-aiming guns.</summary>
public class Ship3AimingSkin : ShipSkin
{
    static Ship3AimingSkin? lastEnabled;

    public static Ship3AimingSkin? ActiveInstance => lastEnabled is { IsActiveAndEnabled: true } ? lastEnabled : null;

    /// <summary>Degrees per second.</summary>
    const float TurnSpeed = 420;

    /// <summary>The left and the right gun.</summary>
    public Transform[] Guns = [];

    /// <summary>One per gun.</summary>
    public Transform[] Muzzles = [];

    protected override void OnEnable()
    {
        base.OnEnable();
        lastEnabled = this;
    }

    /// <summary>
    /// Aims each gun at the nearest enemy on its side, or at the nearest one anywhere if that side is empty.
    /// </summary>
    protected override void Update()
    {
        if (IsInMenu || !PlayerController.HasInstance)
            return;
        Vector2 ship = PlayerController.Instance.Transform.Position;
        for (int i = 0; i < Guns.Length; i++)
        {
            int side = i == 0 ? -1 : 1;
            Enemy? target =
                ShotTargets.FindNearestEnemy(ship, side, onlyOnScreen: true)
                ?? ShotTargets.FindNearestEnemy(ship, side: 0, onlyOnScreen: true);
            float targetRotation =
                target == null ? 0 : Angles.FromDirection(target.Transform.Position - Guns[i].Position) - 90;
            Guns[i].Rotation = Angles.TurnTowards(Guns[i].Rotation, targetRotation, TurnSpeed * Time.Delta);
        }
    }
}
