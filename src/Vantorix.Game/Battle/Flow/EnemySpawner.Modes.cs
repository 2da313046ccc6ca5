namespace Vantorix.Game;

/// <summary>Adapts a wave to the mode, the difficulty and the player's skill.</summary>
public partial class EnemySpawner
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

    int challengeBomberCount;

    static int WaveNumber => LevelManager.Instance.WaveNumber;

    /// <summary>In modes without an end, enemies gain health with every wave.</summary>
    public void SetHpBonus()
    {
        BattleManager battle = BattleManager.Instance;
        if (battle.IsTwoPlayerMatch || battle.IsFourPlayerMatch)
            WinnerHandicap.CalculateWaveStrength(
                WaveNumber,
                battle.Mode.EnemyStrength - 1,
                out HpBonus,
                out EndlessLevel
            );
        else if (battle.IsSurvival)
        {
            EndlessLevel = WaveNumber;
            HpBonus = WaveNumber / 3;
        }
        else if (battle.IsEndless)
            SetEndlessHpBonus(WaveNumber, battle.Mode.EnemyStrength - 1);
    }

    public void SetEndlessHpBonus(int lvl, int leagueIndex)
    {
        EndlessLevel = lvl;
        HpBonus = lvl > 9 ? (lvl / 10 + 3) * leagueIndex + 3 : lvl / 3 * (leagueIndex + 1);
    }

    public static int PlanetEnemyHp(GamePlayMode mode, int level, int wave)
    {
        if (!PlanetHealth.TryGetValue(mode, out (int EarlyWave, int EarlyLevel, int Wave, int Level) factors))
            return 0;
        return wave <= 2
            ? wave + factors.EarlyWave * (wave + 1) + factors.EarlyLevel * level
            : wave + factors.Wave * (wave + 1) + factors.Level * level;
    }

    int HpOf(EnemyData ene)
    {
        BattleManager battle = BattleManager.Instance;
        int health = ene.Hp + HpBonus;
        if (!battle.IsTwoPlayerMatch && !battle.IsFourPlayerMatch)
            return health;
        if (health > 2 * HpBonus && ene.Hp >= 10)
            health = 2 * HpBonus;
        return MatchGameManager.EnemyHealthFloor?.ApplyTo(health) ?? health;
    }

    void AdaptToMode(EnemyData ene, FlightData fly, int index)
    {
        BattleManager battle = BattleManager.Instance;
        LevelManager waves = LevelManager.Instance;
        if (ShouldFlyInTogether)
            fly.SpawnDelay = 0;
        if (fly.ShouldJumpWhenHit)
            fly.ShouldJumpAtShip = false;
        if (GameState.AreDifficultiesRemote && battle.GetGameMode() == GamePlayMode.Campaign)
        {
            PlayerSkill skill = PlayerState.GetPlayerSkill(waves.Level);
            ApplyAdjustments(GameState.DifficultySettings.SettingsFor(waves.Level, skill), ene, fly);
        }
        if (LosingStreakHelp.Adjustments is { } adjustments)
        {
            ApplyAdjustments(adjustments, ene, fly);
            // Enemies that fire less also stay in their slots longer.
            fly.SecondsBeforeRestless *= 100f / adjustments.ShooterPercent;
        }
        if (battle.IsSurvival)
            ApplyAdjustments(SurvivalWaveSettings.Of(WaveNumber), ene, fly);
        if (battle.IsEvent)
            ApplyAdjustments(EventLevels.EasierEnemies, ene, fly);
        if (battle.IsDailyChallenge)
        {
            AdaptToDailyChallenge(ene, fly);
            if (ene.IsBomber && ++challengeBomberCount > MaxBombers)
                ene.IsShooter = ene.IsBomber = false;
        }
        ene.BulletSpeed = Math.Clamp(ene.BulletSpeed, MinBulletSpeed, MaxBulletSpeed);
        fly.JumpSeconds = Math.Max(fly.JumpSeconds, MinJumpSeconds);
        if (battle.IsUniverseX)
            AdaptToUniverse(ene, fly, index);
        else if (IsTrap)
            AdaptToTrap(ene, fly, index);
    }

    public static void ApplyAdjustments(SkillGroupDifficulty config, EnemyData ene, FlightData fly)
    {
        ene.Hp += config.HealthPercent * ene.Hp / 100;
        ene.BulletSpeed += config.BulletSpeedChange;
        if (config.FireIntervalChangePercent != 0)
            ene.FireInterval = Math.Max(
                0.2f,
                ene.FireInterval + Math.Max(-1, ene.FireInterval * config.FireIntervalChangePercent / 100)
            );
        fly.JumpSeconds += config.JumpDurationChange;
        if (config.ShooterPercent != 0)
            ene.FireChancePercent = config.ShooterPercent;
        fly.EntrySeconds += fly.EntrySeconds * config.MoveTimeChangePercent / 100;
    }

    public static void AdaptToDailyChallenge(EnemyData ene, FlightData fly)
    {
        if (
            !DailyAdjustments.TryGetValue(
                PlayerState.ChallengeDifficulty,
                out (float Gold, float Ticket, float Other, float Bullet, int Bombs, float Jump) adjustment
            )
        )
            return;
        float healthFactor = PlayerState.ChallengeGood switch
        {
            ChallengeGood.Gold => adjustment.Gold,
            ChallengeGood.Ticket => adjustment.Ticket,
            _ => adjustment.Other,
        };
        ene.Hp = (int)(ene.Hp * healthFactor);
        ene.BulletSpeed += adjustment.Bullet;
        fly.JumpSeconds += adjustment.Jump;
        // Enemies that survive longer attack less often in proportion, or else the player could not get through between
        // them.
        if (GameRandom.Range(0, healthFactor) > 1)
        {
            ene.IsShooter = fly.ShouldJumpAtShip = false;
            return;
        }
        if (GameRandom.Range(0, 100) >= adjustment.Bombs)
            return;
        ene.IsShooter = ene.IsBomber = true;
        ene.FireInterval += GameRandom.Range(MinBombInterval, MaxBombInterval);
    }

    /// <summary>Returns the indexes of the enemies that carry the challenge's prize.</summary>
    HashSet<int> PickPrizeCarriers()
    {
        HashSet<int> carriers = [];
        int candidates = Data.Enemies.Count - 2;
        if (!BattleManager.Instance.IsDailyChallenge || candidates <= 0)
            return carriers;
        int count = Math.Min(GameRandom.Range(3, 7), candidates);
        while (carriers.Count < count)
            carriers.Add(GameRandom.Range(0, candidates));
        return carriers;
    }

    /// <summary>Makes the enemies of a trap fly in quickly, one after another.</summary>
    public static void AdaptToTrap(EnemyData ene, FlightData fly, int index)
    {
        ene.Hp = 100;
        fly.EntrySeconds = 1.2f;
        fly.SpawnDelay = index * 0.1f;
    }

    /// <summary>Pooled enemies may still have behaviours from another mode.</summary>
    public static void RemovePlanetBehaviours(Transform trans)
    {
        trans.Rotation = 0;
        PlanetEnemyBehaviour.RemoveAll(trans.GameObject);
    }

    /// <summary>The tutorial defines exactly which kills drop power.</summary>
    void SetTutorialDropKill()
    {
        GameContext context = GameContext.Instance;
        if (!context.IsTutorial)
            return;
        bool isSecondWave = context.TutorialWaveIndex > 0;
        List<int> kills = isSecondWave ? context.SecondTutorialWaveBonusKills : context.FirstTutorialWaveBonusKills;
        PlayerState.KillsUntilBonus = kills[0];
        if (context.TutorialWaveIndex is 0 or 1)
            AnalyticsManager.Instance.SetTutorialStepProperty(4 + context.TutorialWaveIndex);
        context.NextTutorialBonusIndex++;
    }
}
