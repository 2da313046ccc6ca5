using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// What the harder difficulties of the campaign add to a wave: some enemies throw bombs, and laser bombs come from
/// above.
/// </summary>
sealed class HardCampaignBombs
{
    // The sets of laser bombs are called "data1" to "data10". The first five are for hard, the others for crazy.
    const int FirstHardSet = 1;
    const int FirstCrazySet = 6;
    const int SetsPerDifficulty = 5;

    /// <summary>The sets of laser bombs, by name.</summary>
    static Dictionary<string, LaserBombData[]>? laserBombSets;

    /// <summary>Index of the enemy that spawned last.</summary>
    int enemyIndex = -1;

    static bool IsHardCampaign =>
        BattleManager.Instance.Mode.CampaignLevel > 0
        && CurrentBattle.CampaignDifficulty is Difficulties.Hard or Difficulties.Crazy;

    /// <summary>
    /// Lets the next enemy to spawn throw bombs if it is the first of the wave, or the one near its middle.
    /// </summary>
    /// <param name="enemiesInWave">Number of enemies in the whole wave.</param>
    public void MakeThrowerIfDue(EnemyData enemy, int enemiesInWave)
    {
        enemyIndex++;
        int middle = Math.Max(1, enemiesInWave / 2 - 1);
        if (enemyIndex != 0 && enemyIndex != middle)
            return;
        if (!IsHardCampaign || LevelManager.Instance.Level is < 6 or > 100)
            return;
        bool isCrazy = CurrentBattle.CampaignDifficulty == Difficulties.Crazy;
        enemy.IsShooter = enemy.IsBomber = true;
        enemy.HasDangerZoneBombs = isCrazy;
        enemy.FireStartDelay = isCrazy ? 1 : GameRandom.Range(1, 3);
        enemy.FireInterval = GameRandom.Range(3, 5);
        enemy.BulletSpeed = GameRandom.Range(4, 6);
    }

    /// <summary>Spawns a random set of laser bombs.</summary>
    public static void SpawnLaserBombs()
    {
        if (!IsHardCampaign || !Templates.Exists("LaserBomb"))
            return;
        bool isCrazy = CurrentBattle.CampaignDifficulty == Difficulties.Crazy;
        int firstSet = isCrazy ? FirstCrazySet : FirstHardSet;
        int set = GameRandom.Range(firstSet, firstSet + SetsPerDifficulty);
        // On crazy, a bomb can even come a second earlier than its set says.
        int minExtraDelay = isCrazy ? -1 : 1;
        foreach (LaserBombData bomb in ReadSets().GetValueOrDefault("data" + set, []))
        {
            if (TrapManager.TryAvoidTrap())
                continue;
            float delay = bomb.StartDelay + GameRandom.Range(minExtraDelay, 5);
            SpawnLaserBomb(delay, bomb.PositionX);
        }
    }

    static void SpawnLaserBomb(float delay, float positionX)
    {
        LaserBomb bomb = Pools.Spawn<LaserBomb>("LaserBomb", new Vector2(positionX, 0));
        bomb.StartDelay = Math.Max(0, delay);
        bomb.StartCountdown();
    }

    static Dictionary<string, LaserBombData[]> ReadSets()
    {
        if (laserBombSets != null)
            return laserBombSets;
        const string File = "Tables/LaserBombs";
        laserBombSets = [];
        try
        {
            string text = Assets.ReadText(File) ?? "{}";
            laserBombSets = JsonSerializer.Deserialize<Dictionary<string, LaserBombData[]>>(text) ?? [];
        }
        catch (JsonException error)
        {
            Log.Error($"{File}: {error.Message}");
        }
        return laserBombSets;
    }
}
