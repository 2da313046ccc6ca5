namespace Vantorix.Game;

/// <summary>
/// Widens the lines of a weapon with the evolve stage of its ship. The stage is looked up whenever the weapon appears.
/// </summary>
public class EvolveLineWidths : Component
{
    public int OwnerShip;
    public LineRenderer[] Lines = [];
    public float[] WidthFactorsByStage = [];

    protected override void OnEnable()
    {
        foreach (LineRenderer line in Lines)
            line.WidthFactor = WidthFactorsByStage[BattleEquipment.EvolveStages[OwnerShip]];
    }
}
