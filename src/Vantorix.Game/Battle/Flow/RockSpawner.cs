using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Spawns the rocks of a wave. The wave ends when they are gone, or after six seconds of play since the last one came.
/// </summary>
public partial class RockSpawner : BaseSpawner
{
    const float MaxTailSeconds = 6;
    const float FirstCheckDelay = 3;
    const float CheckInterval = 0.5f;

    /// <summary>While rocks are still falling, not more light enemies than this come with them.</summary>
    const int MaxEnemiesBesideRocks = 7;

    /// <summary>
    /// From this campaign level on, some creatures fly among the rocks of each wave. On the higher difficulties, each
    /// of them fires once.
    /// </summary>
    const int FirstCreatureLevel = 40;
    const int MaxCreatures = 3;

    /// <summary>Centre of the line from which the rocks fall.</summary>
    public Vector2 SpawnLineCenter = new(0, 7.2f);

    int unspawnedCount;
    bool hasStarted;
    bool hasSpawnedAll;

    /// <summary>Seconds since the wave has started.</summary>
    float elapsed;

    /// <summary>Seconds of play since the last rock came.</summary>
    float secondsSinceLastRock;

    public override bool IsFullySpawned => hasSpawnedAll;

    public override int ReinforcementThreshold
    {
        get
        {
            if (!hasStarted)
                return PreWaveThreshold;
            return hasSpawnedAll
                ? base.ReinforcementThreshold
                : Math.Min(MaxEnemiesBesideRocks, base.ReinforcementThreshold);
        }
    }

    public override void StartSpawning()
    {
        hasStarted = true;
        elapsed = 0;
        unspawnedCount = Data.Rocks.Count;
        if (unspawnedCount == 0)
        {
            Log.Error($"The rock wave \"{WaveDataName}\" has no rocks");
            GameObject.Destroy();
        }
        foreach (RockData rock in Data.Rocks)
            StartRoutine(Spawn(rock));
        BackgroundRocks.SpawnFor(Data.Rocks.Select(static rock => rock.SpawnDelay).DefaultIfEmpty().Max());
    }

    /// <summary>
    /// Drops a rock when it is due. If there is no ship at that moment, the rock comes after the revival.
    /// </summary>
    IEnumerator Spawn(RockData rock)
    {
        while (BattleManager.State == BattleState.ShipLost)
            yield return null;
        yield return Wait.Seconds(rock.SpawnDelay);
        if (BattleManager.State == BattleState.ShipLost)
        {
            while (BattleManager.State == BattleState.ShipLost)
                yield return null;
            yield return Wait.Seconds(GetDelayAfterRevival(rock));
        }
        if (rock.CanDropPickup || !LosingStreakHelp.ShouldSkipHazard)
            DropRock(rock);
        unspawnedCount--;
        if (unspawnedCount > 0)
            yield break;
        hasSpawnedAll = true;
        CallRepeatedly(nameof(EndIfCleared), FirstCheckDelay, CheckInterval);
    }

    /// <summary>
    /// Returns the delay of a rock that was due before the revival. It comes 2 seconds late, or at once if the revival
    /// took longer.
    /// </summary>
    float GetDelayAfterRevival(RockData rock)
    {
        const float SecondsLate = 2;
        return Math.Max(0, rock.SpawnDelay - (elapsed - SecondsLate));
    }

    /// <summary>Spawns a creature together with a rock, but on the other side of the field.</summary>
    void SpawnCreature(RockData rock)
    {
        Vector2 position = SpawnLineCenter + Angles.ToDirection(Transform.Rotation) * -rock.X;
        Rock creature = Templates.Create("Enemies/RockCreature", position, Transform.Rotation).Get<Rock>()!;
        creature.ApplyWaveData(
            new()
            {
                Size = Rock.SmallestSize,
                Health = 2 * rock.Health,
                Speed = 2 * rock.Speed * LosingStreakHelp.RockSpeedFactor,
                ScoreForKill = rock.ScoreForKill,
            }
        );
        creature.CanCreatureFire = CurrentBattle.CampaignDifficulty != Difficulties.Normal;
    }

    void DropRock(RockData rock)
    {
        BattleMode mode = BattleMode.Current;
        int rocksPerCreature = Math.Max(1, Data.Rocks.Count / MaxCreatures);
        bool hasCreatures = mode.CampaignLevel >= FirstCreatureLevel;
        bool isFirstRock = unspawnedCount == Data.Rocks.Count;
        if (hasCreatures && !isFirstRock && unspawnedCount % rocksPerCreature == 0)
            SpawnCreature(rock);
        Vector2 position = SpawnLineCenter + Angles.ToDirection(Transform.Rotation) * rock.X;
        Rock? droppedRock = Pools.Spawn(mode.RockTemplate, position, Transform.Rotation).Get<Rock>();
        RockData adapted = rock.Copy();
        mode.AdaptRock(adapted);
        adapted.Speed *= LosingStreakHelp.RockSpeedFactor;
        droppedRock?.SetHasPowerUp(rock.HasPowerUp);
        droppedRock?.ApplyWaveData(adapted);
    }

    public void EndIfCleared()
    {
        if (BattleManager.State == BattleState.Playing && Battlefield.Rocks.Count == 0)
            EndWave();
    }

    void EndWave()
    {
        CancelCalls();
        hasSpawnedAll = false;
        HellMap.StartNextWaveIn(Transform.Parent);
        GameObject.Destroy();
    }

    protected override void Update()
    {
        if (hasStarted)
            elapsed += Time.Delta;
        if (!hasSpawnedAll || BattleManager.State != BattleState.Playing)
            return;
        secondsSinceLastRock += Time.Delta;
        if (secondsSinceLastRock >= MaxTailSeconds)
            EndWave();
    }
}
