namespace Vantorix.Game;

/// <summary>
/// A mini-boss driven by its animator. After a cooldown it uses a random skill as soon as the ship is in front of it.
/// </summary>
public class MGMiniBoss : Component
{
    const string IdleState = "P0_S0";

    public Animator? anim;

    /// <summary>Number of skills, which are the animator states "P0_S1", "P0_S2" and so on.</summary>
    public int skills = 1;
    public List<SkarvelBaseShot> shots = [];
    public List<SkarvelShotCtrl> ctrls = [];

    /// <summary>Largest angle to either side, in degrees, at which it sees the ship.</summary>
    public float viewAngle = 45;
    public float actionGap = 5;
    public float curActionGap;

    readonly Dictionary<string, GameObject?> objectsByPath = [];

    bool IsSilenced => GetInParent<Enemy>() is { isFireHeld: true };

    protected override void Wake()
    {
        anim ??= GetInChildren<Animator>(inactive: true);
        if (shots.Count == 0)
            shots = GetAllInChildren<SkarvelBaseShot>(inactive: true);
        if (ctrls.Count == 0)
            ctrls = GetAllInChildren<SkarvelShotCtrl>(inactive: true);
    }

    protected override void OnEnable() => curActionGap = actionGap;

    protected override void Update()
    {
        curActionGap -= Time.Delta;
        if (curActionGap <= 0 && skills > 0 && anim?.State == IdleState && !IsSilenced && SeesShip())
            UseSkill(Rng.Range(1, skills + 1));
    }

    bool SeesShip() =>
        TheShip.Transform is { } ship
        && MathF.Abs(Angles.Delta(Transform.Rotation, SkarvelUtil.GetZAngleFromTwoPositions(Transform, ship)))
            <= viewAngle;

    public void UseSkill(int id)
    {
        anim?.Play("P0_S" + id);
        curActionGap = actionGap;
    }

    public void OnFire(string name)
    {
        if (!GameManager.isPlaying || IsSilenced)
            return;
        SkarvelBaseShot? shot = shots.Find(candidate => candidate.GameObject.Name == name);
        if (shot != null)
            shot.Shot();
        else
            ctrls.Find(gun => gun.GameObject.Name == name)?.StartShotRoutine();
    }

    public void OnStopFire(string name) => ctrls.Find(gun => gun.GameObject.Name == name)?.StopShotRoutine();

    public void OnEnableObject(string path) => Part(path)?.SetActive(true);

    public void OnDisableObject(string path) => Part(path)?.SetActive(false);

    GameObject? Part(string path)
    {
        if (!objectsByPath.TryGetValue(path, out GameObject? part))
            objectsByPath[path] = part = Transform.Find(path)?.GameObject;
        return part;
    }
}
