namespace Vantorix.Game;

/// <summary>A drone beside the ship.</summary>
[Unbuilt("drones")]
public partial class MiniShipController : Component
{
    public int levelPower;
    public int posOrder;

    /// <summary>Seconds until it leaves.</summary>
    public float timeLife;

    public void CheckState() { }

    /// <summary>Its time begins anew.</summary>
    public void CalculatorDroneTime() { }
}
