/*
 * Drops the rocks of a wave and decides when the wave is over. StartSpawn starts one Spawn routine
 * per rock, so the delays run in parallel rather than one after another. The routines share count,
 * and the one that brings it to zero sets startCheckEnd. From then on two paths lead to End:
 * CheckDestroy polls for an empty field, and Update runs a time limit.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Spawns the rocks of a wave. The wave ends when they are gone, or after six seconds of play since the last one came.
/// </summary>
public partial class SpawnRock : BaseSpawner
{
    const float MaxTailSeconds = 6;
    const float FirstCheckDelay = 3;
    const float CheckInterval = 0.5f;

    /// <summary>Centre of the line from which the rocks fall.</summary>
    public Vector2 posSpawn = new(0, 7.2f);

    public int hpBonus;
    public int levelEndless;
    public Stone? stone;

    /// <summary>
    /// Rocks whose routine has not finished yet. A rock that is skipped is counted down too,
    /// otherwise the wave would not reach its end phase.
    /// </summary>
    int count;
    bool checkTime;
    bool startCheckEnd;
    float elapsed;
    float sec;

    public override bool IsFullySpawned => startCheckEnd;

    /// <summary>While rocks are still falling, fewer light enemies are sent.</summary>
    public override int OutriderThreshold
    {
        get
        {
            if (!checkTime)
                return PreWaveThreshold;
            return startCheckEnd ? base.OutriderThreshold : Math.Min(7, base.OutriderThreshold);
        }
    }

    public override void StartSpawn()
    {
        // Has to come before the first drop, because HealthOf reads the bonus that this stores.
        CheckCustomizeHP();
        checkTime = true;
        elapsed = 0;
        count = data.Rocks.Count;
        if (count == 0)
        {
            Log.Error($"The rock wave \"{nameData}\" has no rocks");
            GameObject.Destroy();
        }
        foreach (StoneObject rock in data.Rocks)
            StartRoutine(Spawn(rock));
        // Destroy does not leave the method, so an empty wave gets here too. DefaultIfEmpty then
        // supplies a 0, as Max could throw on an empty sequence.
        BackgroundRocks.SpawnFor(data.Rocks.Select(static rock => rock.delayTime).DefaultIfEmpty().Max());
    }

    /// <summary>
    /// Integer division makes the endless bonus grow in steps. With a range of 2, wave 9 gives 2 *
    /// 4 = 8, and wave 25 gives 2 * 4 + 8 = 16.
    /// </summary>
    public void CheckCustomizeHP()
    {
        GameManager battle = GameManager.Instance;
        int wave = LevelManager.Instance.countWave;
        int range = battle.Mode.PowerRange;
        if (battle.multiPlayer || battle.fourPvP)
            PVPDifficultController.ChangePVPConfigHPAndSpeed(wave, range - 1, out hpBonus, out levelEndless);
        else if (battle.endless)
            hpBonus = wave > 9 ? wave / 10 * (range + 2) + 4 * range : range * (wave / 2);
    }

    /// <summary>Rocks that are due while the ship is lost fall after it is revived.</summary>
    IEnumerator Spawn(StoneObject rock)
    {
        while (GameManager.state == GameManager.State.GameOver)
            yield return null;
        yield return Wait.Seconds(rock.delayTime);
        if (GameManager.state == GameManager.State.GameOver)
        {
            while (GameManager.state == GameManager.State.GameOver)
                yield return null;
            // Waits only for the rest of the delay. With a delayTime of 10, elapsed at 15 and
            // timeGameOver at 4, 9 seconds are taken off and 1 is left.
            yield return Wait.Seconds(Math.Max(0, rock.delayTime - (elapsed - GameManager.timeGameOver - 2)));
        }
        if (rock.isDrop || !LevelDifficultController.SkipsHazard)
            Drop(rock);
        if (--count > 0)
            yield break;
        startCheckEnd = true;
        InvokeRepeating(nameof(CheckDestroy), FirstCheckDelay, CheckInterval);
    }

    /// <summary>
    /// From this campaign level on, two or three creatures fly among the rocks of each wave. On the higher
    /// difficulties, each of them fires once.
    /// </summary>
    const int FirstLevelOfCreatures = 40;
    const int MaxCreatures = 3;

    void SpawnCreature(StoneObject rock)
    {
        // On the opposite side of the rock that it comes with.
        Vector2 position = posSpawn + Angles.Direction(Transform.Rotation) * -rock.x;
        Stone creature = Templates.Create("Pluvet", position, Transform.Rotation).Get<Stone>()!;
        creature.SetInfo(
            new()
            {
                type = Stone.Small,
                hp = 2 * HealthOf(rock.hp),
                speed = 2 * rock.speed * LevelDifficultController.RockPace,
                point = rock.point,
            }
        );
        creature.pluvetFire = GameManager.CampaignDifficulty != CampaignDifficulty.Medium;
    }

    void Drop(StoneObject rock)
    {
        // Spawn lowers count after this call, so the first rock to fall brings no creature. With
        // 10 rocks the spacing is 10 / 3 = 3, and creatures come at counts 9, 6 and 3. Max avoids
        // a division by zero for one or two rocks.
        int rocksPerCreature = Math.Max(1, data.Rocks.Count / MaxCreatures);
        if (
            GameManager.Instance.isCampaign
            && GameManager.levelScene >= FirstLevelOfCreatures
            && count < data.Rocks.Count
            && count % rocksPerCreature == 0
        )
            SpawnCreature(rock);
        string template = ItemManager.isSpecialMode ? "StoneSpecial" : "Rock";
        Vector2 position = posSpawn + Angles.Direction(Transform.Rotation) * rock.x;
        stone = Pools.Spawn(template, position, Transform.Rotation).Get<Stone>();
        StoneObject adapted = rock.Copy();
        adapted.hp = HealthOf(rock.hp);
        adapted.speed *= LevelDifficultController.RockPace;
        stone?.SetHasPower(rock.hasPower);
        stone?.SetInfo(adapted);
    }

    /// <summary>
    /// In matches, hpBonus is a minimum, and from 10 hp on, twice the bonus is the limit. With a
    /// bonus of 20, 5 becomes 20, 30 stays, and 100 becomes 40.
    /// </summary>
    int HealthOf(int hp)
    {
        GameManager battle = GameManager.Instance;
        if (!battle.multiPlayer && !battle.fourPvP)
            return battle.endless ? hp + hpBonus : hp;
        int health = Math.Max(hp, hpBonus);
        return hp >= 10 ? Math.Min(health, 2 * hpBonus) : health;
    }

    public void CheckDestroy()
    {
        if (GameManager.state == GameManager.State.Playing && GameManager.aliveStones.Count == 0)
            End();
    }

    void End()
    {
        // Stops the polling, while clearing startCheckEnd stops the time limit in Update, so
        // neither can call End again.
        CancelInvoke();
        startCheckEnd = false;
        if (GameManager.Instance.isHellMode)
            LoadWaveHellMode.StartNext(Transform.Parent);
        GameObject.Destroy();
    }

    protected override void Update()
    {
        if (checkTime)
            elapsed += Time.Delta;
        if (!startCheckEnd || GameManager.state != GameManager.State.Playing)
            return;
        // Advances only during play, unlike elapsed, so time spent in other states does not
        // shorten the tail.
        sec += Time.Delta;
        if (sec >= MaxTailSeconds)
            End();
    }
}
