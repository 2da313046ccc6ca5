/*
 * Runs one endless routine, in endless, tournament or later campaign play, that waits a random
 * time, rolls a small chance and spawns the prize enemy, until the stored count passes its limit.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Occasionally sends an enemy with a prize across the screen.</summary>
public sealed class SpawnLucky : Component
{
    const int FirstLevel = 30;
    const int MaxCollected = 6;
    const int SpawnPercent = 5;

    public int random;
    public int randomTime;

    protected override void Start()
    {
        GameManager battle = GameManager.Instance;
        if (
            battle.endless
            || battle.isTournament
            || (battle.GetGameMode() == GamePlayMode.Campaign && GameManager.levelScene >= FirstLevel)
        )
            StartRoutine(SpawnLuckyEnemies());
    }

    IEnumerator SpawnLuckyEnemies()
    {
        while (true)
        {
            if (GameManager.state == GameManager.State.GameOver)
                yield return null;
            if (ItemManager.GetCollectLucky() > MaxCollected)
                yield break;
            randomTime = Rng.Range(50, 200);
            yield return Wait.Seconds(randomTime);
            // While this dialog is open, the turn is lost and a whole new wait begins.
            if (UIGameplay.instance.Shows(screen => screen.dialogSaveMe))
                continue;
            random = Rng.Range(0, 100);
            // Only rolls below 5 spawn, so most waits end with nothing.
            if (random >= SpawnPercent || !Templates.Exists("EnemyLucky"))
                continue;
            Pools.Spawn("EnemyLucky", Transform.Position, Transform.Rotation);
            // Counts the enemy when it appears, whether or not the player destroys it.
            ItemManager.AddCollectLucky(1);
        }
    }
}
