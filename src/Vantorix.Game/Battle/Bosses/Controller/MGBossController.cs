namespace Vantorix.Game;

/// <summary>
/// Controls a boss that consists of parts. It changes phase as parts are destroyed, and chooses the next shot. The
/// animator plays a shot as the state "P(phase)_S(shot)", whose events reach <see cref="MGAnimEvent"/>, fire the guns
/// and request the next shot.
/// </summary>
public partial class MGBossController : MGBaseModule
{
    public const float MGBOSS_HP_MULT = 1.8f;

    /// <summary>All bosses that have not been destroyed, including inactive ones.</summary>
    public static readonly List<MGBossController> instances = [];

    /// <summary>Key under which the player's wins and losses against this boss are stored.</summary>
    public string bossId = "";

    /// <summary>Animator of the boss; the first one among its children if unset.</summary>
    public Animator? anim;
    public MGAnimEvent? animEvent;

    /// <summary>Whether the boss may switch from one shot to another.</summary>
    public bool actionsEnabled = true;

    public bool isJumping;
    public bool isUsingBeam;
    public BossTrick? trick;

    /// <summary>Chance to jump, by phase.</summary>
    public float[] jumpRate = [0, 0, 0];
    public List<MGBaseModule> jumpers = [];
    public List<MGBaseModule> shieldGens = [];

    /// <summary>Whether the boss's armour stops the ship's bullets.</summary>
    public bool canBlockDmg = true;
    public bool hideHealthBars;

    public AudioSource? asIntro;
    public AudioSource? asShotSwitch;
    public AudioSource? asShotSwitchBack;
    public AudioSource? asPlayerDieLaugh;
    public string acIntro = "boss-arrives";
    public string acShotSwitch = "boss-switch";
    public string acPlayerDieLaugh = "boss-laugh";
    public MGSimpleSpawner? mainSpawner;

    /// <summary>Templates to preload into the pool, and how many of each.</summary>
    public List<PreloadEntry> objsToPool = [];

    public readonly Dictionary<string, MGBaseModule> allModules = [];

    Animator[] animators = [];
    MGSpin[] spinners = [];
    MGLaserMatrix[] laserMatrices = [];
    MGBombDetonator[] detonators = [];
    MGBossMove? mover;
    BossMinimove? miniMove;

    static MGBossController()
    {
        World.OnSceneEnd(instances.Clear);
        World.OnReset(static () => _bossWinLoss = null);
    }

    public override bool IsTargetable => childModules.Count == 0 && base.IsTargetable;

    public string currentClipName => anim is { IsActiveAndEnabled: true } ? anim.State : "";

    protected override void Wake()
    {
        // -1 keeps Enemy from starting the animation after a random delay.
        boss = true;
        timeDelayAnim = -1;
        base.Wake();
        instances.AddDistinct(this);
        parentBossController = this;
        if (childModules.Count == 0)
            childModules = [.. GetAllInChildren<MGBaseModule>(inactive: true).Where(module => module != this)];
        CopyShotGaps();
        InitTmpDisabledShots();
        FindParts();
        RegisterModules();
        InitModuleProperties();
    }

    void FindParts()
    {
        anim ??= GetInChildren<Animator>(inactive: true);
        animators = [.. GetAllInChildren<Animator>(inactive: true)];
        spinners = [.. GetAllInChildren<MGSpin>(inactive: true)];
        laserMatrices = [.. GetAllInChildren<MGLaserMatrix>(inactive: true)];
        detonators = [.. GetAllInChildren<MGBombDetonator>(inactive: true)];
        miniMove = GetInChildren<BossMinimove>(inactive: true);
        mover = GetInChildren<MGBossMove>(inactive: true);
        if (mover != null)
        {
            mover.owner = this;
            mover.miniMove ??= miniMove;
        }
        animEvent ??= GetInChildren<MGAnimEvent>(inactive: true);
        foreach (MGAnimEvent receiver in GetAllInChildren<MGAnimEvent>(inactive: true))
            receiver.owner = this;
        foreach (MGSpawner spawner in GetAllInChildren<MGSpawner>(inactive: true))
            spawner.owner = this;
    }

    void RegisterModules()
    {
        int number = 0;
        for (int phase = 0; phase < phaseObjects.Length; phase++)
        {
            foreach (MGBaseModule module in phaseObjects[phase])
            {
                if (module.moduleId == "")
                    module.moduleId = number.ToString();
                number++;
                module.myPhase = phase;
                module.isDormant = phase > 0 && module.percToChangePhase == 0;
                allModules[module.moduleId] = module;
            }
        }
        if (Battle is { bossRush: true })
            canHeal = canBlockDmg = false;
    }

    /// <summary>
    /// Applies the boss's settings to its parts. Has to be called again after a difficulty variant has changed them.
    /// </summary>
    public void InitModuleProperties()
    {
        if (!canBlockDmg)
        {
            foreach (MGObstructor obstructor in GetAllInChildren<MGObstructor>(inactive: true))
                obstructor.SwitchOff();
        }
        foreach (MGBaseModule module in allModules.Values)
        {
            if (module == this)
                continue;
            if (hideHealthBars)
                module.healthBar?.GameObject.SetActive(false);
            module.canDie = modulesCanDie || (criticalCanDie && module.isCritical);
        }
    }

    protected override void OnEnable()
    {
        isBossDestroyed = false;
        base.OnEnable();
        StartRoutine(OfferRematchHelp());
    }

    protected override void Start()
    {
        base.Start();
        currentPhase = 0;
        anim?.SetBool("flyAwayEnabled", flyAwayEnabled);
        listPhaseShots = [.. phaseShots.Select(static count => Enumerable.Range(0, count).ToList())];
        InitHealth();
        SetBulletSpeedMult(-1);
        SetAnimSpeedMult(0);
        RegisterShotParts();
        SetUpModules();
        KeepLostArms();
        RaiseShield();
        foreach (PreloadEntry entry in objsToPool)
            Pools.PreloadSoon(entry.template, entry.count);
        PlayVoice(asIntro, acIntro);
        RefreshPhaseDuration();
        StartRoutine(GrowAngry());
    }

    void SetUpModules()
    {
        float totalHealth = 0;
        for (int phase = 0; phase < phaseObjects.Length; phase++)
        {
            foreach (MGBaseModule module in phaseObjects[phase])
            {
                module.parentBossController = this;
                module.InitModule();
                totalHealth += module.hp;
                if (module.templateBurning == "")
                    module.templateBurning = templateBurning;
                if (module.isJumper)
                    jumpers.Add(module);
                if (module.isShieldGen)
                    shieldGens.Add(module);
                if (module.phaseMainShot >= 0)
                    MainShotPartsOf(module.phaseMainShot).Add(module);
                foreach (int shot in module.disableShotsOnDes)
                    PartsNeededFor(phase, shot).Add(module);
            }
        }
        if (!isMultiHpSet)
            hp = maxHp = totalHealth;
    }

    protected override void Update()
    {
        base.Update();
        UpdatePhaseTimer();
        if (dropShipTutorial && hp < 0.95f * maxHp)
            DropTutorialShip();
        if (healthBar is { GameObject.Active: true } && maxHp > 0)
            UpdateHealthBar();
    }

    protected override void OnDestroy()
    {
        instances.Remove(this);
        base.OnDestroy();
    }

    /// <summary>
    /// Laughs at the player's defeat. The game-over screen mutes battle sounds, so this one is played as a UI sound.
    /// </summary>
    public void Laugh()
    {
        if (asPlayerDieLaugh is { IsActiveAndEnabled: true })
            asPlayerDieLaugh.Play();
        else
            SoundManager.Instance.PlaySoundUI(acPlayerDieLaugh, isOneShot: true);
    }

    void PlayVoice(AudioSource? source, string clip)
    {
        if (source is { IsActiveAndEnabled: true })
            source.Play();
        else
            SoundManager.Instance.PlaySoundFx(clip);
    }

    public void DisableJumping()
    {
        jumpRate = [0, 0, 0];
        isJumping = false;
    }
}

/// <summary>A template to preload, and how many instances the fight will need.</summary>
public sealed class PreloadEntry
{
    public string template = "";
    public int count = 10;
}

/// <summary>One list inside a setting that is a list of lists.</summary>
public sealed class IntList
{
    public List<int> list = [];
}
