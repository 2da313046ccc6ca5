namespace Vantorix.Game;

/// <summary>How runs that play themselves differ from a player's. Lucky enemies come only where this says so.</summary>
public sealed class UniverseXAutoTestConfig
{
    public bool randomSkill = true, spawnSkill = true, spawnLucky = true;

    public static UniverseXAutoTestConfig Instance => Assets.Data<UniverseXAutoTestConfig>("UniverseX/AutoTest") ?? new();
}
