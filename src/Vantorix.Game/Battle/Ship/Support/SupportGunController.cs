using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A drifting gunship. A player who touches it for a moment activates it: it flies to its post at the bottom, fires at
/// enemies for a while, and leaves.
/// </summary>
public sealed class SupportGunController : Component
{
    enum Stage
    {
        Falling,
        OnTheWay,
        Firing,
        Leaving,
    }

    const float ContactTime = 2;
    const float FallSpeed = 2;
    const float PostSpeed = 4;
    const float LeaveSpeed = 5;
    const float Top = 18;
    const float MinY = -8;
    const float FirstShotDelay = 3;
    const float MaxTurnPerFrame = 5;

    /// <summary>
    /// Damage of each bullet in the roguelite mode, as a share of the weapon's damage per second. A fixed value would
    /// not keep up with the enemies' health there.
    /// </summary>
    const float WeaponDamageShare = 0.05f;

    static readonly Vector2 Post = new(-2.2f, -5);

    /// <summary>Seconds for which the gunship fires.</summary>
    public float timeLife = 30;

    /// <summary>Seconds of contact still needed to activate the gunship.</summary>
    public float timeActive = ContactTime;
    public Enemy? targetEnemy;
    public Transform tranGun = null!;
    public ArcBar loadingProcess = null!;
    public SupportGunAttack attack = null!;
    public GameObject lightActive = null!;
    public GameObject pilot = null!;

    Stage stage;
    bool isTouched;

    public bool isActive => stage == Stage.Firing;

    protected override void OnEnable()
    {
        stage = Stage.Falling;
        isTouched = false;
        timeActive = ContactTime;
        lightActive.SetActive(true);
        pilot.SetActive(false);
        loadingProcess.GameObject.SetActive(false);
    }

    protected override void OnContactBegin(Contact contact) => isTouched |= contact.Tag == "Player";

    protected override void OnContactEnd(Contact contact) => isTouched &= contact.Tag != "Player";

    protected override void Update()
    {
        if (Time.Delta <= 0)
            return;
        if (stage == Stage.Falling)
            Drift(Time.Delta);
        float targetRotation = stage == Stage.Firing ? Aim() : 0;
        tranGun.LocalRotation = Angles.Towards(tranGun.LocalRotation, targetRotation, MaxTurnPerFrame);
    }

    void Drift(float delta)
    {
        timeActive = isTouched ? timeActive - delta : ContactTime;
        loadingProcess.GameObject.SetActive(isTouched);
        loadingProcess.progress = timeActive / ContactTime;
        if (timeActive < 0)
        {
            FlyToPost();
            return;
        }
        if (!isTouched)
            Transform.Position -= new Vector2(0, FallSpeed * delta);
        if (Transform.Position.Y < MinY)
            GameObject.Destroy();
    }

    void FlyToPost()
    {
        stage = Stage.OnTheWay;
        loadingProcess.GameObject.SetActive(false);
        SoundManager.instance.PlaySoundFx(Sounds.SOUND_DRONE_SPAWN);
        Transform
            .TweenPosition(Post, Vector2.Distance(Transform.Position, Post) / PostSpeed)
            .OnComplete(ActivateSubGun);
    }

    public void ActivateSubGun()
    {
        stage = Stage.Firing;
        lightActive.SetActive(false);
        pilot.SetActive(true);
        if (UniverseXCallSkill.Instance is { } skills)
            attack.skarvelShot.damage = WeaponDamageShare * skills.Weapon.DPS;
        attack.Begin(FirstShotDelay);
        Invoke(InActive, timeLife);
    }

    float Aim()
    {
        targetEnemy = Player.Instance.AcquireEvolve3Target();
        return targetEnemy == null ? 0 : Angles.Of(targetEnemy.Transform.Position - tranGun.Position) - 90;
    }

    public void InActive()
    {
        stage = Stage.Leaving;
        attack.End();
        pilot.SetActive(false);
        Transform
            .TweenY(Top, (Top - Transform.Position.Y) / LeaveSpeed)
            .Ease(Ease.InBack)
            .OnComplete(() => GameObject.Destroy());
    }
}

/// <summary>Fires the support gun's pattern at a steady pace.</summary>
public sealed class SupportGunAttack : Component
{
    public SkarvelBaseShot skarvelShot = null!;

    /// <summary>Seconds between two patterns.</summary>
    public float fireSpeed = 0.5f;

    float left = float.PositiveInfinity;

    public void Begin(float delay) => left = delay;

    public void End() => left = float.PositiveInfinity;

    protected override void Update()
    {
        left -= Time.Delta;
        if (left > 0 || GameManager.IsDecided)
            return;
        left += fireSpeed;
        skarvelShot.Shot();
    }
}
