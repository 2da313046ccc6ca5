/*
 * Holds the ship's temperature, initially 50, and its goo, initially 0. Each frame, Update handles
 * temperature before LateUpdate applies both.
 */
namespace Vantorix.Game;

public partial class Player
{
    public TemperatureState tempState;

    [Unbuilt("temperature")]
    public float temperature { get; set; } = 50;

    [Unbuilt("temperature")]
    public void AddTempInFrame(float delta) { }

    [Unbuilt("goo")]
    public float gooAmount { get; set; }

    [Unbuilt("goo")]
    public void AddGooInFrame(float delta) { }

    [Unbuilt("movement freeze")]
    public void BeFrozenMove() { }
}
