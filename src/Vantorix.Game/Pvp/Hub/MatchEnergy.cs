namespace Vantorix.Game;

/// <summary>Stands wherever a match or a race begins: what it takes, whatever else it costs.</summary>
public sealed class MatchEnergy : Component
{
    public Text txtCost = null!;

    protected override void Start() => txtCost.Value = Number(ItemManager.costEnergyPVP);
}
