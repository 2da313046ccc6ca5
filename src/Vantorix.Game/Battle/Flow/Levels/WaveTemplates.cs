using System.Globalization;

namespace Vantorix.Game;

/// <summary>Creates wave objects by name: from a template if there is one, otherwise from the level library.</summary>
public static class WaveTemplates
{
    /// <summary>Seconds until a ring of enemies starts to turn. By then all of them are in place.</summary>
    const float RingStartDelay = 8;

    /// <summary>Seconds that an enemy stays in its slot between two flights at the ship.</summary>
    const float AttackInterval = 14;

    /// <summary>Returns null if there is no wave of that name.</summary>
    public static GameObject? Create(string name)
    {
        if (Templates.Exists(name))
            return Templates.Create(name);
        if (!TryParse(name, out int level, out int wave))
            return null;
        WavePlan plan = LevelLibrary.GetPlan(level, wave);
        if (plan.HellGroup != "")
        {
            float health = LevelLibrary.GetStrength(level, wave) * plan.Toughness;
            GameObject group = PlacedWave.Create(plan.HellGroup, health);
            AddTraps(group, plan);
            group.Get<PlacedWave>()!.Hide();
            return group;
        }
        GameObject spawner = new(name, active: false);
        string dataName = $"{level}-{wave}";
        if (plan.Formations.Length == 0)
            spawner.Add<RockSpawner>().WaveDataName = dataName;
        else
            SetUpSpawner(spawner.Add<EnemySpawner>(), dataName, plan);
        AddTraps(spawner, plan);
        spawner.SetActive(true);
        return spawner;
    }

    static void AddTraps(GameObject wave, WavePlan plan)
    {
        if (plan.Traps.Length > 0)
            wave.Add<WaveTraps>().Traps = plan.Traps;
    }

    static void SetUpSpawner(EnemySpawner spawner, string dataName, WavePlan plan)
    {
        spawner.WaveDataName = dataName;
        spawner.HasBombThrowers = true;
        ApplyOptions(spawner, plan);
    }

    /// <summary>Applies the options that concern the wave as a whole.</summary>
    internal static void ApplyOptions(EnemySpawner spawner, WavePlan plan)
    {
        spawner.HasLaserBombs = plan.HasLaserBombs;
        spawner.HasSupportGunship = plan.HasSupportGunship;
        spawner.ShouldSwapPlaces = plan.MoveName == "ring";
        spawner.SecondsBeforeSwap = RingStartDelay;
        spawner.EscapePodCount = plan.EscapePodCount;
        spawner.SweepAxes = plan.SweepAxes;
        spawner.ShouldSway = true;
        spawner.SecondsBetweenRestlessJumps = AttackInterval;
    }

    /// <summary>
    /// Returns the data of a wave by name: from a data file if there is one, otherwise the library's wave "LEVEL-WAVE".
    /// </summary>
    public static WaveData Load(string dataName)
    {
        string enemyFile = "DataEnemy/" + dataName;
        string flightFile = "DataEnemy/Paths/" + dataName;
        string rockFile = "DataRockWave/" + dataName;
        WaveData data = new();
        if (Assets.ReadText(enemyFile) is { } enemies)
        {
            data.Enemies.AddRange(EnemyListReader.ReadEnemies(enemies, enemyFile));
            data.Flights.AddRange(EnemyListReader.ReadFlights(Assets.ReadText(flightFile) ?? "[]", flightFile));
            return data;
        }
        if (Assets.ReadText(rockFile) is { } rocks)
        {
            data.Rocks.AddRange(EnemyListReader.ReadRocks(rocks, rockFile));
            return data;
        }
        if (TryParse("Level" + dataName, out int level, out int wave))
            return LevelLibrary.BuildWave(level, wave);
        Log.Error($"There is no data for the wave \"{dataName}\"");
        return data;
    }

    /// <summary>Reads the numbers in a name of the form "LevelLEVEL-WAVE".</summary>
    internal static bool TryParse(string name, out int level, out int wave)
    {
        const string Prefix = "Level";
        level = wave = 0;
        if (!name.StartsWith(Prefix, StringComparison.Ordinal))
            return false;
        string[] halves = name[Prefix.Length..].Split('-');
        return halves.Length == 2
            && int.TryParse(halves[0], CultureInfo.InvariantCulture, out level)
            && int.TryParse(halves[1], CultureInfo.InvariantCulture, out wave)
            && level > 0
            && wave > 0;
    }
}
