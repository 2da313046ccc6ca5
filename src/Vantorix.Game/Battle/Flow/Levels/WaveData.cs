namespace Vantorix.Game;

/// <summary>The data from which a wave is spawned: enemies with their flights, or rocks.</summary>
public sealed class WaveData
{
    public List<EnemyData> Enemies { get; } = [];
    public List<FlightData> Flights { get; } = [];
    public List<RockData> Rocks { get; } = [];

    /// <summary>The next formation comes when only this many enemies are left.</summary>
    public int NextFormationThreshold { get; init; }

    /// <summary>Seconds after which it comes in any case.</summary>
    public float NextFormationDelay { get; init; }

    public SpecialEnemy? SpecialEnemy { get; init; }

    /// <summary>Light enemies cross the field when fewer than this many enemies are present.</summary>
    public int ReinforcementThreshold { get; init; } = 9;
    public WaveSky Sky { get; init; }

    /// <summary>Base value for the health of the special enemy.</summary>
    public float SpecialEnemyStrength { get; init; }

    /// <summary>Removes all but the first enemies, and returns the same object.</summary>
    public WaveData KeepFirst(int count)
    {
        int kept = Math.Min(count, Enemies.Count);
        Enemies.RemoveRange(kept, Enemies.Count - kept);
        Flights.RemoveRange(kept, Flights.Count - kept);
        return this;
    }
}
