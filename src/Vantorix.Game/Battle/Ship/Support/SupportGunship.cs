using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A drifting gunship. A player who touches it for a moment activates it: it flies to its post at the bottom, fires at
/// enemies for a while, and leaves.
/// </summary>
public sealed class SupportGunship : Component
{
    enum Stage
    {
        Falling,
        FlyingToPost,
        Firing,
        Leaving,
    }

    /// <summary>Seconds of contact that activate the gunship.</summary>
    const float ContactSeconds = 2;
    const float FallSpeed = 2;
    const float PostSpeed = 4;
    const float LeaveSpeed = 5;
    const float LeaveY = 18;

    /// <summary>A gunship that nobody has activated is destroyed below this height.</summary>
    const float MinY = -8;
    const float FirstShotDelay = 3;

    /// <summary>Degrees.</summary>
    const float MaxTurnPerFrame = 5;

    /// <summary>
    /// Damage of each bullet in the roguelite mode, as a share of the weapon's damage per second. A fixed value would
    /// not keep up with the enemies' health there.
    /// </summary>
    const float WeaponDamageShare = 0.05f;

    static readonly Vector2 Post = new(-2.2f, -5);

    public float FiringSeconds = 30;

    /// <summary>Seconds of contact still needed to activate the gunship.</summary>
    public float ContactSecondsLeft = ContactSeconds;
    public Enemy? TargetEnemy;
    public Transform Gun = null!;
    public ArcBar ActivationBar = null!;
    public SupportGunAttack Attack = null!;
    public GameObject ActivationLight = null!;
    public GameObject Pilot = null!;

    Stage stage;
    bool isTouched;

    public bool IsFiring => stage == Stage.Firing;

    protected override void OnEnable()
    {
        stage = Stage.Falling;
        isTouched = false;
        ContactSecondsLeft = ContactSeconds;
        ActivationLight.SetActive(true);
        Pilot.SetActive(false);
        ActivationBar.GameObject.SetActive(false);
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag == "Player")
            isTouched = true;
    }

    protected override void OnContactEnd(Contact contact)
    {
        if (contact.Tag == "Player")
            isTouched = false;
    }

    protected override void Update()
    {
        if (Time.Delta <= 0)
            return;
        if (stage == Stage.Falling)
            Drift(Time.Delta);
        float targetRotation = stage == Stage.Firing ? Aim() : 0;
        Gun.LocalRotation = Angles.TurnTowards(Gun.LocalRotation, targetRotation, MaxTurnPerFrame);
    }

    void Drift(float delta)
    {
        ContactSecondsLeft = isTouched ? ContactSecondsLeft - delta : ContactSeconds;
        ActivationBar.GameObject.SetActive(isTouched);
        ActivationBar.Progress = ContactSecondsLeft / ContactSeconds;
        if (ContactSecondsLeft < 0)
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
        stage = Stage.FlyingToPost;
        ActivationBar.GameObject.SetActive(false);
        SoundManager.Instance.PlayEffect(Sounds.DroneSpawn);
        Transform.TweenPosition(Post, Vector2.Distance(Transform.Position, Post) / PostSpeed).OnComplete(StartFiring);
    }

    public void StartFiring()
    {
        stage = Stage.Firing;
        ActivationLight.SetActive(false);
        Pilot.SetActive(true);
        if (UniverseXSkillManager.Instance is { } skills)
            Attack.ShotPattern.Damage = WeaponDamageShare * skills.Weapon.DamagePerSecond;
        Attack.StartFiring(FirstShotDelay);
        CallLater(StopAndLeave, FiringSeconds);
    }

    float Aim()
    {
        TargetEnemy = PlayerShip.Instance.Evolution.Drones.FindTarget();
        return TargetEnemy == null ? 0 : Angles.FromDirection(TargetEnemy.Transform.Position - Gun.Position) - 90;
    }

    public void StopAndLeave()
    {
        stage = Stage.Leaving;
        Attack.StopFiring();
        Pilot.SetActive(false);
        Transform
            .TweenY(LeaveY, (LeaveY - Transform.Position.Y) / LeaveSpeed)
            .Ease(Ease.InBack)
            .OnComplete(() => GameObject.Destroy());
    }
}

/// <summary>Fires the support gun's pattern at a steady pace.</summary>
public sealed class SupportGunAttack : Component
{
    public BaseShot ShotPattern = null!;

    /// <summary>Seconds between two patterns.</summary>
    public float ShotInterval = 0.5f;

    float secondsToNextShot = float.PositiveInfinity;

    public void StartFiring(float delay) => secondsToNextShot = delay;

    public void StopFiring() => secondsToNextShot = float.PositiveInfinity;

    protected override void Update()
    {
        secondsToNextShot -= Time.Delta;
        if (secondsToNextShot > 0 || BattleManager.IsDecided)
            return;
        secondsToNextShot += ShotInterval;
        ShotPattern.FireShot();
    }
}
