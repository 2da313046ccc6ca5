namespace Vantorix.Game;

/// <summary>How often a battle sends traps, how many kinds of them, and up to which wave.</summary>
public sealed record TrapSchedule(float MinInterval, float MaxInterval, int KindCount, int LastWave = int.MaxValue);
