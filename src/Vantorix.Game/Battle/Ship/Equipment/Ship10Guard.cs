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
    const float GuardSeconds = 5;
    const float LaunchInterval = 4;
    const float SecondLifeFireDelay = 1.5f;
    const float DamagePercentPerTwoUpgrades = 9;

    public static readonly float[] BallDamage = [10, 15, 20, 25, 30, 35, 40, 45, 50, 55, 60, 65, 70, 75, 80, 90];
    public static readonly float[] ArrowDamage = BallDamage;

    /// <summary>Arrow template of each skin.</summary>
    public string[] ArrowTemplates =
    [
        "BullPlayer_skill10",
        "BullPlayer_skill10",
        "BullPlayer_skill10_2",
        "BullPlayer_skill10_3",
        "BullPlayer_skill10_4",
        "BullPlayer_skill10_5",
        "BullPlayer_skill10_6",
    ];

    public bool IsSecondLife;

    /// <summary>Whether the ship may fire.</summary>
    public bool CanFire = true;
    public int BallsLeft = BallCount;

    /// <summary>Seconds between two launches, and until a new ring replaces an empty one.</summary>
    public float CycleSeconds = GuardSeconds;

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

    Routine? cycleRoutine;

    /// <summary>When the player switched to another ship.</summary>
    double switchedAwayTime = double.NegativeInfinity;

    /// <summary>
    /// Shows the guard together with the ship, unless the player was away only briefly. Switching back and forth must
    /// not renew it each time.
    /// </summary>
    protected override void OnEnable()
    {
        UpdateBallSprites();
        CanFire = true;
        bool wasAwayBriefly = Time.Now - switchedAwayTime < CycleSeconds;
        if (wasAwayBriefly)
        {
            StartCycle(RestoreRingAfterDelay());
            return;
        }
        StartCycle(RunGuardCycle());
        ShowFullRing();
    }

    protected override void OnDisable() => switchedAwayTime = Time.Now;

    /// <summary>
    /// Only starts the routine while this ship is active. Otherwise it starts when the player switches back.
    /// </summary>
    void StartCycle(IEnumerator cycle)
    {
        StopRoutine(cycleRoutine);
        if (GameObject.IsActive)
            cycleRoutine = StartRoutine(cycle);
    }

    public void HideAndRefillRing()
    {
        BallRing?.SetActive(false);
        foreach (GameObject ball in Balls)
            ball.SetActive(true);
        BallsLeft = BallCount;
    }

    public void ShowFullRing()
    {
        HideAndRefillRing();
        BallRing?.SetActive(true);
    }

    public void ShowRingAndStartCycle()
    {
        BallRing?.SetActive(true);
        StartCycle(RunGuardCycle());
    }

    public void StopGuard()
    {
        StopAllRoutines();
        // Stopping the pause at the start of the second life must not disable the weapon forever.
        CanFire = true;
    }

    public void HideEmptyRing()
    {
        if (BallsLeft < 1)
            BallRing?.SetActive(false);
    }

    public IEnumerator RestoreRingAfterDelay()
    {
        HideAndRefillRing();
        yield return Wait.Seconds(CycleSeconds);
        ShowRingAndStartCycle();
    }

    /// <summary>
    /// Checks the ring at regular intervals: launches a ball in the second life, and renews the ring if it is empty.
    /// </summary>
    public IEnumerator RunGuardCycle()
    {
        while (true)
        {
            yield return Wait.Seconds(CycleSeconds);
            if (IsSecondLife && !BattleManager.IsDecided)
                LaunchBall();
            if (BallsLeft >= 1)
                continue;
            StartCycle(RestoreRingAfterDelay());
            yield break;
        }
    }

    void LaunchBall()
    {
        GameObject? ball = Array.Find(Balls, static ball => ball.IsActiveSelf);
        if (ball == null)
            return;
        FireArrow(
            ball.Transform.Position,
            PlayerController.Instance.Weapons.Get<Ship10Weapon>().GetValueAtPower(ArrowDamage)
        );
        ball.SetActive(false);
        BallsLeft--;
    }

    public void FireArrow(Vector2 position, float damage)
    {
        int skin = BattleSkins.GetSkinRef(10);
        int upgrades = ProtectedData.Get(SaveKeys.ShipPowerLevel + 10, 0);
        string template = ArrowTemplates[Math.Min(skin, ArrowTemplates.Length - 1)];
        PlayerBullet arrow = Pools.Spawn<PlayerBullet>(template, position);
        float bonusPerUpgrade = DamagePercentPerTwoUpgrades / 200;
        float upgradeFactor = 1 + bonusPerUpgrade * upgrades;
        arrow.Initialise(
            BulletHitShape.Arrow,
            damage * upgradeFactor,
            bulletSpeed: 17,
            type: PlayerBulletType.Ship10GuardArrow
        );
        arrow.SetSprite(PlayerBulletLooks.Instance.Ship10ArrowSprites[skin, ShotStrength.Strong]);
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
            StopGuard();
            ShowRingAndStartCycle();
        }
        return false;
    }

    public void StartSecondLife()
    {
        StopAllRoutines();
        CycleSeconds = LaunchInterval;
        IsSecondLife = true;
        UpdateBallSprites();
        if (GameObject.IsActive)
        {
            Get<ShipSkinController>()?.CurrentSkin?.PlaySecondLifeMorph();
            StartRoutine(PlaySecondLifeEffect());
            ShowRingAndStartCycle();
        }
    }

    public void UpdateBallSprites()
    {
        SkinSprites look = IsSecondLife ? SecondLifeSprites : FirstLifeSprites;
        foreach (GameObject ball in Balls)
        {
            if (ball.Get<SpriteRenderer>() is { } picture)
                picture.Sprite = look[BattleSkins.GetSkinRef(10), ShotStrength.Strong];
        }
    }

    public IEnumerator PlaySecondLifeEffect()
    {
        CanFire = false;
        SecondLifeEffect?.SetActive(true);
        StartRoutine(PlaySecondLifeSounds());
        yield return Wait.Seconds(SecondLifeFireDelay);
        CanFire = true;
        yield return Wait.Seconds(CycleSeconds);
        SecondLifeEffect?.SetActive(false);
    }

    public IEnumerator PlaySecondLifeSounds()
    {
        SoundManager.SharedInstance.PlayEffect("Bomb+1");
        yield return Wait.Seconds(0.35f);
        SoundManager.SharedInstance.PlayEffect("Transform10");
    }
}
