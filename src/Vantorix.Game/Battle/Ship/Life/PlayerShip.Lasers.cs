namespace Vantorix.Game;

/// <summary>
/// The visible size of the lasers of ships 5, 9 and 10. It only shows how strong they are; the weapon itself calculates
/// their damage and what they hit. Each size grows evenly with the power level, starting from a minimum.
/// </summary>
public partial class PlayerShip
{
    public float Ship5LaserSizePerPower = 0.6f;

    /// <summary>Current size of ship 5's laser. The beams are updated only when it changes.</summary>
    public float ShownShip5LaserSize = -1;

    List<ShipBeam> Beams => Controller.CurrentSkin?.Beams ?? [];

    /// <param name="isSuper">Whether to use the power level of super mode in any case.</param>
    int LaserPower(bool isSuper) =>
        isSuper || Controller.SuperMode.IsActive ? WeaponPower.SuperLevel : Controller.Power.Level;

    /// <param name="forced">Whether to update the beams even if the size has not changed.</param>
    public void ResizeShip5Laser(bool isSuper, bool forced)
    {
        int power = LaserPower(isSuper);
        float size = power * Ship5LaserSizePerPower;
        if (size == ShownShip5LaserSize && !forced)
            return;
        ShownShip5LaserSize = size;
        float minWidth = BattleSkins.OfShip(5) switch
        {
            0 => 0.5f,
            1 => 0.55f,
            _ => 0.6f,
        };
        foreach (ShipBeam beam in Beams)
        {
            beam.Width = 0.17f * (0.16f * size + minWidth) * 3;
            beam.MuzzleSize = 0.2f * (0.6f * size + 1);
            beam.ImpactSize = 0.45f * (0.2f * size + 1);
            beam.ArcRadius = power == WeaponPower.SuperLevel ? 0.37f : 0.15f + 0.02f * power;
        }
    }

    public void ResizeShip9Laser(bool isSuper)
    {
        float size = Ship9LaserSize(isSuper);
        if (IsEvolved)
            size = EvolveStage >= 2 ? 2 : 1.5f;
        foreach (ShipBeam beam in Beams)
        {
            beam.Width = 1.24f * size;
            beam.GlowWidthFactor = Controller.SuperMode.IsActive ? 1.7f : 1;
            beam.ArcRadius = Controller.SuperMode.IsActive ? 0.62f : 0;
            beam.MuzzleSize = 0.9f * size;
        }
    }

    float Ship9LaserSize(bool isSuper)
    {
        if (isSuper)
            return 1;
        return Controller.SuperMode.IsActive ? 1.11536f : 0.5f + 0.03846f * Controller.Power.Level;
    }

    public void ResizeShip10Lasers(bool isSuper)
    {
        int power = LaserPower(isSuper);
        float muzzleFactor = 0.3f * power * (IsEvolved ? 1.33f : 1) + 1;
        foreach (ShipBeam beam in Beams)
        {
            beam.Width = 0.14f * 2 * (0.07f * power + 0.6f);
            beam.MuzzleSize = 0.16f * muzzleFactor;
            beam.ImpactSize = 0.3f * (0.12f * power + 1);
        }
    }
}
