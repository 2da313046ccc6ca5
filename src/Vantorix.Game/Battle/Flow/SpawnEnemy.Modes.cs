namespace Vantorix.Game;

/// <summary>Adapts a wave to the mode, the difficulty and the player's skill.</summary>
public partial class SpawnEnemy
{
    const float MinBulletSpeed = 2;
    const float MaxBulletSpeed = 12;
    const float MinJumpSeconds = 1.2f;

    /// <summary>
    /// Health in the planet modes: factors for the wave and the level, first for the first three waves and then for the
    /// later ones.
    /// </summary>
    static readonly Dictionary<GamePlayMode, (int EarlyWave, int EarlyLevel, int Wave, int Level)> PlanetHealth = new()
    {
        [GamePlayMode.Terra] = (10, 3, 8, 15),
        [GamePlayMode.Biotox] = (25, 5, 17, 25),
        [GamePlayMode.Hydron] = (50, 7, 30, 40),
        [GamePlayMode.Void] = (85, 9, 47, 60),
        [GamePlayMode.Hellion] = (130, 11, 68, 85),
    };

    /// <summary>
    /// Adjustments in the daily challenge, by difficulty: health factors for gold, ticket and other challenges, then
    /// the bullet speed, the percentage of bomb throwers and the jump duration.
    /// </summary>
    static readonly Dictionary<
        int,
        (float Gold, float Ticket, float Other, float Bullet, int Bombs, float Jump)
    > DailyAdjustments = new() { [1] = (2, 1.5f, 1.7f, 1.5f, 10, -0.1f), [2] = (3.5f, 2.1f, 2.25f, 2.5f, 20, -0.2f) };

    /// <summary>
    /// Seconds between bombs, and the maximum of bomb throwers per wave. A bomb blocks its area much longer than a
    /// bullet, so many of them would leave no safe place.
    /// </summary>
    const int MinBombInterval = 4;
    const int MaxBombInterval = 8;
    const int MaxBombers = 1;

    int bomberCount;

    static int Wave => LevelManager.Instance.countWave;

    /// <summary>In modes without an end, enemies gain health with every wave.</summary>
    public void CheckCustomizeHP()
    {
        GameManager battle = GameManager.Instance;
        if (battle.multiPlayer || battle.fourPvP)
            PVPDifficultController.ChangePVPConfigHPAndSpeed(
                Wave,
                battle.Mode.PowerRange - 1,
                out hpBonus,
                out levelEndless
            );
        else if (battle.survival)
        {
            levelEndless = Wave;
            hpBonus = Wave / 3;
        }
        else if (battle.endless)
            ChangeEndlessConfigHPAndSpeed(Wave, battle.Mode.PowerRange - 1);
    }

    public void ChangeEndlessConfigHPAndSpeed(int lvl, int leagueIndex)
    {
        levelEndless = lvl;
        hpBonus = lvl > 9 ? (lvl / 10 + 3) * leagueIndex + 3 : lvl / 3 * (leagueIndex + 1);
    }

    public static int getHPEnemyInHeroMode(GamePlayMode mode, int level, int wave)
    {
        if (!PlanetHealth.TryGetValue(mode, out (int EarlyWave, int EarlyLevel, int Wave, int Level) factors))
            return 0;
        return wave <= 2
            ? wave + factors.EarlyWave * (wave + 1) + factors.EarlyLevel * level
            : wave + factors.Wave * (wave + 1) + factors.Level * level;
    }

    int HealthOf(EnemyObject ene)
    {
        GameManager battle = GameManager.Instance;
        int health = ene.hp + hpBonus;
        if (!battle.multiPlayer && !battle.fourPvP)
            return health;
        if (health > 2 * hpBonus && ene.hp >= 10)
            health = 2 * hpBonus;
        return PvPGameManager.pvpStartHPController?.GetEnemyHP(health) ?? health;
    }

    void AdaptToMode(EnemyObject ene, EnemyFlyObject fly, int index)
    {
        GameManager battle = GameManager.Instance;
        LevelManager waves = LevelManager.Instance;
        if (nowEndMove)
            fly.delayTimeStart = 0;
        if (fly.hitTofly)
            fly.jumpToChar = false;
        if (GAMESTATE.isChangeLevelOfDifficulty && battle.GetGameMode() == GamePlayMode.Campaign)
        {
            UserSkill skill = ItemManager.GetUserSkillLevel(waves.level);
            ConfigLevelOfDifficulty(GAMESTATE.dataConfig.For(waves.level, skill), ene, fly);
        }
        if (LevelDifficultController.Adjustments is { } adjustments)
        {
            ConfigLevelOfDifficulty(adjustments, ene, fly);
            // Enemies that fire less also stay in their slots longer.
            fly.flyEndless *= 100f / adjustments.fireRate;
        }
        if (battle.survival)
            ConfigLevelOfDifficulty(SurvivalWaves.Of(Wave), ene, fly);
        if (battle.isEvent)
            ConfigLevelOfDifficulty(EventLevels.EasierEnemies, ene, fly);
        if (battle.isDailyChallenge)
        {
            ConfigForDailyChallenge(ene, fly);
            if (ene.isFireBomb && ++bomberCount > MaxBombers)
                ene.isFire = ene.isFireBomb = false;
        }
        ene.speedBullet = Math.Clamp(ene.speedBullet, MinBulletSpeed, MaxBulletSpeed);
        fly.durationHit = Math.Max(fly.durationHit, MinJumpSeconds);
        if (battle.isUniverseX)
            ConfigForUniverseX(ene, fly, index);
        else if (isTrap)
            ConfigForTrap(ene, fly, index);
    }

    public static void ConfigLevelOfDifficulty(DataConfigLevelofDefficult config, EnemyObject ene, EnemyFlyObject fly)
    {
        ene.hp += config.hp * ene.hp / 100;
        ene.speedBullet += config.speedBulletChange;
        if (config.timeLoopFireChange != 0)
            ene.timeLoop = Math.Max(0.2f, ene.timeLoop + Math.Max(-1, ene.timeLoop * config.timeLoopFireChange / 100));
        fly.durationHit += config.durationJumChange;
        if (config.fireRate != 0)
            ene.rateFire = config.fireRate;
        fly.durationMove += fly.durationMove * config.timeMoveChange / 100;
    }

    public static void ConfigForDailyChallenge(EnemyObject ene, EnemyFlyObject fly)
    {
        if (
            !DailyAdjustments.TryGetValue(
                ItemManager.ChallengeDifficulty,
                out (float Gold, float Ticket, float Other, float Bullet, int Bombs, float Jump) adjustment
            )
        )
            return;
        float healthFactor = ItemManager.typeChallenge switch
        {
            TypeChallenge.Gold => adjustment.Gold,
            TypeChallenge.Ticket => adjustment.Ticket,
            _ => adjustment.Other,
        };
        ene.hp = (int)(ene.hp * healthFactor);
        ene.speedBullet += adjustment.Bullet;
        fly.durationHit += adjustment.Jump;
        // Enemies that survive longer attack less often in proportion, or else the player could not get through between
        // them.
        if (Rng.Range(0, healthFactor) > 1)
        {
            ene.isFire = fly.jumpToChar = false;
            return;
        }
        if (Rng.Range(0, 100) >= adjustment.Bombs)
            return;
        ene.isFire = ene.isFireBomb = true;
        ene.timeLoop += Rng.Range(MinBombInterval, MaxBombInterval);
    }

    /// <summary>Returns the indexes of the enemies that carry the challenge's prize.</summary>
    HashSet<int> PickPrizeCarriers()
    {
        HashSet<int> carriers = [];
        int candidates = data.Enemies.Count - 2;
        if (!GameManager.Instance.isDailyChallenge || candidates <= 0)
            return carriers;
        int count = Math.Min(Rng.Range(3, 7), candidates);
        while (carriers.Count < count)
            carriers.Add(Rng.Range(0, candidates));
        return carriers;
    }

    /// <summary>Makes the enemies of a trap fly in quickly, one after another.</summary>
    public static void ConfigForTrap(EnemyObject ene, EnemyFlyObject fly, int index)
    {
        ene.hp = 100;
        fly.durationMove = 1.2f;
        fly.delayTimeStart = index * 0.1f;
    }

    /// <summary>Pooled enemies may still have behaviours from another mode.</summary>
    public static void ResetEnemy(Transform trans)
    {
        trans.Rotation = 0;
        PlanetEnemyBehaviour.RemoveAll(trans.GameObject);
    }

    /// <summary>The tutorial defines exactly which kills drop power.</summary>
    void CheckTutorialBonus()
    {
        GameContext context = GameContext.Instance;
        if (!context.isTutorial)
            return;
        bool isSecondWave = context.tutorialWaveIndex > 0;
        List<int> kills = isSecondWave ? context.tutorialWave2BonusIndexConfig : context.tutorialWave1BonusIndexConfig;
        ItemManager.spawnBonusIndex = kills[0];
        if (context.tutorialWaveIndex is 0 or 1)
            AnalyticsManager.Instance.SetGameStateProperties(4 + context.tutorialWaveIndex);
        context.nextBonusIndex++;
    }
}
