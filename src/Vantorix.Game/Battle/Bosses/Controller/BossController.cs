namespace Vantorix.Game;

/// <summary>
/// Controls a boss that consists of parts. It changes its phase as parts are destroyed, and chooses the next attack.
/// Each attack is an animation, the state "P(phase)_S(attack)". Its events reach <see cref="BossEventReceiver"/>, which
/// fires the guns and requests the next attack.
/// </summary>
public partial class BossController : BossPart
{
    public const float DefaultHealthFactor = 1.8f;

    /// <summary>All bosses that have not been destroyed, including inactive ones.</summary>
    public static readonly List<BossController> AllBosses = [];

    /// <summary>Key under which the player's wins and losses against this boss are stored.</summary>
    public string BossId = "";

    /// <summary>Animator of the boss; the first one in it if unset.</summary>
    public Animator? BodyAnimator;
    public BossEventReceiver? EventReceiver;

    /// <summary>Whether the boss may switch from one attack to another.</summary>
    public bool CanSwitchAttacks = true;

    public bool IsJumping;

    /// <summary>Whether the boss must not move on, because an attack needs it where it is.</summary>
    public bool IsHeldInPlace;

    /// <summary>An extra attack that can take the place of an ordinary one.</summary>
    public BossTrick? Trick;
    public float[] JumpChanceByPhase = [0, 0, 0];

    /// <summary>Living parts without which the boss cannot jump.</summary>
    public List<BossPart> JumpParts = [];

    /// <summary>Living parts that keep up the shield.</summary>
    public List<BossPart> ShieldGenerators = [];

    /// <summary>Whether the boss's armour stops the ship's bullets.</summary>
    public bool HasArmour = true;
    public bool AreHealthBarsHidden;

    public string IntroSound = "boss-arrives";
    public string SwitchSound = "boss-switch";
    public string LaughSound = "boss-laugh";

    Animator[] animators = [];
    Rotator[] spinners = [];
    LaserGrid[] laserGrids = [];
    BombDetonator[] detonators = [];
    LeapingBossMove? mover;
    BossTurner? turner;

    static BossController()
    {
        World.OnSceneEnd(AllBosses.Clear);
        World.OnReset(static () => recordsByBoss = null);
    }

    public override bool IsTargetable => ChildParts.Count == 0 && base.IsTargetable;

    public string CurrentClipName => BodyAnimator is { IsActiveAndEnabled: true } ? BodyAnimator.State : "";

    protected override void Wake()
    {
        IsBossOrPart = true;
        // Keeps Enemy from starting the animation after a random delay.
        MaxAnimationDelay = -1;
        base.Wake();
        AllBosses.AddDistinct(this);
        OwningBoss = this;
        if (ChildParts.Count == 0)
            ChildParts = [.. GetAllInChildren<BossPart>(inactive: true).Where(part => part != this)];
        ResetBagsUntilNextUse();
        CreateBlockedAttackLists();
        FindComponents();
        RegisterParts();
        ApplySettingsToParts();
    }

    void FindComponents()
    {
        BodyAnimator ??= GetInChildren<Animator>(inactive: true);
        animators = [.. GetAllInChildren<Animator>(inactive: true)];
        spinners = [.. GetAllInChildren<Rotator>(inactive: true)];
        laserGrids = [.. GetAllInChildren<LaserGrid>(inactive: true)];
        detonators = [.. GetAllInChildren<BombDetonator>(inactive: true)];
        turner = GetInChildren<BossTurner>(inactive: true);
        mover = GetInChildren<LeapingBossMove>(inactive: true);
        if (mover != null)
        {
            mover.Boss = this;
            mover.Turner ??= turner;
        }
        EventReceiver ??= GetInChildren<BossEventReceiver>(inactive: true);
        foreach (BossEventReceiver receiver in GetAllInChildren<BossEventReceiver>(inactive: true))
            receiver.Boss = this;
        foreach (EscortSpawner spawner in GetAllInChildren<EscortSpawner>(inactive: true))
            spawner.Boss = this;
    }

    /// <summary>Tells each part its phase.</summary>
    void RegisterParts()
    {
        for (int phase = 0; phase < PartsByPhase.Length; phase++)
        {
            foreach (BossPart part in PartsByPhase[phase])
            {
                part.OwnPhase = phase;
                part.IsDormant = phase > 0 && part.PhaseEndHealthFraction == 0;
            }
        }
        if (Battle is { Mode.IsBossRush: true })
            CanPartsHeal = HasArmour = false;
    }

    /// <summary>
    /// Applies the boss's settings to its parts. Has to be called again after a difficulty variant has changed them.
    /// </summary>
    public void ApplySettingsToParts()
    {
        if (!HasArmour)
        {
            foreach (BossArmour armour in GetAllInChildren<BossArmour>(inactive: true))
                armour.SwitchOff();
        }
        foreach (BossPart part in PartsByPhase.SelectMany(static parts => parts))
        {
            if (part == this)
                continue;
            if (AreHealthBarsHidden)
                part.HealthBar?.GameObject.SetActive(false);
            part.CanDie = CanPartsDie || (CanCriticalPartsDie && part.IsCritical);
        }
    }

    protected override void OnEnable()
    {
        HasFallenApart = false;
        base.OnEnable();
        StartRoutine(OfferRematchHelp());
    }

    protected override void Start()
    {
        base.Start();
        CurrentPhase = 0;
        BodyAnimator?.SetBool("flyAwayEnabled", CanFlee);
        AvailableAttacksByPhase = [.. AttackCountByPhase.Select(static count => Enumerable.Range(0, count).ToList())];
        InitialiseHealth();
        ApplySpeedBonuses();
        RegisterAttackParts();
        SetUpParts();
        KeepLostArms();
        ActivateGeneratorShield();
        SoundManager.Instance.PlayEffect(IntroSound);
        ResetPhaseTimer();
        StartRoutine(SpeedUpWhileAngry());
    }

    /// <summary>Notes what the boss will lose with each part, and adds up their health.</summary>
    void SetUpParts()
    {
        float totalHealth = 0;
        for (int phase = 0; phase < PartsByPhase.Length; phase++)
        {
            foreach (BossPart part in PartsByPhase[phase])
            {
                part.OwningBoss = this;
                totalHealth += part.Health;
                if (part.FireTemplate == "")
                    part.FireTemplate = FireTemplate;
                if (part.IsNeededToJump)
                    JumpParts.Add(part);
                if (part.IsShieldGenerator)
                    ShieldGenerators.Add(part);
                if (part.MainAttackPhase >= 0)
                    MainAttackPartsOf(part.MainAttackPhase).Add(part);
                foreach (int attack in part.AttacksLostOnDeath)
                    PartsNeededFor(phase, attack).Add(part);
            }
        }
        if (!IsHealthPreset)
            Health = MaxHealth = totalHealth;
    }

    protected override void Update()
    {
        const float TutorialDropHealthFraction = 0.95f;
        base.Update();
        UpdatePhaseTimer();
        if (ShouldDropTutorialShip && Health < TutorialDropHealthFraction * MaxHealth)
            DropTutorialShip();
        if (HealthBar is { GameObject.IsActive: true } && MaxHealth > 0)
            UpdateHealthBar();
    }

    protected override void OnDestroy()
    {
        AllBosses.Remove(this);
        base.OnDestroy();
    }

    /// <summary>
    /// Laughs at the player's defeat. The game-over screen mutes battle sounds, so this one is played as a UI sound.
    /// </summary>
    public void Laugh() => SoundManager.Instance.PlayInterfaceSound(LaughSound, isOneShot: true);

    public void DisableJumping()
    {
        JumpChanceByPhase = [0, 0, 0];
        IsJumping = false;
    }
}

/// <summary>One list inside a setting that is a list of lists.</summary>
public sealed class NumberList
{
    public List<int> Values = [];
}
