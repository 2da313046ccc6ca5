namespace Vantorix.Game;

/// <summary>
/// Controls a boss that consists of parts. It goes on to the next phase as parts are destroyed, and ends the fight with
/// the last one. <see cref="BossAttacks"/> chooses the attacks. What only some bosses can do is in components of their
/// own, such as <see cref="BossTrick"/>. The health, the phases and the death are in the other files of this class.
/// </summary>
public partial class BossController : BossPart
{
    /// <summary>All bosses that have not been destroyed, including inactive ones.</summary>
    public static readonly List<BossController> AllBosses = [];

    /// <summary>Key under which the player's wins and losses against this boss are stored.</summary>
    public string BossId = "";

    /// <summary>Animator of the boss; the first one in it if unset.</summary>
    public Animator? BodyAnimator;
    public List<GameObject> ShownWhileStunned = [];
    public string IntroSound = "boss-arrives";
    public string LaughSound = "boss-laugh";

    /// <summary>Whether the boss is in the middle of a jump or a leap. Most of its guns are silent meanwhile.</summary>
    public bool IsJumping;

    /// <summary>Whether the boss must not move on, because an attack needs it where it is.</summary>
    public bool IsHeldInPlace;

    public bool AreHealthBarsHidden;

    /// <summary>An extra attack that can take the place of an ordinary one.</summary>
    public BossTrick? Trick;

    /// <summary>Lets the boss flee after one of its phases; null if it fights to the end.</summary>
    public BossEscape? Escape;
    public bool CanFlee = true;

    static BossController() => World.OnSceneEnd(AllBosses.Clear);

    public BossController()
    {
        Attacks = new BossAttacks(this);
        Speed = new BossSpeed(this);
        Stun = new BossStun(this);
    }

    public BossAttacks Attacks { get; }
    public BossSpeed Speed { get; }
    public BossStun Stun { get; }

    public BossEventReceiver? EventReceiver { get; private set; }
    internal JumpingBossMove? Mover { get; private set; }
    internal BossTurner? Turner { get; private set; }
    internal BossRecoil? Recoil { get; private set; }

    public override bool IsBoss => true;

    public override bool IsTargetable => ChildParts.Count == 0 && base.IsTargetable;

    public string CurrentClipName => BodyAnimator is { IsActiveAndEnabled: true } ? BodyAnimator.State : "";

    protected override void Wake()
    {
        IsAnimatedByOthers = true;
        base.Wake();
        AllBosses.AddDistinct(this);
        OwningBoss = this;
        if (ChildParts.Count == 0)
            ChildParts = [.. GetAllInChildren<BossPart>(inactive: true).Where(part => part != this)];
        FindComponents();
        AssignPartsToPhases();
        ApplySettingsToParts();
    }

    void FindComponents()
    {
        BodyAnimator ??= GetInChildren<Animator>(inactive: true);
        EventReceiver = GetInChildren<BossEventReceiver>(inactive: true);
        Recoil = Get<BossRecoil>();
        Turner = GetInChildren<BossTurner>(inactive: true);
        Mover = GetInChildren<JumpingBossMove>(inactive: true);
        if (Mover != null)
        {
            Mover.Boss = this;
            Mover.Turner ??= Turner;
        }
        Speed.FindComponents();
        Stun.FindComponents();
        foreach (BossEventReceiver receiver in GetAllInChildren<BossEventReceiver>(inactive: true))
            receiver.Boss = this;
        foreach (EscortSpawner spawner in GetAllInChildren<EscortSpawner>(inactive: true))
            spawner.Boss = this;
    }

    /// <summary>
    /// Tells the parts whether they show their health and can die. Has to be called again after a difficulty variant
    /// has changed that.
    /// </summary>
    public void ApplySettingsToParts()
    {
        foreach (BossPart part in Phases.SelectMany(static phase => phase.Parts))
        {
            if (AreHealthBarsHidden)
                part.HealthBar?.GameObject.SetActive(false);
            part.CanDie = CanPartsDie || (CanCriticalPartsDie && part.IsCritical);
        }
    }

    protected override void OnEnable()
    {
        isGone = false;
        base.OnEnable();
        BossDrops.StartPickupDrops();
        // Makes the next update end the last stun.
        Stun.SecondsLeft = 0;
    }

    protected override void Start()
    {
        BeginFight();
        base.Start();
        BodyAnimator?.SetBool("flyAwayEnabled", CanFlee);
        foreach (BossPhase phase in Phases)
            phase.Attacks.MakeAvailable(phase.AttackCount);
        InitialiseHealth();
        Speed.Apply();
        AttackPartFinder.AssignParts(this);
        ConnectParts();
        SoundManager.Instance.PlayEffect(IntroSound);
        ResetPhaseTimer();
        StartRoutine(Speed.SpeedUpWhileAngry());
    }

    void BeginFight()
    {
        if (GameContext.Instance.IsTutorial)
            GameObject.Add<TutorialBoss>();
        BattleExpertItems.Report(ExpertItemConditionId.OnBossMeet, enemy: this);
        BattlePilots.HelpAgainstBoss(this);
    }

    /// <summary>Tells the parts of all phases that they belong to this boss, and adds up their health.</summary>
    void ConnectParts()
    {
        float totalHealth = 0;
        foreach (BossPart part in Phases.SelectMany(static phase => phase.Parts))
        {
            part.OwningBoss = this;
            totalHealth += part.Health;
            if (part.FireTemplate == "")
                part.FireTemplate = FireTemplate;
        }
        if (!IsHealthPreset)
            Health = MaxHealth = totalHealth;
    }

    protected override void Update()
    {
        base.Update();
        Stun.Update();
        UpdatePhaseTimer();
        if (HealthBar is { GameObject.IsActive: true } && MaxHealth > 0)
            UpdateHealthBar();
    }

    protected override void OnDestroy()
    {
        AllBosses.Remove(this);
        base.OnDestroy();
    }

    /// <summary>Called when a part is destroyed. Takes everything from the boss that depended on it.</summary>
    public override void OnChildDeath(BossPart part)
    {
        ClearAnimatorFlag(part.Name);
        if (part.IsNeededToJump && !ChildParts.Exists(static other => other is { IsNeededToJump: true, IsDead: false }))
            DisableJumps();
        part.Died.Raise();
        if (part.MainAttackPhase >= 0)
            Phases[part.MainAttackPhase].Attacks.RemovePart(part);
        if (part.OwnPhase >= 0)
            RemovePartAttacks(part);
        AdvanceIfPhaseOver();
    }

    void RemovePartAttacks(BossPart part)
    {
        List<int> lostAttacks = Phases[part.OwnPhase].Attacks.RemovePart(part);
        if (lostAttacks.Count == 0)
            return;
        lostAttacks.ForEach(attack => ClearAnimatorFlag($"P{part.OwnPhase}_S{attack}"));
        CurrentPhase.Attacks.FillBag();
    }

    /// <summary>
    /// Clips can depend on flags with the names of parts and attacks, which the boss loses in the fight.
    /// </summary>
    void ClearAnimatorFlag(string name)
    {
        if (BodyAnimator?.HasParameter(name) == true)
            BodyAnimator.SetBool(name, false);
    }

    void DisableJumps()
    {
        Phases.ForEach(static phase => phase.JumpChance = 0);
        IsJumping = false;
    }

    public override void SetBulletSpeedFactor(float factor)
    {
        Speed.BulletFactor = factor;
        base.SetBulletSpeedFactor(Speed.TotalBulletFactor);
    }

    /// <summary>
    /// Laughs at the player's defeat. The game-over screen mutes battle sounds, so this one is played as a UI sound.
    /// </summary>
    public void Laugh() => SoundManager.Instance.PlayInterfaceSound(LaughSound, isOneShot: true);
}
