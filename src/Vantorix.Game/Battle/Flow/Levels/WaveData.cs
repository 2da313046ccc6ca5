namespace Vantorix.Game;

/// <summary>All that a wave's spawner reads: enemies with their flights, or rocks.</summary>
public sealed class WaveData
{
    public List<EnemyObject> Enemies { get; } = [];
    public List<EnemyFlyObject> Flights { get; } = [];
    public List<StoneObject> Rocks { get; } = [];

    /// <summary>The next formation is called when only so many enemies are left, or after so many seconds.</summary>
    public int Few { get; init; }
    public float Patience { get; init; }

    public WaveGuest? Guest { get; init; }

    /// <summary>Light ones cross the field once fewer than that are about.</summary>
    public int Riders { get; init; } = 9;
    public WaveSky Sky { get; init; }

    /// <summary>What its guest's health is counted in.</summary>
    public float GuestStrength { get; init; }

    /// <summary>Without those who would come after so many.</summary>
    public WaveData First(int enemies)
    {
        int left = Math.Min(enemies, Enemies.Count);
        Enemies.RemoveRange(left, Enemies.Count - left);
        Flights.RemoveRange(left, Flights.Count - left);
        return this;
    }
}
