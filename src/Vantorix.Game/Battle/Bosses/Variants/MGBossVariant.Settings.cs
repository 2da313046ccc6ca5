/*
 * Applies the variant's settings to one copy of the boss at a time. ApplyDifficult stores a copy
 * in instObject and calls _ApplyDifficult, which recolours it and then either configures its
 * controller or, if it has none, spreads the health over its enemies. The same copies pass through
 * here again when the battle changes the health, so steps that would add up are guarded. All
 * copies share one endurance object. LinkedLifetime ties a single boss to its wave.
 */
namespace Vantorix.Game;

// Applies the settings to each copy of the boss.
public partial class MGBossVariant
{
    public GameObject _ApplyDifficult(bool attachExistence)
    {
        GameObject copy = instObject!;
        // Requested only when there is a single copy, so that the wave goes when the boss does.
        // With a pair, the first death must not take the other along.
        if (attachExistence)
            copy.GetOrAdd<LinkedLifetime>().other = GameObject;
        Recolour(copy);
        if (copy.GetInChildren<MGBossController>(inactive: true) is { } boss)
            Configure(boss, copy);
        else
            DistributeHealth(copy.GetAllInChildren<Enemy>(inactive: true));
        return copy;
    }

    bool HasTargetDuration => seconds > 0 && GameManager.Instance.Mode.AdaptsBossHealth;

    /// <summary>Distributes the health in proportion among the ordinary enemies that make up the boss.</summary>
    void DistributeHealth(List<Enemy> enemies)
    {
        // With enemies of 100 and 300 health and a maxHP of 1000, they get 250 and 750. An empty
        // list also sums to 0 and returns early, so enemies[0] exists below.
        float total = enemies.Sum(static enemy => enemy.hp);
        if (total <= 0)
            return;
        foreach (Enemy enemy in enemies)
        {
            enemy.SetHp(enemy.hp / total * maxHP);
            enemy.SetBulletSpeedMult(bulletSpeedMult);
            if (HasTargetDuration)
                enemy.endurance = endurance ??= new BossEndurance(seconds, enemies.Count);
        }
        BossBreath.Give(enemies[0], breath);
    }

    void Recolour(GameObject copy)
    {
        BossDecoration.Give(copy, sign);
        if (palette == "")
            return;
        foreach (SpriteRenderer renderer in copy.GetAllInChildren<SpriteRenderer>(inactive: true))
        {
            // Other sprites below the copy, whose names lack this prefix, keep their colours.
            if (renderer.Sprite is { } sprite && sprite.Name.StartsWith("bosses/", StringComparison.Ordinal))
                renderer.Sprite = Sprite.Load(sprite.Name, palette);
        }
    }

    void Configure(MGBossController boss, GameObject copy)
    {
        if (bossId != "")
            boss.bossId = bossId;
        if (shipDropOnRematch.Count > 0)
            boss.shipDropOnRematch = shipDropOnRematch;
        if (boss.isMultiHpSet)
            boss.SetHp(maxHP);
        else
            boss.hp = maxHP;
        if (idleRange.Length == 2 && boss.animEvent != null)
            boss.animEvent.idleRange = idleRange;
        boss.healthMult = healthMult;
        boss.bulletSpeedMult = bulletSpeedMult;
        boss.animSpeedMult = animSpeedMult;
        // The first boss configured creates the object, and later ones reuse it, including the
        // stronger clone, which spawnCount does not include.
        if (HasTargetDuration)
            boss.endurance = endurance ??= new BossEndurance(seconds, spawnCount);
        boss.flyAwayEnabled = flyAwayEnabled;
        if (fleePhase >= 0)
            MGBossFlyAway.EnableFor(boss, fleePhase);
        Set(canBlockDmg, ref boss.canBlockDmg);
        Set(canHeal, ref boss.canHeal);
        Set(modulesCanDie, ref boss.modulesCanDie);
        // A negative value keeps the template's setting, 0 turns the animation off, and anything
        // else turns it on.
        if (hasDieAnim >= 0)
            boss.hasDieAnim = hasDieAnim != 0;
        if (spawnActionDelay.Length == 2)
            boss.spawnActionDelay = spawnActionDelay;
        foreach (string path in deactivatedObjects)
            boss.Transform.Find(path)?.GameObject.SetActive(false);
        foreach (string call in invokes)
            CallAt(boss, call);
        BossBreath.Give(boss, breath);
        if (hueAcrossField != 0)
            boss.GameObject.GetOrAdd<MGColorChangeGroup>().hueAcrossField = hueAcrossField;
        if (trick != "" && boss.trick == null)
            BossTrick.Give(boss, trick, opensWithTrick);
        boss.traps = traps;
        boss.regrows = regrows;
        boss.roamsInLastPhase = opensWithTrick && spawnCount == 1;
        boss.AddShieldGenerators(shieldedBy);
        BossArrival.Give(boss, comes);
        DisableShots(boss);
        // isPlaced becomes true only at the end of the first ApplyDifficult, so the copies and the
        // clone each get their bullets once. Repeating this would multiply them again.
        if (!isPlaced)
            ExtraBullets.Give(boss, extraBulletSteps);
        ChangeShots(copy);
        boss.InitModuleProperties();
    }

    /// <summary>
    /// Default leaves the flag as the template has it.
    /// </summary>
    static void Set(BoolState value, ref bool flag)
    {
        if (value != BoolState.Default)
            flag = value == BoolState.True;
    }

    /// <summary>
    /// For example, "Arm/Left|Open" finds the child Arm/Left and stops at the first component that
    /// accepts the call to Open. An entry without a separator or with an unknown path is skipped
    /// silently.
    /// </summary>
    static void CallAt(MGBossController boss, string path_method)
    {
        int separator = path_method.IndexOf('|');
        if (separator < 0 || boss.Transform.Find(path_method[..separator]) is not { } target)
            return;
        string method = path_method[(separator + 1)..];
        foreach (Component component in target.GameObject.GetAll<Component>())
        {
            if (component.Call(method))
                return;
        }
    }

    void DisableShots(MGBossController boss)
    {
        boss.InitTmpDisabledShots();
        // Phases beyond the shorter list are ignored, and AddDistinct keeps repeated calls from
        // piling up duplicates.
        for (int phase = 0; phase < Math.Min(disabledShots.Count, boss.tmpDisabledShots.Count); phase++)
        {
            foreach (int shot in disabledShots[phase].list)
                boss.tmpDisabledShots[phase].AddDistinct(shot);
        }
    }

    void ChangeShots(GameObject copy)
    {
        foreach (MGBossVariant_ShotSetting setting in shotSettings)
        {
            if (Place(copy, setting.path, nameof(MGBossVariant_ShotSetting)) is not { } target)
                continue;
            if (target.Get<SkarvelBaseShot>() is { } shot)
                setting.ApplySettings(shot);
        }
        foreach (MGBossVariant_ShotCtrlSetting setting in shotCtrlSettings)
        {
            // Skipped before the path is looked up, so such an entry logs no warning either.
            if (setting.shotDelayMultMult <= 0)
                continue;
            GameObject? target = Place(copy, setting.path, nameof(MGBossVariant_ShotCtrlSetting));
            if (target?.Get<SkarvelShotCtrl>() is { } gun)
                gun.shotDelayMultMult = setting.shotDelayMultMult;
        }
    }

    GameObject? Place(GameObject copy, string path, string settingType)
    {
        // An empty path means no target and is not reported, unlike a path that leads nowhere.
        if (path == "")
            return null;
        Transform? found = copy.Transform.Find(pathPrefix + path);
        if (found == null)
            Log.Warning($"WARNING: {settingType} invalid path: {pathPrefix}{path}");
        return found?.GameObject;
    }
}

/// <summary>Activates, deactivates and destroys another object together with its own.</summary>
public sealed class LinkedLifetime : Component
{
    public GameObject? other;

    protected override void OnEnable() => other?.SetActive(true);

    protected override void OnDisable()
    {
        // If only a parent was deactivated, this object's own flag is still set, and the other
        // object is left as it is.
        if (other.IsAlive() && other.ActiveSelf && !GameObject.ActiveSelf)
            other.SetActive(false);
    }

    protected override void OnDestroy()
    {
        if (other.IsAlive())
            other.Destroy();
    }
}
