using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// What the harder difficulties of the campaign add: some enemies throw bombs, and laser bombs come from above.
/// </summary>
public partial class EnemySpawner
{
    /// <summary>Whether this wave gets bomb throwers and laser bombs.</summary>
    public bool HasBombThrowers;
    public bool HasLaserBombs;
    public int BombThrowersOnHard = 2;
    public int BombThrowersOnCrazy = 2;

    int enemyIndex = -1;
    int nextBombThrowerIndex;
    int bombThrowerCount;

    static Dictionary<string, BombLaserData[]>? laserBombSets;

    static bool IsCampaign => BattleManager.Instance.GetGameMode() == GamePlayMode.Campaign;

    /// <summary>Turns enemies at regular intervals into bomb throwers, up to the limit of the difficulty.</summary>
    public void TryMakeBombThrower(EnemyData ene)
    {
        enemyIndex++;
        CampaignDifficulty difficulty = BattleManager.CampaignDifficulty;
        int total = difficulty == CampaignDifficulty.Hard ? BombThrowersOnHard : BombThrowersOnCrazy;
        if (
            enemyIndex != nextBombThrowerIndex
            || !IsCampaign
            || difficulty is not (CampaignDifficulty.Hard or CampaignDifficulty.Crazy)
            || LevelManager.Instance.Level is < 6 or > 100
            || bombThrowerCount >= total
        )
            return;
        ene.IsShooter = ene.IsBomber = true;
        ene.HasDangerZoneBombs = difficulty == CampaignDifficulty.Crazy;
        ene.FireStartDelay = difficulty == CampaignDifficulty.Crazy ? 1 : GameRandom.Range(1, 3);
        ene.FireInterval = GameRandom.Range(3, 5);
        ene.BulletSpeed = GameRandom.Range(4, 6);
        bombThrowerCount++;
        if (total >= 2)
            nextBombThrowerIndex += Math.Max(1, Data.Enemies.Count / total - 1);
    }

    public void AddLaserBombs()
    {
        CampaignDifficulty difficulty = BattleManager.CampaignDifficulty;
        if (
            !HasLaserBombs
            || !IsCampaign
            || difficulty is not (CampaignDifficulty.Hard or CampaignDifficulty.Crazy)
            || !Templates.Exists("BombLaser")
        )
            return;
        int set = difficulty == CampaignDifficulty.Hard ? GameRandom.Range(1, 6) : GameRandom.Range(6, 11);
        foreach (BombLaserData laser in ReadLaserBombSets().GetValueOrDefault("data" + set, []))
        {
            if (!TrapManager.TryAvoidTrap())
                SpawnLaserBomb(
                    laser.StartDelay + GameRandom.Range(difficulty == CampaignDifficulty.Hard ? 1 : -1, 5),
                    laser.PositionX
                );
        }
    }

    void SpawnLaserBomb(float timeDelaySpawn, float positionX)
    {
        BombLaser laser = Pools.Spawn<BombLaser>("BombLaser", new Vector2(positionX, 0), Transform.Rotation);
        laser.StartDelay = Math.Max(0, timeDelaySpawn);
        laser.StartCountdown();
    }

    public static Dictionary<string, BombLaserData[]> ReadLaserBombSets()
    {
        if (laserBombSets != null)
            return laserBombSets;
        string text = Assets.ReadText("01 FendrelJson/DataRocket") ?? "{}";
        try
        {
            return laserBombSets = JsonSerializer.Deserialize<Dictionary<string, BombLaserData[]>>(text) ?? [];
        }
        catch (JsonException error)
        {
            Log.Error("01 FendrelJson/DataRocket: " + error.Message);
            return laserBombSets = [];
        }
    }
}
