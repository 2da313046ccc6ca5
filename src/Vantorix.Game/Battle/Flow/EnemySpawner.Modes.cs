namespace Vantorix.Game;

// Adapts the enemies of a wave to the mode, the difficulty and the player's skill.
public partial class EnemySpawner
{
    const float MinBulletSpeed = 2;
    const float MaxBulletSpeed = 12;
    const float MinJumpSeconds = 1.2f;

    readonly ChallengeWave challengeWave = new();

    static int WaveNumber => LevelManager.Instance.WaveNumber;

    /// <summary>In modes without an end, enemies gain health with every wave.</summary>
    public void SetHealthBonus()
    {
        BattleManager battle = BattleManager.Instance;
        int strength = battle.Mode.EnemyStrength - 1;
        if (battle.Mode.IsTwoPlayerMatch || battle.Mode.IsFourPlayerMatch)
            HealthBonus = WinnerHandicap.GetWaveHealthBonus(WaveNumber);
        else if (battle.Mode.IsSurvival)
            HealthBonus = WaveNumber / 3;
        else if (battle.Mode.IsEndless)
            HealthBonus = GetEndlessHealthBonus(WaveNumber, strength);
    }

    /// <summary>
    /// Returns the bonus in an endless run. It grows every third wave at first, and every tenth wave later.
    /// </summary>
    static int GetEndlessHealthBonus(int wave, int strength)
    {
        const int LastEarlyWave = 9;
        return wave <= LastEarlyWave ? wave / 3 * (strength + 1) : (wave / 10 + 3) * strength + 3;
    }

    /// <summary>
    /// Returns an enemy's health with the bonus. In a match, a tough enemy has no more than twice the bonus.
    /// </summary>
    int CalculateHealth(EnemyData enemy)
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
            WaveAdjustments.Apply(
                ServerAnnouncements.DifficultySettings.GetDifficulty(waves.Level, skill),
                enemy,
                flight
            );
        }
        if (LosingStreakHelp.Adjustments is { } adjustments)
        {
            WaveAdjustments.Apply(adjustments, enemy, flight);
            // Enemies that fire less also stay in their slots longer.
            flight.SecondsBeforeRestless *= 100f / adjustments.FiredShotPercent;
        }
        if (battle.Mode.IsSurvival)
            WaveAdjustments.Apply(SurvivalWaveSettings.GetSettings(WaveNumber), enemy, flight);
        if (battle.Mode.IsEvent)
            WaveAdjustments.Apply(EventLevels.EasierEnemies, enemy, flight);
        if (battle.Mode.IsDailyChallenge)
            challengeWave.Adapt(enemy, flight);
        enemy.BulletSpeed = Math.Clamp(enemy.BulletSpeed, MinBulletSpeed, MaxBulletSpeed);
        flight.JumpSeconds = Math.Max(flight.JumpSeconds, MinJumpSeconds);
        if (battle.Mode.IsUniverseX)
            AdaptToUniverse(enemy, flight, index);
        else if (IsTrap)
            AdaptToTrap(enemy, flight, index);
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

    /// <summary>
    /// In the tutorial, sets the kill that drops the first power-up of the wave, and reports the player's progress.
    /// </summary>
    void SetTutorialDropKill()
    {
        if (!GameContext.Instance.IsTutorial)
            return;
        bool isSecondWave = TutorialProgress.PassedWaves > 0;
        int[] kills = isSecondWave ? TutorialProgress.SecondWaveBonusKills : TutorialProgress.FirstWaveBonusKills;
        DropCounters.BonusKillNumber = kills[0];
        if (TutorialProgress.PassedWaves is 0 or 1)
            AnalyticsManager.Instance.PlayerProperties.SetTutorialStep(4 + TutorialProgress.PassedWaves);
        TutorialProgress.NextBonusIndex++;
    }
}
