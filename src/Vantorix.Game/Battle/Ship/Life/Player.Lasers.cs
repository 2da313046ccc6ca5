/*
 * Turns power level, super mode and evolve state into widths and effect sizes, and writes them to
 * the beams of the current skin. Ships 5 and 10 take their level from LaserLevel, ship 9 its
 * factor from LaserSize9. Without a skin the beam list is empty and nothing is resized.
 */
namespace Vantorix.Game;

/// <summary>
/// Visual size of the lasers of ships 5, 9 and 10 by power level. Their damage is calculated by the weapon.
/// </summary>
public partial class Player
{
    public float laser5sizeMult = 0.6f;

    /// <summary>Current size of ship 5's laser. The beams are updated only when it changes.</summary>
    public float currentLaserLevel = -1;

    List<ShipBeam> Beams => playerCtrl.currentMGShipSkin?.beams ?? [];

    int LaserLevel(bool super) => super || playerCtrl.super ? PlayerController.SUPER_LEVEL_BULL : playerCtrl.levelBull;

    public void SetLevelLaser5(bool super, bool forced)
    {
        int level = LaserLevel(super);
        float size = level * laser5sizeMult;
        // The size does not reflect the skin or new beams, so after such a change at the same
        // level only a forced call updates them.
        if (size == currentLaserLevel && !forced)
            return;
        currentLaserLevel = size;
        float minWidth = ItemManager.SkinOf(5) switch
        {
            0 => 0.5f,
            1 => 0.55f,
            _ => 0.6f,
        };
        foreach (ShipBeam beam in Beams)
        {
            beam.width = 0.17f * (0.16f * size + minWidth) * 3;
            beam.muzzleSize = 0.2f * (0.6f * size + 1);
            beam.impactSize = 0.45f * (0.2f * size + 1);
            beam.arcRadius = level == PlayerController.SUPER_LEVEL_BULL ? 0.37f : 0.15f + 0.02f * level;
        }
    }

    public void SetLevelLaser9(bool super)
    {
        float muzzleFactor = LaserSize9(super);
        float widthFactor = 2 * muzzleFactor;
        // Evolving replaces both factors, so level and super no longer affect width or muzzle; at
        // evolve level 2 the width is 0.62 * 4 = 2.48.
        if (IsEvolving)
        {
            bool isStrong = evolveLevel >= 2;
            muzzleFactor = isStrong ? 2 : 1.5f;
            widthFactor = isStrong ? 4 : 3;
        }
        foreach (ShipBeam beam in Beams)
        {
            beam.width = 0.62f * widthFactor;
            beam.glow = playerCtrl.super ? 1.7f : 1;
            beam.arcRadius = playerCtrl.super ? 0.62f : 0;
            beam.muzzleSize = 0.9f * muzzleFactor;
        }
    }

    float LaserSize9(bool super)
    {
        if (super)
            return 1;
        return playerCtrl.super ? 1.11536f : 0.5f + 0.03846f * playerCtrl.levelBull;
    }

    public void SetLevelLaser10(bool super)
    {
        int level = LaserLevel(super);
        // Evolving enlarges only the muzzle: at level 10 the factor rises from 4 to 4.99.
        float muzzleFactor = 0.3f * level * (IsEvolving ? 1.33f : 1) + 1;
        foreach (ShipBeam beam in Beams)
        {
            beam.width = 0.14f * 2 * (0.07f * level + 0.6f);
            beam.muzzleSize = 0.16f * muzzleFactor;
            beam.impactSize = 0.3f * (0.12f * level + 1);
        }
    }
}
