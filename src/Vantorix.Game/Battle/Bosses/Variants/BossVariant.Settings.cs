namespace Vantorix.Game;

// Applies the settings to each copy of the boss.
public partial class BossVariant
{
    /// <summary>
    /// Applies the settings to <see cref="CurrentCopy"/>. If its lifetime is linked, the wave disappears with it.
    /// </summary>
    public GameObject ConfigureCopy(bool shouldLinkLifetime)
    {
        GameObject copy = CurrentCopy!;
        if (shouldLinkLifetime)
            copy.GetOrAdd<LinkedLifetime>().LinkedObject = GameObject;
        Recolour(copy);
        if (copy.GetInChildren<BossController>(inactive: true) is { } boss)
            ConfigureBoss(boss, copy);
        else
            DistributeHealth(copy.GetAllInChildren<Enemy>(inactive: true));
        return copy;
    }

    bool HasTargetDuration => FightSeconds > 0 && BattleManager.Instance.Mode.ShouldAdaptBossHealth;

    /// <summary>Distributes the health in proportion among the ordinary enemies that make up the boss.</summary>
    void DistributeHealth(List<Enemy> enemies)
    {
        float total = enemies.Sum(static enemy => enemy.Hp);
        if (total <= 0)
            return;
        foreach (Enemy enemy in enemies)
        {
            enemy.SetFullHp(enemy.Hp / total * MaxHealth);
            enemy.SetBulletSpeedFactor(BulletSpeedFactor);
            if (HasTargetDuration)
                enemy.Endurance = endurance ??= new BossEndurance(FightSeconds, enemies.Count);
        }
        BossBreath.AddTo(enemies[0], BreathElement);
    }

    void Recolour(GameObject copy)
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

    void ConfigureBoss(BossController boss, GameObject copy)
    {
        if (BossId != "")
            boss.BossId = BossId;
        if (RematchShipAndSkin.Count > 0)
            boss.RematchShipAndSkin = RematchShipAndSkin;
        SetStrength(boss);
        OverrideTemplate(boss);
        AddSpecialities(boss);
        DisableShots(boss);
        // This multiplies the bullets, so it must not happen again when the settings are updated.
        if (!hasPlacedCopies)
            ExtraBullets.AddTo(boss, ExtraBulletSteps);
        ApplyShotSettings(copy);
        boss.ApplySettingsToParts();
    }

    void SetStrength(BossController boss)
    {
        if (boss.IsHealthPreset)
            boss.SetFullHp(MaxHealth);
        else
            boss.Hp = MaxHealth;
        if (MainShotRoundsRange.Length == 2 && boss.EventReceiver != null)
            boss.EventReceiver.MainShotRoundsRange = MainShotRoundsRange;
        boss.PartHealthFactor = PartHealthFactor;
        boss.OwnBulletSpeedFactor = BulletSpeedFactor;
        boss.AnimationSpeedFactor = AnimationSpeedFactor;
        if (HasTargetDuration)
            boss.Endurance = endurance ??= new BossEndurance(FightSeconds, CopyCount);
    }

    void OverrideTemplate(BossController boss)
    {
        boss.CanFlee = CanFlee;
        if (FleePhase >= 0)
            BossEscape.EnableFor(boss, FleePhase);
        Override(HasArmour, ref boss.HasArmour);
        Override(CanPartsHeal, ref boss.CanPartsHeal);
        Override(CanPartsDie, ref boss.CanPartsDie);
        if (DeathAnimationOverride >= 0)
            boss.HasDeathAnimation = DeathAnimationOverride != 0;
        if (HiddenSecondsRange.Length == 2)
            boss.HiddenSecondsRange = HiddenSecondsRange;
        foreach (string path in DeactivatedPaths)
            boss.Transform.Find(path)?.GameObject.SetActive(false);
        foreach (string call in CalledMethods)
            CallMethodAt(boss, call);
    }

    static void Override(BoolOverride value, ref bool flag)
    {
        if (value != BoolOverride.Unchanged)
            flag = value == BoolOverride.True;
    }

    /// <summary>Calls the method of a "path|method" on the first component at the path that has it.</summary>
    static void CallMethodAt(BossController boss, string pathAndMethod)
    {
        if (pathAndMethod.Split('|', 2) is not [var path, var method])
            return;
        if (boss.Transform.Find(path) is not { } target)
            return;
        foreach (Component component in target.GameObject.GetAll<Component>())
        {
            if (component.Call(method))
                return;
        }
    }

    /// <summary>Adds what distinguishes the boss from others with the same body.</summary>
    void AddSpecialities(BossController boss)
    {
        BossBreath.AddTo(boss, BreathElement);
        if (HueAcrossField != 0)
            boss.GameObject.GetOrAdd<HueShifter>().HueAcrossField = HueAcrossField;
        if (TrickName != "" && boss.Trick == null)
            BossTrick.AddTo(boss, TrickName, OpensWithTrick);
        boss.Traps = Traps;
        boss.Regrows = Regrows;
        boss.RoamsInLastPhase = OpensWithTrick && CopyCount == 1;
        boss.AddShieldGenerators(ShieldGenerators);
        BossArrival.AddTo(boss, ArrivalName);
    }

    void DisableShots(BossController boss)
    {
        boss.CreateBlockedShotLists();
        for (int phase = 0; phase < Math.Min(BlockedShotsByPhase.Count, boss.BlockedShotsByPhase.Count); phase++)
        {
            foreach (int shot in BlockedShotsByPhase[phase].Values)
                boss.BlockedShotsByPhase[phase].AddDistinct(shot);
        }
    }

    void ApplyShotSettings(GameObject copy)
    {
        foreach (ShotSetting setting in ShotSettings)
        {
            if (ObjectAt(copy, setting.Path, nameof(ShotSetting)) is not { } target)
                continue;
            if (target.Get<BaseShot>() is { } shot)
                setting.ApplySettings(shot);
        }
        foreach (GunSetting setting in GunSettings)
        {
            if (setting.ShotDelayFactor <= 0)
                continue;
            GameObject? target = ObjectAt(copy, setting.Path, nameof(GunSetting));
            if (target?.Get<ShotController>() is { } gun)
                gun.DifficultyDelayFactor = setting.ShotDelayFactor;
        }
    }

    GameObject? ObjectAt(GameObject copy, string path, string settingType)
    {
        if (path == "")
            return null;
        Transform? found = copy.Transform.Find(PathPrefix + path);
        if (found == null)
            Log.Warning($"A {settingType} of the boss {Template} has an invalid path: {PathPrefix}{path}");
        return found?.GameObject;
    }
}

/// <summary>Activates, deactivates and destroys another object together with its own.</summary>
public sealed class LinkedLifetime : Component
{
    public GameObject? LinkedObject;

    protected override void OnEnable() => LinkedObject?.SetActive(true);

    protected override void OnDisable()
    {
        if (LinkedObject.IsAlive() && LinkedObject.IsActiveItself && !GameObject.IsActiveItself)
            LinkedObject.SetActive(false);
    }

    protected override void OnDestroy()
    {
        if (LinkedObject.IsAlive())
            LinkedObject.Destroy();
    }
}
