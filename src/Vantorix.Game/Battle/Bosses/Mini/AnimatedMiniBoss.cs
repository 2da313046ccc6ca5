namespace Vantorix.Game;

/// <summary>
/// A mini-boss driven by its animator. After a cooldown it starts a random attack as soon as the ship is in front of
/// it. Events of its animations call the methods whose names begin with "On".
/// </summary>
public class AnimatedMiniBoss : Component
{
    /// <summary>The animator state of attack 1 is "P0_S1", and so on. Number 0 is the idle state.</summary>
    const string StatePrefix = "P0_S";
    const string IdleState = StatePrefix + "0";

    public Animator? Animator;
    public int AttackCount = 1;
    public List<BaseShot> Shots = [];
    public List<PatternGun> Guns = [];

    /// <summary>The mini-boss attacks while the ship is at most this angle, in degrees, to either side of it.</summary>
    public float ViewAngle = 45;
    public float AttackCooldown = 5;
    public float AttackCooldownLeft;

    readonly Dictionary<string, GameObject?> objectsByPath = [];

    bool IsSilenced => GetInParent<Enemy>() is { Guns.IsFireHeld: true };

    protected override void Wake()
    {
        Animator ??= GetInChildren<Animator>(inactive: true);
        if (Shots.Count == 0)
            Shots = GetAllInChildren<BaseShot>(inactive: true);
        if (Guns.Count == 0)
            Guns = GetAllInChildren<PatternGun>(inactive: true);
    }

    protected override void OnEnable() => AttackCooldownLeft = AttackCooldown;

    protected override void Update()
    {
        AttackCooldownLeft -= Time.Delta;
        if (AttackCooldownLeft <= 0 && AttackCount > 0 && Animator?.State == IdleState && !IsSilenced && CanSeeShip())
            StartAttack(GameRandom.Range(1, AttackCount + 1));
    }

    bool CanSeeShip()
    {
        if (TheShip.Transform is not { } ship)
            return false;
        float direction = PatternHelpers.GetAngle(Transform, ship);
        return MathF.Abs(Angles.GetShortestTurn(Transform.Rotation, direction)) <= ViewAngle;
    }

    public void StartAttack(int number)
    {
        Animator?.Play(StatePrefix + number);
        AttackCooldownLeft = AttackCooldown;
    }

    /// <summary>Fires a shot once, or starts a gun, which goes on shooting until it is stopped.</summary>
    /// <param name="name">Name of the object with the shot or the gun.</param>
    public void OnFire(string name)
    {
        if (!BattleManager.IsPlaying || IsSilenced)
            return;
        BaseShot? shot = Shots.Find(candidate => candidate.GameObject.Name == name);
        if (shot != null)
            shot.FireShot();
        else
            Guns.Find(gun => gun.GameObject.Name == name)?.StartShooting();
    }

    public void OnStopGun(string name) => Guns.Find(gun => gun.GameObject.Name == name)?.StopShooting();

    public void OnEnableObject(string path) => FindObject(path)?.SetActive(true);

    public void OnDisableObject(string path) => FindObject(path)?.SetActive(false);

    GameObject? FindObject(string path)
    {
        if (!objectsByPath.TryGetValue(path, out GameObject? part))
            objectsByPath[path] = part = Transform.Find(path)?.GameObject;
        return part;
    }
}
