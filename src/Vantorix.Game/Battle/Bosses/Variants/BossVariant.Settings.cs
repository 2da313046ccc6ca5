namespace Vantorix.Game;

// The settings, and how they are applied to a boss. For the campaign, BossCatalog sets them according to
// data/Bosses/Campaign.txt.
public partial class BossVariant
{
    public string Template = "";

    /// <summary>Key of the player's wins and losses against this boss.</summary>
    public string BossId = "";

    // How the boss looks.

    /// <summary>Colour palette for all of the boss's sprites.</summary>
    public string Palette = "";

    /// <summary>Name of the decoration that distinguishes the boss from others with the same body.</summary>
    public string Sign = "";

    /// <summary>Degrees by which the boss's hue changes from one side of the field to the other.</summary>
    public float HueAcrossField;

    /// <summary>
    /// How the boss enters the field; see <see cref="BossArrival"/>. Empty for the usual entry from above.
    /// </summary>
    public string ArrivalName = "";

    // How strong it is.

    public float MaxHealth = 1000;
    public float BulletSpeedFactor = 1;
    public float AnimationSpeedFactor = 1;

    /// <summary>
    /// Intended seconds of the fight, in modes that even out its length; 0 leaves it to health and firepower.
    /// </summary>
    public float FightSeconds;

    // Its attacks.

    /// <summary>
    /// Replaces <see cref="BossAttacks.MainAttackRoundsRange"/> of the boss; empty to keep it.
    /// </summary>
    public int[] MainAttackRoundsRange = [];

    /// <summary>Attacks of the template that the boss does not use.</summary>
    public List<List<int>> BlockedAttacksByPhase = [];

    /// <summary>Number of steps by which the boss's special attacks get more bullets.</summary>
    public int ExtraBulletSteps;

    /// <summary>Name of an extra attack; see <see cref="BossTrick"/>.</summary>
    public string TrickName = "";

    /// <summary>Whether the boss begins the fight with this trick.</summary>
    public bool OpensWithTrick;

    /// <summary>Element that the boss breathes at the ship, in addition to its attacks.</summary>
    public ElementType BreathElement;

    /// <summary>Traps that the boss sends now and then in place of an attack.</summary>
    public TrapType[] Traps = [];

    // What only a few bosses can do.

    /// <summary>Parts that power the boss's shield.</summary>
    public string[] ShieldGenerators = [];

    /// <summary>Whether some destroyed arms revive.</summary>
    public bool RegrowsArms;

    /// <summary>The phase at whose end the boss flees; -1 for never.</summary>
    public int FleePhase = -1;

    /// <summary>The ship that the boss drops for a player who has only lost to it so far.</summary>
    public RematchShip? RematchShip;

    /// <summary>Shared by all bosses of the wave.</summary>
    BossEndurance? endurance;

    bool HasTargetDuration => FightSeconds > 0 && BattleManager.Instance.Mode.BossRules.AdaptToShip;

    /// <summary>
    /// Makes the fight shorter and slower. <paramref name="share"/> is its length as a fraction of a separate boss
    /// battle.
    /// </summary>
    public void MakeEasier(float share)
    {
        FightSeconds *= share;
        AnimationSpeedFactor *= MathF.Sqrt(share);
        BulletSpeedFactor *= MathF.Sqrt(share);
    }

    void Configure(GameObject boss)
    {
        Recolor(boss);
        if (FindController(boss) is { } controller)
            ConfigureLargeBoss(controller);
        else
            ConfigureMiniBoss(boss.GetAllInChildren<Enemy>(inactive: true));
    }

    void Recolor(GameObject boss)
    {
        BossDecoration.ShowOn(boss, Sign);
        if (Palette == "")
            return;
        foreach (SpriteRenderer renderer in boss.GetAllInChildren<SpriteRenderer>(inactive: true))
        {
            if (renderer.Sprite is { } sprite && sprite.Name.StartsWith("bosses/", StringComparison.Ordinal))
                renderer.Sprite = Sprite.Load(sprite.Name, Palette);
        }
    }

    /// <summary>
    /// Applies the strength to a mini-boss, which consists of ordinary enemies. They share the health in proportion to
    /// their own.
    /// </summary>
    void ConfigureMiniBoss(List<Enemy> enemies)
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

    void ConfigureLargeBoss(BossController boss)
    {
        if (BossId != "")
            boss.BossId = BossId;
        if (RematchShip != null)
            RematchHelp.AddTo(boss, RematchShip);
        SetStrength(boss);
        AddSpecialFeatures(boss);
        BlockAttacks(boss);
        // Applied only once, because it multiplies the bullets.
        if (!isCreated)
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
            boss.Endurance = endurance ??= new BossEndurance(FightSeconds, BossCount);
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
        // A pair has no room for that.
        boss.RoamsInLastPhase = OpensWithTrick && !IsPair;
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
