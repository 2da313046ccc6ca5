namespace Vantorix.Game;

/// <summary>Creates the object of a level, which carries the <see cref="LevelManager"/>.</summary>
static class LevelLoader
{
    /// <summary>
    /// Creates a level from its template. If the template is missing, it logs an error and the battle has no waves.
    /// </summary>
    public static GameObject? CreateFromTemplate(string path)
    {
        if (!Templates.Exists(path))
        {
            Log.Error($"The level {path} does not exist.");
            return null;
        }
        return Templates.Create(path);
    }

    /// <summary>Creates a campaign level. Few have a template, because the level library defines their waves.</summary>
    public static void CreateCampaignLevel(int level)
    {
        string name = "Level" + level;
        if (Templates.Exists(name))
        {
            Templates.Create(name);
            return;
        }
        GameObject levelObject = new(name, active: false);
        LevelManager levelManager = levelObject.Add<LevelManager>();
        levelManager.Level = level;
        levelManager.WaveCount = LevelLibrary.GetWaveCount(level);
        GameObject prizeCarriers = new("Lucky", parent: levelObject.Transform);
        prizeCarriers.Transform.Position = new Vector2(0, 5);
        prizeCarriers.Add<PrizeCarrierSpawner>();
        levelObject.Add<ReinforcementSender>();
        levelObject.SetActive(true);
    }

    /// <summary>Creates a level for a mode that generates the waves itself.</summary>
    /// <param name="reinforcements">
    /// The light enemies that cross the field before a given wave; null if the mode sends its own.
    /// </param>
    public static void CreateGeneratedLevel(int level, int waveCount, Func<int, WaveData>? reinforcements = null)
    {
        GameObject levelObject = new("Waves", active: false);
        LevelManager levelManager = levelObject.Add<LevelManager>();
        levelManager.Level = level;
        levelManager.WaveCount = waveCount;
        if (reinforcements != null)
            levelObject.Add<ReinforcementSender>().GroupForWave = reinforcements;
        levelObject.SetActive(true);
    }
}
