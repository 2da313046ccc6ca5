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
            const int BothSides = 0;
            Enemy? target =
                ShotTargets.FindNearestEnemy(ship, side, onlyOnScreen: true)
                ?? ShotTargets.FindNearestEnemy(ship, BothSides, onlyOnScreen: true);
            float targetRotation =
                target == null ? 0 : Angles.FromDirection(target.Transform.Position - Guns[i].Position) - 90;
            Guns[i].Rotation = Angles.TurnTowards(Guns[i].Rotation, targetRotation, TurnSpeed * Time.Delta);
        }
    }
}

/// <summary>A skin of ship 4 with two missile launchers.</summary>
public class Ship4MissileSkin : ShipSkin
{
    static Ship4MissileSkin? lastEnabled;

    public static Ship4MissileSkin? ActiveInstance => lastEnabled is { IsActiveAndEnabled: true } ? lastEnabled : null;

    /// <summary>The missiles in the left and in the right launcher.</summary>
    public SpriteRenderer[] LoadedMissiles = [];

    protected override void OnEnable()
    {
        base.OnEnable();
        lastEnabled = this;
    }

    /// <summary>Shows the launcher that has just fired as empty and the other one as loaded.</summary>
    public void ShowFiredLauncher(bool right)
    {
        if (LoadedMissiles is not [var leftMissile, var rightMissile])
            return;
        leftMissile.Enabled = right;
        rightMissile.Enabled = !right;
    }
}
