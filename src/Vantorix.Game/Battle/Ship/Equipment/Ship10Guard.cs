using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The guard of ship 10: a ring of five balls around the ship. Each ball rams one enemy and is then gone. In the ship's
/// second life, the balls are also launched as arrows, one after another. When none is left, a new ring appears after a
/// while.
/// </summary>
public class Ship10Guard : Component
{
    const int BallCount = 5;
    const float FirstLifeInterval = 5;
    const float SecondLifeInterval = 4;
    const float SecondLifeFireDelay = 1.5f;

    const string ArrowTemplate = "Ship10Arrow";
    const float ArrowSpeed = 17;
    const float ArrowBonusPerUpgrade = 0.045f;

    /// <summary>Damage of a ball or an arrow, by power level.</summary>
    public static readonly float[] BallDamage = [10, 15, 20, 25, 30, 35, 40, 45, 50, 55, 60, 65, 70, 75, 80, 90];

    public bool IsSecondLife;

    /// <summary>Whether the ship may fire.</summary>
    public bool CanFire = true;
    public int BallsLeft = BallCount;

    public GameObject? BallRing;
    public GameObject? SecondLifeEffect;
    public GameObject[] Balls = [];
    public SkinSprites FirstLifeSprites = new("bullets/orb", ShotColor.Blue);
    public SkinSprites SecondLifeSprites = new("bullets/fireball", ShotColor.Green);

    /// <summary>Start of each wing's laser, and a point that sets its direction.</summary>
    public Transform? LeftLaserStart;
    public Transform? LeftLaserEnd;
    public Transform? RightLaserStart;
    public Transform? RightLaserEnd;

    Routine? guardRoutine;

    /// <summary>When the player switched to another ship.</summary>
    double switchedAwayTime = double.NegativeInfinity;

    /// <summary>
    /// Seconds between two checks of the ring. At a check, a ball is launched in the second life, and an empty ring is
    /// removed. The new one comes after the same time.
    /// </summary>
    float CheckInterval => IsSecondLife ? SecondLifeInterval : FirstLifeInterval;

    /// <summary>
    /// Shows the guard together with the ship, unless the player was away only briefly. Switching back and forth must
    /// not renew it each time.
    /// </summary>
    protected override void OnEnable()
    {
        UpdateBallSprites();
        CanFire = true;
        bool wasAwayBriefly = Time.Now - switchedAwayTime < CheckInterval;
        if (wasAwayBriefly)
        {
            RestartRoutine(StartGuardAfterPause());
            return;
        }
        ShowFullRing();
        StartGuard();
    }

    protected override void OnDisable() => switchedAwayTime = Time.Now;

    /// <summary>Shows a new ring at once.</summary>
    public void ShowFullRing()
    {
        HideAndRefillRing();
        BallRing?.SetActive(true);
    }

    void HideAndRefillRing()
    {
        BallRing?.SetActive(false);
        foreach (GameObject ball in Balls)
            ball.SetActive(true);
        BallsLeft = BallCount;
    }

    public void HideRingIfEmpty()
    {
        if (BallsLeft < 1)
            BallRing?.SetActive(false);
    }

    /// <summary>Shows the ring with the balls that it has, and renews it from now on.</summary>
    public void StartGuard()
    {
        BallRing?.SetActive(true);
        RestartRoutine(RunGuard());
    }

    IEnumerator StartGuardAfterPause()
    {
        HideAndRefillRing();
        yield return Wait.Seconds(CheckInterval);
        StartGuard();
    }

    IEnumerator RunGuard()
    {
        while (true)
        {
            yield return Wait.Seconds(CheckInterval);
            if (IsSecondLife && !BattleManager.IsDecided)
                LaunchBall();
            if (BallsLeft >= 1)
                continue;
            HideAndRefillRing();
            yield return Wait.Seconds(CheckInterval);
            BallRing?.SetActive(true);
        }
    }

    /// <summary>
    /// Only starts the routine while this ship is active. Otherwise it starts when the player switches back.
    /// </summary>
    void RestartRoutine(IEnumerator routine)
    {
        StopRoutine(guardRoutine);
        if (GameObject.IsActive)
            guardRoutine = StartRoutine(routine);
    }

    /// <summary>Replaces a ball by an arrow, which flies straight ahead.</summary>
    void LaunchBall()
    {
        GameObject? ball = Array.Find(Balls, static ball => ball.IsActiveSelf);
        if (ball == null)
            return;
        FireArrow(ball.Transform.Position);
        ball.SetActive(false);
        BallsLeft--;
    }

    void FireArrow(Vector2 position)
    {
        int upgrades = ProtectedData.Get(SaveKeys.ShipPowerLevel + 10, 0);
        float baseDamage = PlayerController.Instance.Weapons.Get<Ship10Weapon>().GetValueAtPower(BallDamage);
        float damage = baseDamage * (1 + ArrowBonusPerUpgrade * upgrades);
        PlayerBullet arrow = Pools.Spawn<PlayerBullet>(ArrowTemplate, position);
        arrow.Initialise(BulletHitShape.Arrow, damage, ArrowSpeed, type: PlayerBulletType.Ship10GuardArrow);
        arrow.SetSprite(PlayerBulletLooks.Instance.Ship10ArrowSprites[BattleSkins.GetSkin(10), ShotStrength.Strong]);
    }

    /// <summary>Starts the second life instead of losing the ship. Returns false if that has happened before.</summary>
    /// <param name="restartGuard">Whether to renew the guard of a ship that is already in its second life.</param>
    internal bool TryStartSecondLife(bool restartGuard)
    {
        HideAndRefillRing();
        if (!IsSecondLife)
        {
            StartSecondLife();
            BattleManager.Instance.Lives.Save();
            PlayerShip.Instance.SafeZone.Activate();
            return true;
        }
        if (restartGuard)
        {
            StopAllRoutines();
            // One of them may have been the pause in which the ship must not fire.
            CanFire = true;
            StartGuard();
        }
        return false;
    }

    public void StartSecondLife()
    {
        StopAllRoutines();
        IsSecondLife = true;
        UpdateBallSprites();
        if (GameObject.IsActive)
        {
            Get<ShipSkinController>()?.CurrentSkin?.PlaySecondLifeMorph();
            StartRoutine(PlaySecondLifeEffect());
            StartGuard();
        }
    }

    void UpdateBallSprites()
    {
        SkinSprites look = IsSecondLife ? SecondLifeSprites : FirstLifeSprites;
        foreach (GameObject ball in Balls)
        {
            if (ball.Get<SpriteRenderer>() is { } picture)
                picture.Sprite = look[BattleSkins.GetSkin(10), ShotStrength.Strong];
        }
    }

    /// <summary>
    /// Plays the effect and the sounds of the second life. The ship does not fire at their beginning.
    /// </summary>
    IEnumerator PlaySecondLifeEffect()
    {
        CanFire = false;
        SecondLifeEffect?.SetActive(true);
        StartRoutine(PlaySecondLifeSounds());
        yield return Wait.Seconds(SecondLifeFireDelay);
        CanFire = true;
        yield return Wait.Seconds(CheckInterval);
        SecondLifeEffect?.SetActive(false);
    }

    static IEnumerator PlaySecondLifeSounds()
    {
        SoundManager.Instance.PlayEffect("explosion-bomb");
        yield return Wait.Seconds(0.35f);
        SoundManager.Instance.PlayEffect("transform");
    }
}
