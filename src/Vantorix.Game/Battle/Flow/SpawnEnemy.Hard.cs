/*
 * Adds bomb throwers and laser bombs to campaign waves on Hard and Crazy; elsewhere both entry
 * points change nothing. StartSpawn calls AttachRocket once, which picks a random set from the
 * cached JSON data and starts its lasers. If attachBomb is set, SpawnOne passes each enemy to
 * ModifyLevelHard just before it spawns, and counters on the spawner decide which ones become
 * throwers.
 */
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// What the harder difficulties of the campaign add: some enemies throw bombs, and laser bombs come from above.
/// </summary>
public partial class SpawnEnemy
{
    /// <summary>Whether this wave gets bomb throwers and laser bombs.</summary>
    public bool attachBomb;
    public bool attachRocket;
    public int totalEnemyModifiedHard = 2;
    public int totalEnemyModifiedCrazy = 2;

    int doneModify = -1;
    int nextEnemy;
    int nextEnemyDifficult;

    static Dictionary<string, DataBombLaser[]>? rockets;

    static bool isCampaign => GameManager.Instance.GetGameMode() == GamePlayMode.Campaign;

    /// <summary>Turns enemies at regular intervals into bomb throwers, up to the limit of the difficulty.</summary>
    public void ModifyLevelHard(EnemyObject ene)
    {
        // Counts calls from zero, even those that change nothing, because nextEnemy is a position
        // in the spawn order.
        doneModify++;
        CampaignDifficulty difficulty = GameManager.CampaignDifficulty;
        int total = difficulty == CampaignDifficulty.Hard ? totalEnemyModifiedHard : totalEnemyModifiedCrazy;
        if (
            doneModify != nextEnemy
            || !isCampaign
            || difficulty is not (CampaignDifficulty.Hard or CampaignDifficulty.Crazy)
            || LevelManager.Instance.level is < 6 or > 100
            || nextEnemyDifficult >= total
        )
            return;
        ene.isFire = ene.isFireBomb = true;
        ene.isDeadZone = difficulty == CampaignDifficulty.Crazy;
        ene.delayStartFire = difficulty == CampaignDifficulty.Crazy ? 1 : Rng.Range(1, 3);
        ene.timeLoop = Rng.Range(3, 5);
        ene.speedBullet = Rng.Range(4, 6);
        nextEnemyDifficult++;
        // With 20 enemies and a total of 2, the step is 20 / 2 - 1 = 9, so the calls at 0 and 9
        // are changed. The minimum of 1 keeps nextEnemy ahead of doneModify in small waves.
        if (total >= 2)
            nextEnemy += Math.Max(1, data.Enemies.Count / total - 1);
    }

    public void AttachRocket()
    {
        CampaignDifficulty difficulty = GameManager.CampaignDifficulty;
        if (
            !attachRocket
            || !isCampaign
            || difficulty is not (CampaignDifficulty.Hard or CampaignDifficulty.Crazy)
            || !Templates.Exists("BombLaser")
        )
            return;
        int set = difficulty == CampaignDifficulty.Hard ? Rng.Range(1, 6) : Rng.Range(6, 11);
        foreach (DataBombLaser laser in ReadDataRocket().GetValueOrDefault("data" + set, []))
        {
            if (!TrapManager.CheckTrapAvoid())
                SpawnRocket(
                    laser.timeDelayStart + Rng.Range(difficulty == CampaignDifficulty.Hard ? 1 : -1, 5),
                    laser.positionX
                );
        }
    }

    void SpawnRocket(float timeDelaySpawn, float positionX)
    {
        BombLaser laser = Pools.Spawn<BombLaser>("BombLaser", new Vector2(positionX, 0), Transform.Rotation);
        // On Crazy the random offset can be negative, which could push a short delay below zero.
        laser.timeDelayStart = Math.Max(0, timeDelaySpawn);
        laser.StartBomb();
    }

    public static Dictionary<string, DataBombLaser[]> ReadDataRocket()
    {
        // The result is shared by all spawners. Missing or malformed data is cached as an empty
        // dictionary too, so a parse error is logged once and no lasers come.
        if (rockets != null)
            return rockets;
        string text = Assets.Text("01 FendrelJson/DataRocket") ?? "{}";
        try
        {
            return rockets = JsonSerializer.Deserialize<Dictionary<string, DataBombLaser[]>>(text) ?? [];
        }
        catch (JsonException error)
        {
            Log.Error("01 FendrelJson/DataRocket: " + error.Message);
            return rockets = [];
        }
    }
}
