namespace Vantorix.Game;

/// <summary>Adapts a wave to the mode, the difficulty and the player's skill.</summary>
public partial class EnemySpawner
{
    const float MinBulletSpeed = 2;
    const float MaxBulletSpeed = 12;
    const float MinJumpSeconds = 1.2f;

    /// <summary>Health that the enemies of a planet gain with each wave and with each level.</summary>
    readonly record struct HealthGain(int PerWave, int PerLevel);

    /// <summary>The gains in the planet modes: those of the first three waves, and those of the others.</summary>
    static readonly Dictionary<BattleModeId, (HealthGain Early, HealthGain Late)> PlanetHealthGains = new()
    {
        [BattleModeId.Terra] = (new(10, 3), new(8, 15)),
        [BattleModeId.Biotox] = (new(25, 5), new(17, 25)),
        [BattleModeId.Hydron] = (new(50, 7), new(30, 40)),
        [BattleModeId.Void] = (new(85, 9), new(47, 60)),
        [BattleModeId.Hellion] = (new(130, 11), new(68, 85)),
    };

    /// <summary>
    /// How the daily challenge changes its enemies. The factor on their health depends on the reward.
    /// </summary>
    sealed record DailyAdjustment(
        float GoldHealthFactor,
        float TicketHealthFactor,
        float OtherHealthFactor,
        float ExtraBulletSpeed,
        int BomberPercent,
        float ExtraJumpSeconds
    );

    /// <summary>The adjustments by difficulty. The lowest one has none.</summary>
    static readonly Dictionary<int, DailyAdjustment> DailyAdjustments = new()
    {
        [1] = new(
            GoldHealthFactor: 2,
            TicketHealthFactor: 1.5f,
            OtherHealthFactor: 1.7f,
            ExtraBulletSpeed: 1.5f,
            BomberPercent: 10,
            ExtraJumpSeconds: -0.1f
        ),
        [2] = new(
            GoldHealthFactor: 3.5f,
            TicketHealthFactor: 2.1f,
            OtherHealthFactor: 2.25f,
            ExtraBulletSpeed: 2.5f,
            BomberPercent: 20,
            ExtraJumpSeconds: -0.2f
        ),
    };

    // Limits for the bombs of the daily challenge. A bomb blocks its area much longer than a bullet, so many of them
    // would leave no safe place.
    const int MinBombInterval = 4;
    const int MaxBombInterval = 8;
    const int MaxBombers = 1;

    int challengeBomberCount;

    static int WaveNumber => LevelManager.Instance.WaveNumber;

    /// <summary>In modes without an end, enemies gain health with every wave.</summary>
    public void SetHealthBonus()
    {
        BattleManager battle = BattleManager.Instance;
        int strength = battle.Mode.EnemyStrength - 1;
        if (battle.Mode.IsTwoPlayerMatch || battle.Mode.IsFourPlayerMatch)
            HealthBonus = WinnerHandicap.HealthBonusOfWave(WaveNumber);
        else if (battle.Mode.IsSurvival)
            HealthBonus = WaveNumber / 3;
        else if (battle.Mode.IsEndless)
            HealthBonus = EndlessHealthBonus(WaveNumber, strength);
    }

    /// <summary>
    /// Returns the bonus in an endless run. It grows every third wave at first, and every tenth wave later.
    /// </summary>
    static int EndlessHealthBonus(int wave, int strength)
    {
        const int LastEarlyWave = 9;
        return wave <= LastEarlyWave ? wave / 3 * (strength + 1) : (wave / 10 + 3) * strength + 3;
    }

    /// <summary>Returns the health of a planet's enemies; 0 for other modes.</summary>
    /// <param name="wave">The wave, counted from 0.</param>
    public static int PlanetEnemyHealth(BattleModeId mode, int level, int wave)
    {
        if (!PlanetHealthGains.TryGetValue(mode, out (HealthGain Early, HealthGain Late) gains))
            return 0;
        HealthGain gain = wave <= 2 ? gains.Early : gains.Late;
        return wave + gain.PerWave * (wave + 1) + gain.PerLevel * level;
    }

    /// <summary>
    /// Returns an enemy's health with the bonus. In a match, a tough enemy has no more than twice the bonus.
    /// </summary>
    int HealthOf(EnemyData enemy)
    {
        const int MinToughHp = 10;
        BattleManager battle = BattleManager.Instance;
        int health = enemy.Health + HealthBonus;
        if (!battle.Mode.IsTwoPlayerMatch && !battle.Mode.IsFourPlayerMatch)
            return health;
        if (enemy.Health >= MinToughHp)
            health = Math.Min(health, 2 * HealthBonus);
        return MatchBattleManager.EnemyHealthFloor?.ApplyTo(health) ?? health;
    }

    /// <summary>Changes the wave's data of one enemy and its flight. Both are copies, made for this battle.</summary>
    void AdaptToMode(EnemyData enemy, FlightData flight, int index)
    {
        BattleManager battle = BattleManager.Instance;
        LevelManager waves = LevelManager.Instance;
        if (flight.ShouldJumpWhenHit)
            flight.ShouldJumpAtShip = false;
        if (ServerAnnouncements.ShouldAdaptToPlayerSkill && battle.GetModeId() == BattleModeId.Campaign)
        {
            PlayerSkill skill = PlayerSegments.GetSkill(waves.Level);
            ApplyAdjustments(ServerAnnouncements.DifficultySettings.SettingsFor(waves.Level, skill), enemy, flight);
        }
        if (LosingStreakHelp.Adjustments is { } adjustments)
        {
            ApplyAdjustments(adjustments, enemy, flight);
            // Enemies that fire less also stay in their slots longer.
            flight.SecondsBeforeRestless *= 100f / adjustments.FiredShotPercent;
        }
        if (battle.Mode.IsSurvival)
            ApplyAdjustments(SurvivalWaveSettings.Of(WaveNumber), enemy, flight);
        if (battle.Mode.IsEvent)
            ApplyAdjustments(EventLevels.EasierEnemies, enemy, flight);
        if (battle.Mode.IsDailyChallenge)
        {
            AdaptToDailyChallenge(enemy, flight);
            if (enemy.IsBomber)
                challengeBomberCount++;
            if (enemy.IsBomber && challengeBomberCount > MaxBombers)
                enemy.IsShooter = enemy.IsBomber = false;
        }
        enemy.BulletSpeed = Math.Clamp(enemy.BulletSpeed, MinBulletSpeed, MaxBulletSpeed);
        flight.JumpSeconds = Math.Max(flight.JumpSeconds, MinJumpSeconds);
        if (battle.Mode.IsUniverseX)
            AdaptToUniverse(enemy, flight, index);
        else if (IsTrap)
            AdaptToTrap(enemy, flight, index);
    }

    public static void ApplyAdjustments(SkillGroupDifficulty adjustments, EnemyData enemy, FlightData flight)
    {
        const float MinFireInterval = 0.2f;
        enemy.Health += adjustments.HealthChangePercent * enemy.Health / 100;
        enemy.BulletSpeed += adjustments.BulletSpeedChange;
        if (adjustments.FireIntervalChangePercent != 0)
        {
            // The interval never gets more than a second shorter.
            float change = Math.Max(-1, enemy.FireInterval * adjustments.FireIntervalChangePercent / 100);
            enemy.FireInterval = Math.Max(MinFireInterval, enemy.FireInterval + change);
        }
        flight.JumpSeconds += adjustments.JumpDurationChange;
        if (adjustments.FiredShotPercent != 0)
            enemy.FireChancePercent = adjustments.FiredShotPercent;
        flight.EntrySeconds += flight.EntrySeconds * adjustments.MoveTimeChangePercent / 100;
    }

    /// <summary>Makes an enemy of the daily challenge tougher, and turns some of them into bombers.</summary>
    public static void AdaptToDailyChallenge(EnemyData enemy, FlightData flight)
    {
        if (!DailyAdjustments.TryGetValue(CurrentChallenge.Difficulty, out DailyAdjustment? adjustment))
            return;
        float hpFactor = CurrentChallenge.Prize switch
        {
            ChallengePrize.Gold => adjustment.GoldHealthFactor,
            ChallengePrize.Ticket => adjustment.TicketHealthFactor,
            _ => adjustment.OtherHealthFactor,
        };
        enemy.Health = (int)(enemy.Health * hpFactor);
        enemy.BulletSpeed += adjustment.ExtraBulletSpeed;
        flight.JumpSeconds += adjustment.ExtraJumpSeconds;
        // Enemies with more health are on the field for longer. To leave the player as much room as usual, fewer of
        // them attack.
        if (GameRandom.Range(0, hpFactor) > 1)
        {
            enemy.IsShooter = flight.ShouldJumpAtShip = false;
            return;
        }
        if (GameRandom.Range(0, 100) >= adjustment.BomberPercent)
            return;
        enemy.IsShooter = enemy.IsBomber = true;
        enemy.FireInterval += GameRandom.Range(MinBombInterval, MaxBombInterval);
    }

    /// <summary>Returns the indexes of the enemies that carry the challenge's prize.</summary>
    HashSet<int> PickPrizeCarriers()
    {
        HashSet<int> carriers = [];
        int candidates = Data.Enemies.Count - 2;
        if (!BattleManager.Instance.Mode.IsDailyChallenge || candidates <= 0)
            return carriers;
        int count = Math.Min(GameRandom.Range(3, 7), candidates);
        while (carriers.Count < count)
            carriers.Add(GameRandom.Range(0, candidates));
        return carriers;
    }

    /// <summary>Makes the enemies of a trap fly in quickly, one after another.</summary>
    public static void AdaptToTrap(EnemyData enemy, FlightData flight, int index)
    {
        enemy.Health = 100;
        flight.EntrySeconds = 1.2f;
        flight.SpawnDelay = index * 0.1f;
    }

    /// <summary>Removes the behaviours that a reused enemy may still have from another planet.</summary>
    public static void RemovePlanetBehaviours(Transform enemy)
    {
        enemy.Rotation = 0;
        PlanetEnemyBehaviour.RemoveAll(enemy.GameObject);
    }

    /// <summary>In the tutorial, sets the kill that drops the first power-up of the wave.</summary>
    void SetTutorialDropKill()
    {
        GameContext context = GameContext.Instance;
        if (!context.IsTutorial)
            return;
        bool isSecondWave = context.TutorialWaveIndex > 0;
        List<int> kills = isSecondWave ? context.SecondTutorialWaveBonusKills : context.FirstTutorialWaveBonusKills;
        DropCounters.BonusKillNumber = kills[0];
        if (context.TutorialWaveIndex is 0 or 1)
            AnalyticsManager.Instance.SetTutorialStepProperty(4 + context.TutorialWaveIndex);
        context.NextTutorialBonusIndex++;
    }
}
