namespace Vantorix.Game;

/// <summary>
/// Widens the lines of a weapon with the evolve level of its ship. The level is looked up whenever the weapon appears.
/// </summary>
public class EvolveLineWidths : Component
{
    public int OwnerShip;
    public LineRenderer[] Lines = [];
    public float[] WidthFactorsByLevel = [];

    protected override void OnEnable()
    {
        foreach (LineRenderer line in Lines)
            line.WidthFactor = WidthFactorsByLevel[BattleEquipment.EvolveStages[OwnerShip]];
    }
}
