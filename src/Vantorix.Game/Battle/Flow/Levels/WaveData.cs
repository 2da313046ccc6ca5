namespace Vantorix.Game;

/// <summary>All that a wave's spawner reads: enemies with their flights, or rocks.</summary>
public sealed class WaveData
{
    public List<EnemyObject> Enemies { get; } = [];
    public List<EnemyFlyObject> Flights { get; } = [];
    public List<StoneObject> Rocks { get; } = [];

    public bool IsRockWave => Rocks.Count > 0;
}
