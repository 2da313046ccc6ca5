namespace Vantorix.Game;

/// <summary>Shows the energy that a match or race costs, next to any other price.</summary>
public sealed class MatchEnergy : Component
{
    public Text txtCost = null!;

    protected override void Start() => txtCost.Value = Number(ItemManager.costEnergyPVP);
}
