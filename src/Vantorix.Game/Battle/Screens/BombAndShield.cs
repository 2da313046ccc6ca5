using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// What a bomb and a shield do in a battle. The player brings them along, and the buttons of <see cref="BattleHud"/>
/// use them up. In survival races, they are gifts.
/// </summary>
/// <remarks>
/// Both protect the ship through <see cref="CurrentBattle.IsShieldOrBombActive"/>. The end of a bomb leaves the
/// protection of a shield as it is, but the end of a shield also ends that of a bomb.
/// </remarks>
public partial class BombAndShield : Component
{
    const int ExplosionCount = 30;
    const float BombSeconds = 2;
    const float ShieldSeconds = 10;
    const float BombDamage = 1000;

    public static BombAndShield? ExistingInstance;

    public static BombAndShield Instance =>
        ExistingInstance.Exists() ? ExistingInstance : new GameObject(nameof(BombAndShield)).Add<BombAndShield>();

    /// <summary>The shield around the ship. It contains both looks, of which one is shown.</summary>
    public GameObject? Shield;
    public GameObject? BasicShield;
    public GameObject? ElementalShield;

    public ShieldCountdown? ShieldTimeLabel;

    Routine? bombEndRoutine;
    Routine? shieldRoutine;

    protected override void Wake() => ExistingInstance = this;

    static bool IsShipAlive => PlayerShip.HasInstance && !PlayerShip.Instance.IsDead;

    static void CountBoosterUse()
    {
        AchievementManager.BoostersUsed++;
        AchievementManager.Save();
    }

    /// <summary>
    /// Detonates a bomb. A free one does not count as a used booster, and only the shake of the camera protects the
    /// ship meanwhile.
    /// </summary>
    public void DetonateBomb(bool isFree)
    {
        if (!IsShipAlive)
            return;
        PlayerController.Instance.Weapons.ElectroBomb.Glow?.Stop();
        SoundManager.Instance.PlayEffect(Sounds.Bomb);
        PlayBombWave();
        BattleCamera.Instance?.ShakeCamera();
        for (int i = 0; i < ExplosionCount; i++)
            StartRoutine(ExplodeAfterDelay(GameRandom.Range(0, 1.5f)));
        StrikeAllEnemies();
        // A free bomb does this, too: it prolongs the protection that an earlier bomb has given.
        StopRoutine(bombEndRoutine);
        bombEndRoutine = StartRoutine(EndBombProtection());
        if (isFree)
            return;
        CountBoosterUse();
        CurrentBattle.IsShieldOrBombActive = true;
        BattleManager.Instance.Hud?.RefreshBoosterButtons();
    }

    static void PlayBombWave()
    {
        GameObject wave = new("Bomb wave") { Transform = { Position = PlayerShip.Instance.Transform.Position } };
        EffectParts.AddParticles(wave, "BombWave", playNow: true);
        wave.Destroy(1);
    }

    void StrikeAllEnemies()
    {
        foreach (BossController boss in BossController.AllBosses.ToArray())
            boss.TakePercentDamage(GetBombDamagePercent(boss.MaxHealth));
        foreach (Enemy enemy in Battlefield.Enemies)
        {
            if (enemy is not ConvoyBossPart && enemy.Get<BossPart>() == null)
                StartRoutine(StrikeEnemyAfterDelay(GameRandom.Range(0f, 1), enemy));
        }
        foreach (Rock rock in Battlefield.Rocks)
            StartRoutine(StrikeRockAfterDelay(GameRandom.Range(0f, 1), rock));
    }

    static IEnumerator ExplodeAfterDelay(float delay)
    {
        yield return Wait.Seconds(delay);
        Explosions.Play("Explosion", new Vector2(GameRandom.Range(-3.4f, 3.4f), GameRandom.Range(-4f, 6f)));
    }

    static IEnumerator StrikeEnemyAfterDelay(float delay, Enemy enemy)
    {
        int spawnCount = enemy.GameObject.SpawnCount;
        yield return Wait.Seconds(delay);
        if (!IsStillThere(enemy, spawnCount))
            yield break;
        if (enemy is { IsPrizeCarrier: true, Health: > 0 })
        {
            // Its health grows with the player's ship, and can exceed the damage of a bomb.
            enemy.Kill();
            yield break;
        }
        float percent = GetBombDamagePercent(enemy.MaxHealth);
        // A small boss loses a percentage of its health, as bosses do.
        bool isSmallBoss = enemy.Endurance != null;
        float damage = isSmallBoss ? enemy.MaxHealth * percent / 100 : BombDamage * BombDamageFactor;
        enemy.TakeAreaDamage(damage, DamageType.Bomb, percent);
    }

    static IEnumerator StrikeRockAfterDelay(float delay, Rock rock)
    {
        int spawnCount = rock.GameObject.SpawnCount;
        yield return Wait.Seconds(delay);
        if (IsStillThere(rock, spawnCount))
            rock.TakeAreaDamage(BombDamage * BombDamageFactor, DamageType.None);
    }

    /// <summary>
    /// Returns whether a pooled object is still in the same life as when its <paramref name="spawnCount"/> was read.
    /// </summary>
    static bool IsStillThere(Component target, int spawnCount) =>
        target.Exists() && target.GameObject.IsActive && target.GameObject.SpawnCount == spawnCount;

    /// <summary>Ends the protection after a bomb, unless a shield is still active.</summary>
    IEnumerator EndBombProtection()
    {
        yield return Wait.Seconds(BombSeconds);
        bombEndRoutine = null;
        if (shieldRoutine == null)
            CurrentBattle.IsShieldOrBombActive = false;
    }

    /// <summary>Damage factor from the talent and the pilots.</summary>
    static float BombDamageFactor
    {
        get
        {
            float talentPercent = Talent.Of(TalentId.BombDamage).Bonus;
            float pilotPercent = PilotManager.Instance.SkillBonuses[(int)PilotSkill.BombDamage];
            return 1 + (talentPercent + pilotPercent) / 100;
        }
    }

    /// <summary>
    /// Returns the percentage of a boss's health that a bomb takes. It is higher for bosses with little health.
    /// </summary>
    public static float GetBombDamagePercent(float totalHp)
    {
        const float LittleHealth = 250000;
        const int MinPercent = 4;
        int healthRatio = (int)(LittleHealth / totalHp);
        return ((int)MathF.Sqrt(healthRatio) + MinPercent) * BombDamageFactor;
    }

    public void ActivateShield()
    {
        if (!IsShipAlive)
            return;
        CountBoosterUse();
        Shield?.SetActive(true);
        ShowChosenShield();
        StopRoutine(bombEndRoutine);
        CurrentBattle.IsShieldOrBombActive = true;
        StopRoutine(shieldRoutine);
        shieldRoutine = StartRoutine(RunShield());
        if (ElementalShieldEffect.Instance is { } element && PlayerController.Instance.ShieldType != ShieldType.Basic)
            element.SetActivated(true);
        BattleManager.Instance.Hud?.RefreshBoosterButtons();
    }

    IEnumerator RunShield()
    {
        float duration =
            Talent.Of(TalentId.ShieldTime).Bonus
            + PilotManager.Instance.SkillBonuses[(int)PilotSkill.ShieldTime]
            + ShieldSeconds;
        if (ShieldTimeLabel != null)
        {
            ShieldTimeLabel.TotalSeconds = duration;
            // The label may still be counting down the previous shield.
            ShieldTimeLabel.Restart();
        }
        yield return Wait.Seconds(duration);
        EndShield();
        if (!BattleManager.HasEnded)
            SoundManager.Instance.PlayEffect("shield-off");
    }

    public void ShowChosenShield()
    {
        bool isBasic = PlayerController.Instance.ShieldType == ShieldType.Basic;
        BasicShield?.SetActive(isBasic);
        ElementalShield?.SetActive(!isBasic);
    }

    /// <summary>Ends the shield early, without a sound.</summary>
    public void DeactivateShield()
    {
        StopRoutine(shieldRoutine);
        EndShield();
    }

    void EndShield()
    {
        shieldRoutine = null;
        CurrentBattle.IsShieldOrBombActive = false;
        Shield?.SetActive(false);
    }

    protected override void OnDisable() => CurrentBattle.IsShieldOrBombActive = false;
}
