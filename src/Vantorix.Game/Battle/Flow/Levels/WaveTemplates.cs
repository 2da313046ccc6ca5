using System.Globalization;

namespace Vantorix.Game;

/// <summary>Creates wave objects by name: from a template if there is one, otherwise from the level library.</summary>
public static class WaveTemplates
{
    /// <summary>Seconds until a ring of enemies starts to move. By then all of them are in place.</summary>
    const float SecondsBeforeRingMoves = 8;

    /// <summary>Seconds that an enemy stays in its slot between two flights at the ship.</summary>
    const float SecondsBetweenRestlessJumps = 14;

    /// <summary>Returns null if there is no wave of that name.</summary>
    public static GameObject? Create(string name)
    {
        if (Templates.Exists(name))
            return Templates.Create(name);
        return TryParse(name, out int level, out int wave) ? CreateCampaignWave(name, level, wave) : null;
    }

    static GameObject CreateCampaignWave(string name, int level, int wave)
    {
        WavePlan plan = LevelLibrary.GetPlan(level, wave);
        if (plan.PlacedGroup != "")
            return CreatePlacedWave(plan, LevelLibrary.GetStrength(level, wave));
        GameObject waveObject = new(name, active: false);
        string dataName = $"{level}-{wave}";
        if (plan.Formations.Length == 0)
            waveObject.Add<RockSpawner>().WaveDataName = dataName;
        else
            SetUpSpawner(waveObject.Add<EnemySpawner>(), dataName, plan);
        AddTraps(waveObject, plan);
        waveObject.SetActive(true);
        return waveObject;
    }

    /// <summary>Creates a wave whose enemies have fixed places instead of formations.</summary>
    static GameObject CreatePlacedWave(WavePlan plan, float strength)
    {
        GameObject waveObject = PlacedWave.Create(plan.PlacedGroup, strength * plan.Toughness);
        AddTraps(waveObject, plan);
        waveObject.Get<PlacedWave>()!.Hide();
        return waveObject;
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
        spawner.IsRing = plan.Move == SlotMove.Ring;
        spawner.SecondsBeforeRingMoves = SecondsBeforeRingMoves;
        spawner.EscapePodCount = plan.EscapePodCount;
        spawner.SweepAxes = plan.SweepAxes;
        spawner.ShouldSway = true;
        spawner.SecondsBetweenRestlessJumps = SecondsBetweenRestlessJumps;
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
        if (TryParseDataName(dataName, out int level, out int wave))
            return LevelLibrary.BuildWave(level, wave);
        Log.Error($"There is no data for the wave \"{dataName}\"");
        return data;
    }

    /// <summary>Reads the numbers in the name of a wave object, "LevelLEVEL-WAVE".</summary>
    static bool TryParse(string name, out int level, out int wave)
    {
        const string Prefix = "Level";
        level = wave = 0;
        return name.StartsWith(Prefix, StringComparison.Ordinal)
            && TryParseDataName(name[Prefix.Length..], out level, out wave);
    }

    /// <summary>Reads the numbers in the name of a wave's data, "LEVEL-WAVE".</summary>
    internal static bool TryParseDataName(string dataName, out int level, out int wave)
    {
        level = wave = 0;
        string[] halves = dataName.Split('-');
        return halves.Length == 2
            && int.TryParse(halves[0], CultureInfo.InvariantCulture, out level)
            && int.TryParse(halves[1], CultureInfo.InvariantCulture, out wave)
            && level > 0
            && wave > 0;
    }
}
