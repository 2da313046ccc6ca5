namespace Vantorix.Game;

/// <summary>
/// Receives the events of a boss's animation clips that fire its guns and control its attacks. Components next to it
/// receive the others: <see cref="BossMoveEvents"/>, <see cref="BossPartEvents"/> and <see cref="BossEffectEvents"/>.
/// </summary>
public sealed class BossEventReceiver : AnimationEventReceiver
{
    public BossController? Boss;

    /// <summary>Another receiver of the same boss, whose shots and guns this one uses.</summary>
    public BossEventReceiver? ParentReceiver;

    /// <summary>A state to play at the start, for a designer who wants to look at it; usually empty.</summary>
    public string PreviewState = "";

    /// <summary>The shots that clips can fire; all those below the root if unset.</summary>
    public List<BaseShot> Shots = [];

    /// <summary>Those of the shots that push the boss back further than usual.</summary>
    public List<BaseShot> StrongRecoilShots = [];

    /// <summary>Those of the shots that also fire during a jump.</summary>
    public List<BaseShot> JumpShots = [];

    /// <summary>The guns that clips can start; all those below the root if unset.</summary>
    public List<PatternGun> Guns = [];

    /// <summary>Sound of shots that have none of their own.</summary>
    public string DefaultShotSound = "boss-shot";

    // Clips refer to shots and guns by the names of their objects.
    public readonly Dictionary<string, BaseShot> ShotsByName = [];
    public readonly Dictionary<string, PatternGun> GunsByName = [];

    /// <summary>Whether the boss can start something that must not happen during a jump.</summary>
    public bool CanAct => BattleManager.IsPlaying && Boss is not { IsJumping: true };

    protected override void Wake()
    {
        Root ??= Transform;
        if (ParentReceiver != null)
            CopyShotsFrom(ParentReceiver);
        Shots = FindShots();
        if (Guns.Count == 0)
            Guns = Root.GameObject.GetAllInChildren<PatternGun>(inactive: true);
        foreach (BaseShot shot in Shots.Where(static shot => shot.ShotSound == ""))
            SetDefaultSound(shot);
        IndexByName(Shots, ShotsByName);
        IndexByName(Guns, GunsByName);
    }

    List<BaseShot> FindShots() =>
        Shots.Count > 0 ? Shots : (Root ?? Transform).GameObject.GetAllInChildren<BaseShot>(inactive: true);

    public override string? FindMistake(AnimationEvent animationEvent)
    {
        if (animationEvent.Method != nameof(OnFire))
            return base.FindMistake(animationEvent);
        List<BaseShot> shots = (ParentReceiver ?? this).FindShots();
        return shots.Exists(shot => shot.Name == animationEvent.Argument)
            ? null
            : $"there is no shot {animationEvent.Argument}";
    }

    void CopyShotsFrom(BossEventReceiver parent)
    {
        Root = parent.Root;
        Shots = parent.Shots;
        Guns = parent.Guns;
        StrongRecoilShots = parent.StrongRecoilShots;
    }

    void SetDefaultSound(BaseShot shot)
    {
        shot.ShotSound = DefaultShotSound;
        shot.ShotSoundVolume = 0.7f;
        shot.MinShotSoundInterval = 0.12f;
    }

    static void IndexByName<T>(List<T> components, Dictionary<string, T> byName)
        where T : Component
    {
        foreach (T component in components)
        {
            if (!byName.TryAdd(component.Name, component))
                Log.Error($"A boss has two {typeof(T).Name}s with the name {component.Name}");
        }
    }

    protected override void OnEnable()
    {
        // The idle animation has a layer of its own and continues under all attacks.
        Get<Animator>()?.Play("Idle");
        if (PreviewState != "")
            Get<Animator>()?.Play(PreviewState);
    }

    /// <summary>Fires a shot once, and shows the recoil of the boss.</summary>
    public void OnFire(string shotName)
    {
        if (FindShot(shotName) is not { GameObject.IsActive: true } shot || !CanFire(shot))
            return;
        shot.FireShot();
        if (StrongRecoilShots.Contains(shot))
            Boss?.Recoil?.Kick(from: 0.2f, to: 0, seconds: 0.15f);
        else if (Boss is { Stun.IsActive: false, IsPlayingDeathAnimation: false })
            Boss.Recoil?.Show();
    }

    BaseShot? FindShot(string name) => ShotsByName.TryGetValue(name, out BaseShot? shot) && shot.Exists() ? shot : null;

    /// <summary>Only some shots are fired during a jump, and none during the boss's trick.</summary>
    bool CanFire(BaseShot shot)
    {
        bool isJumpInTheWay = Boss is { IsJumping: true } && !JumpShots.Contains(shot);
        return BattleManager.IsPlaying && Boss is not { Trick.ReplacesAttacks: true } && !isJumpInTheWay;
    }

    /// <summary>Fires the shot at a path once, without a recoil.</summary>
    public void OnFirePath(string path)
    {
        if (CanAct && FindComponent<BaseShot>(path) is { GameObject.IsActive: true } shot)
            shot.FireShot();
    }

    public void OnStopShot(string shotName)
    {
        if (FindShot(shotName) is not { } shot)
            return;
        shot.StopAllRoutines();
        shot.IsPatternRunning = false;
    }

    /// <summary>Starts a gun, which goes on shooting until it is stopped.</summary>
    public void OnFireGun(string gunName)
    {
        if (CanAct && GunsByName.TryGetValue(gunName, out PatternGun? gun) && gun.Exists() && gun.GameObject.IsActive)
            gun.StartShooting();
    }

    public void OnStopGun(string gunName) => GunsByName.GetValueOrDefault(gunName)?.StopShooting();

    /// <summary>Called at the start of each round of the main attack.</summary>
    public void OnMainAttackStart() => Boss?.Attacks.OnMainAttackStart();

    /// <summary>Called at the end of each round of the main attack.</summary>
    public void OnAttackFinished() => Boss?.Attacks.OnMainAttackEnd();

    public void OnSendTrap() => Boss?.Get<BossTraps>()?.SendTrap();

    public void OnSetShieldActive(int isOn) => Boss?.Get<BossShield>()?.SetRaised(isOn > 0);

    public void OnSetDamageTakenFactor(float factor) => Boss?.SetDamageTakenFactor(factor);

    public void OnSetShipCanFire(int isOn) => TheShip.Controller?.FiringBan.IsDisabledByBoss = isOn == 0;

    public void OnDeathAnimationEnd() => Boss?.KillWithoutAnimation();
}
