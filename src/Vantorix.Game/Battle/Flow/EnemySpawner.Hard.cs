using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// What the harder difficulties of the campaign add: some enemies throw bombs, and laser bombs come from above.
/// </summary>
public partial class EnemySpawner
{
    /// <summary>Whether some enemies of this wave throw bombs.</summary>
    public bool HasBombThrowers;

    /// <summary>Whether laser bombs come with this wave.</summary>
    public bool HasLaserBombs;

    /// <summary>Index of the enemy that spawned last.</summary>
    int enemyIndex = -1;

    /// <summary>
    /// The sets of laser bombs by name: "data1" to "data5" for hard, and "data6" to "data10" for crazy.
    /// </summary>
    static Dictionary<string, LaserBombData[]>? laserBombSets;

    static bool IsHardCampaign =>
        BattleManager.Instance.GetModeId() == BattleModeId.Campaign
        && CurrentBattle.CampaignDifficulty is CampaignDifficulty.Hard or CampaignDifficulty.Crazy;

    /// <summary>
    /// Lets the next enemy to spawn throw bombs if it is the first of the wave, or the one near its middle.
    /// </summary>
    public void TryMakeBombThrower(EnemyData enemy)
    {
        enemyIndex++;
        int middle = Math.Max(1, Data.Enemies.Count / 2 - 1);
        if (enemyIndex != 0 && enemyIndex != middle)
            return;
        if (!IsHardCampaign || LevelManager.Instance.Level is < 6 or > 100)
            return;
        bool isCrazy = CurrentBattle.CampaignDifficulty == CampaignDifficulty.Crazy;
        enemy.IsShooter = enemy.IsBomber = true;
        enemy.HasDangerZoneBombs = isCrazy;
        enemy.FireStartDelay = isCrazy ? 1 : GameRandom.Range(1, 3);
        enemy.FireInterval = GameRandom.Range(3, 5);
        enemy.BulletSpeed = GameRandom.Range(4, 6);
    }

    public void AddLaserBombs()
    {
        if (!HasLaserBombs || !IsHardCampaign || !Templates.Exists("BombLaser"))
            return;
        bool isCrazy = CurrentBattle.CampaignDifficulty == CampaignDifficulty.Crazy;
        int set = isCrazy ? GameRandom.Range(6, 11) : GameRandom.Range(1, 6);
        int minExtraDelay = isCrazy ? -1 : 1;
        foreach (LaserBombData laser in ReadLaserBombSets().GetValueOrDefault("data" + set, []))
        {
            if (TrapManager.TryAvoidTrap())
                continue;
            float delay = laser.StartDelay + GameRandom.Range(minExtraDelay, 5);
            SpawnLaserBomb(delay, laser.PositionX);
        }
    }

    void SpawnLaserBomb(float delay, float positionX)
    {
        LaserBomb laser = Pools.Spawn<LaserBomb>("BombLaser", new Vector2(positionX, 0), Transform.Rotation);
        laser.StartDelay = Math.Max(0, delay);
        laser.StartCountdown();
    }

    public static Dictionary<string, LaserBombData[]> ReadLaserBombSets()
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
