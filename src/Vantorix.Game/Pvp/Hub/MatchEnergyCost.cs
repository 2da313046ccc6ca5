namespace Vantorix.Game;

/// <summary>Shows the energy that a match or race costs, next to any other price.</summary>
public sealed class MatchEnergyCost : Component
{
    public Text CostText = null!;

    protected override void Start() => CostText.Value = FormatNumber(PlayerEnergy.PvpCost);
}
