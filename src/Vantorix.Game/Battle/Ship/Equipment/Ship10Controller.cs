using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 10's guard of five balls, which ram nearby enemies. In the ship's second life, they are also launched as arrows
/// one by one.
/// </summary>
public class Ship10Controller : Component
{
    const int Balls = 5;
    const float GuardPeriod = 5;
    const float LaunchPeriod = 4;
    const float SecondLifeFireDelay = 1.5f;

    public static readonly float[] dmgBall = [10, 15, 20, 25, 30, 35, 40, 45, 50, 55, 60, 65, 70, 75, 80, 90];
    public static readonly float[] dmgSkill = dmgBall;

    /// <summary>Arrow template of each skin.</summary>
    public string[] skillBulletId =
    [
        "BullPlayer_skill10",
        "BullPlayer_skill10",
        "BullPlayer_skill10_2",
        "BullPlayer_skill10_3",
        "BullPlayer_skill10_4",
        "BullPlayer_skill10_5",
        "BullPlayer_skill10_6",
    ];

    /// <summary>Whether the ship is in its second life.</summary>
    public bool isSecondLife;

    /// <summary>Whether the ship may fire.</summary>
    public bool isAllowAttack = true;
    public int countBall = Balls;
    public float timeSkill = GuardPeriod;

    public GameObject? skillShip10;
    public GameObject? fxSecondLife;
    public GameObject[] ballShip10 = [];
    public SkinSprites ballSprites1 = new("bullets/orb", ShotColor.Blue);
    public SkinSprites ballSprites2 = new("bullets/fireball", ShotColor.Green);

    /// <summary>Start of each wing's laser, and a point that sets its direction.</summary>
    public Transform? posStartLeft;
    public Transform? posEndLeft;
    public Transform? posStartRight;
    public Transform? posEndRight;

    Routine? cycle;

    /// <summary>Game time at which the player switched to another ship.</summary>
    double switchedAwayAt = double.NegativeInfinity;

    /// <summary>
    /// Shows the guard together with the ship, unless the player was away only briefly. Switching back and forth must
    /// not renew it each time.
    /// </summary>
    protected override void OnEnable()
    {
        SetSecondLifeBallImages();
        isAllowAttack = true;
        bool hasRested = Time.Now - switchedAwayAt >= timeSkill;
        StartCycle(hasRested ? WaitAttackSkill() : WaitReActiveSkill());
        if (hasRested)
            ActivateSkill();
    }

    protected override void OnDisable() => switchedAwayAt = Time.Now;

    /// <summary>
    /// Only starts the routine while this ship is active. Otherwise it starts when the player switches back.
    /// </summary>
    void StartCycle(IEnumerator next)
    {
        StopRoutine(cycle);
        if (GameObject.Active)
            cycle = StartRoutine(next);
    }

    public void DisableSkill()
    {
        skillShip10?.SetActive(false);
        foreach (GameObject ball in ballShip10)
            ball.SetActive(true);
        countBall = Balls;
    }

    public void ActivateSkill()
    {
        DisableSkill();
        skillShip10?.SetActive(true);
    }

    public void ReStartSkill()
    {
        skillShip10?.SetActive(true);
        StartCycle(WaitAttackSkill());
    }

    public void StopSkill()
    {
        StopAllRoutines();
        // Stopping the pause at the start of the second life must not disable the weapon forever.
        isAllowAttack = true;
    }

    public void CheckBallState()
    {
        if (countBall < 1)
            skillShip10?.SetActive(false);
    }

    public IEnumerator WaitReActiveSkill()
    {
        DisableSkill();
        yield return Wait.Seconds(timeSkill);
        ReStartSkill();
    }

    public IEnumerator WaitAttackSkill()
    {
        while (true)
        {
            yield return Wait.Seconds(timeSkill);
            if (isSecondLife && !GameManager.IsDecided)
                LaunchBall();
            if (countBall >= 1)
                continue;
            StartCycle(WaitReActiveSkill());
            yield break;
        }
    }

    void LaunchBall()
    {
        GameObject? ball = Array.Find(ballShip10, static ball => ball.ActiveSelf);
        if (ball == null)
            return;
        FireSkill(ball.Transform.Position, PlayerController.Instance.ValueAtLevel(dmgSkill));
        ball.SetActive(false);
        countBall--;
    }

    public void FireSkill(Vector2 posFire, float dmg)
    {
        int skin = ItemManager.SkinOf(10);
        int upgrades = DecodeData.Get(SaveKeys.POWER_UP_SHIP2 + 10, 0);
        string template = skillBulletId[Math.Min(skin, skillBulletId.Length - 1)];
        BulletController arrow = Pools.Spawn<BulletController>(template, posFire);
        float upgradeFactor = 1 + PlayerController.UPGRADE_DAMAGE_PERCENTAGE / 200 * upgrades;
        arrow.setBull(BulletBox.Arrow, dmg * upgradeFactor, 17, type: BulletController.BULLET_SKILL10);
        arrow.SetSprite(MGBulletConfig.instance.ship10_bullArrow_sprites[skin, ShotStrength.Strong]);
    }

    /// <summary>Starts the second life.</summary>
    public void ChangeLife()
    {
        StopAllRoutines();
        timeSkill = LaunchPeriod;
        isSecondLife = true;
        SetSecondLifeBallImages();
        if (GameObject.Active)
        {
            Get<MGShipSkinController>()?.currentSkin?.Morph();
            StartRoutine(ShowFxSecondLife());
            ReStartSkill();
        }
    }

    public void SetSecondLifeBallImages()
    {
        SkinSprites look = isSecondLife ? ballSprites2 : ballSprites1;
        foreach (GameObject ball in ballShip10)
        {
            if (ball.Get<SpriteRenderer>() is { } picture)
                picture.Sprite = look[ItemManager.SkinOf(10), ShotStrength.Strong];
        }
    }

    public IEnumerator ShowFxSecondLife()
    {
        isAllowAttack = false;
        fxSecondLife?.SetActive(true);
        StartRoutine(PlaySoundSecondLife());
        yield return Wait.Seconds(SecondLifeFireDelay);
        isAllowAttack = true;
        yield return Wait.Seconds(timeSkill);
        fxSecondLife?.SetActive(false);
    }

    public IEnumerator PlaySoundSecondLife()
    {
        SoundManager.instance.PlaySoundFx("Bomb+1");
        yield return Wait.Seconds(0.35f);
        SoundManager.instance.PlaySoundFx("Transform10");
    }
}
