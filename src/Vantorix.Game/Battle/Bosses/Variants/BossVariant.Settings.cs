namespace Vantorix.Game;

// Applies the settings to each copy of the boss.
public partial class BossVariant
{
    void ConfigureCopy(GameObject copy)
    {
        Recolor(copy);
        if (copy.GetInChildren<BossController>(inactive: true) is { } boss)
            ConfigureBoss(boss);
        else
            DistributeHealth(copy.GetAllInChildren<Enemy>(inactive: true));
    }

    bool HasTargetDuration => FightSeconds > 0 && BattleManager.Instance.Mode.Bosses.AdaptToShip;

    /// <summary>
    /// Distributes the health of a mini-boss, which consists of ordinary enemies, in proportion to their own health.
    /// </summary>
    void DistributeHealth(List<Enemy> enemies)
    {
        float total = enemies.Sum(static enemy => enemy.Health);
        if (total <= 0)
            return;
        foreach (Enemy enemy in enemies)
        {
            enemy.SetFullHealth(enemy.Health / total * MaxHealth);
            enemy.SetBulletSpeedFactor(BulletSpeedFactor);
            if (HasTargetDuration)
                enemy.Endurance = endurance ??= new BossEndurance(FightSeconds, enemies.Count);
        }
        BossBreath.AddTo(enemies[0], BreathElement);
    }

    void Recolor(GameObject copy)
    {
        BossDecoration.ShowOn(copy, Sign);
        if (Palette == "")
            return;
        foreach (SpriteRenderer renderer in copy.GetAllInChildren<SpriteRenderer>(inactive: true))
        {
            if (renderer.Sprite is { } sprite && sprite.Name.StartsWith("bosses/", StringComparison.Ordinal))
                renderer.Sprite = Sprite.Load(sprite.Name, Palette);
        }
    }

    void ConfigureBoss(BossController boss)
    {
        if (BossId != "")
            boss.BossId = BossId;
        if (RematchShip != null)
            RematchHelp.AddTo(boss, RematchShip);
        SetStrength(boss);
        AddSpecialFeatures(boss);
        BlockAttacks(boss);
        // This multiplies the bullets, so it must not happen again when the settings are updated.
        if (!hasPlacedCopies)
            ExtraBullets.AddTo(boss, ExtraBulletSteps);
        boss.ApplySettingsToParts();
    }

    void SetStrength(BossController boss)
    {
        if (boss.IsHealthPreset)
            boss.SetFullHealth(MaxHealth);
        else
            boss.Health = MaxHealth;
        if (MainAttackRoundsRange.Length == 2)
            boss.Attacks.MainAttackRoundsRange = MainAttackRoundsRange;
        boss.Speed.BulletFactor = BulletSpeedFactor;
        boss.Speed.AnimationFactor = AnimationSpeedFactor;
        if (HasTargetDuration)
            boss.Endurance = endurance ??= new BossEndurance(FightSeconds, CopyCount);
    }

    /// <summary>Adds what distinguishes the boss from others with the same body.</summary>
    void AddSpecialFeatures(BossController boss)
    {
        if (FleePhase >= 0)
            BossEscape.AddTo(boss, FleePhase);
        BossBreath.AddTo(boss, BreathElement);
        if (HueAcrossField != 0)
            boss.GameObject.GetOrAdd<HueShifter>().HueAcrossField = HueAcrossField;
        if (TrickName != "" && boss.Trick == null)
            BossTrick.AddTo(boss, TrickName, OpensWithTrick);
        if (Traps.Length > 0)
            boss.GetOrAdd<BossTraps>().Traps = Traps;
        if (RegrowsArms)
            boss.GetOrAdd<ArmRegrowth>();
        boss.RoamsInLastPhase = OpensWithTrick && CopyCount == 1;
        BossShield.AddTo(boss, ShieldGenerators);
        BossArrival.AddTo(boss, ArrivalName);
    }

    void BlockAttacks(BossController boss)
    {
        foreach ((BossPhase phase, List<int> blockedAttacks) in boss.Phases.Zip(BlockedAttacksByPhase))
        {
            foreach (int attack in blockedAttacks)
                phase.Attacks.Blocked.AddDistinct(attack);
        }
    }
}

/// <summary>Activates, deactivates and destroys another object together with its own.</summary>
public sealed class LinkedLifetime : Component
{
    public GameObject? LinkedObject;

    protected override void OnEnable() => LinkedObject?.SetActive(true);

    protected override void OnDisable()
    {
        if (LinkedObject.Exists() && LinkedObject.IsActiveSelf && !GameObject.IsActiveSelf)
            LinkedObject.SetActive(false);
    }

    protected override void OnDestroy()
    {
        if (LinkedObject.Exists())
            LinkedObject.Destroy();
    }
}
