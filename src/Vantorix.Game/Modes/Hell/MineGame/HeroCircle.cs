using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The target of the mine game, which only mines can damage. While it exists, the ship drops mines instead of firing.
/// Each hit activates another laser.
/// </summary>
public sealed class HeroCircle : Component
{
    const int Mines = 10;
    const float TimeLimit = 40;
    const float FlashDelay = 0.5f;
    const float EndDelay = 0.9f;

    public Transform circleTrans = null!;

    /// <summary>The root object of the mine game.</summary>
    public GameObject parentCircle = null!;
    public GameObject fxDie = null!;
    public GameObject flash = null!;
    public GameObject flash2 = null!;

    /// <summary>A marker for each hit that the target can take, and a laser for each hit but the last.</summary>
    public GameObject[] hpBar = [];
    public GameObject[] laser = [];
    public int baseHP = 5;
    public int totalHP;

    /// <summary>Whether the player has failed, because the mines or the time are used up.</summary>
    public bool isAttack;

    float time;

    protected override void Start()
    {
        totalHP = baseHP;
        if (UIGameplay.instance is { } screen)
        {
            screen.numBulletCircle = Mines;
            screen.ShowBulletCircle(true);
        }
        GameManager.Instance.EnableTraps();
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag != "HeroMine" || totalHP <= 0)
            return;
        hpBar[--totalHP].SetActive(false);
        if (totalHP > 0)
            laser[totalHP - 1].SetActive(true);
        flash.SetActive(false);
        flash.SetActive(true);
        circleTrans.PunchScale(new Vector2(0.15f), 0.3f, 3);
        HeroMineCircle.Explode(contact.Object, "Explosion");
        if (totalHP == 0)
            StartRoutine(End());
    }

    /// <summary>
    /// The game stops while the ship is lost or the battle is paused, because the keys have other functions then.
    /// </summary>
    protected override void Update()
    {
        if (isAttack || totalHP < 1 || !GameManager.isPlaying || UIGameplay.instance is not { } screen)
            return;
        time += Time.Delta;
        if (Input.KeyDown(Key.Space))
            PlayerController.Instance.DropHeroMine();
        if (screen.numBulletCircle > 0 && time < TimeLimit)
            return;
        isAttack = true;
        StartRoutine(EndUndefeated());
    }

    IEnumerator EndUndefeated()
    {
        yield return circleTrans.TweenScale(0.5f, 1.5f);
        yield return circleTrans.TweenScale(2, 1);
        yield return StartRoutine(End());
    }

    IEnumerator End()
    {
        Array.ForEach(laser, static beam => beam.SetActive(false));
        yield return Wait.Seconds(FlashDelay);
        flash2.SetActive(true);
        fxDie.SetActive(true);
        yield return Wait.Seconds(EndDelay);
        parentCircle.Destroy();
    }

    /// <summary>Gives the ship its guns back, however the game ends.</summary>
    protected override void OnDestroy()
    {
        if (!UIGameplay.instance.IsAlive())
            return;
        UIGameplay.instance.numBulletCircle = 0;
        UIGameplay.instance.ShowBulletCircle(false);
    }
}

/// <summary>An object that circles the target. The first mine that hits it triggers its effect.</summary>
public sealed class HeroCircleOption : Component
{
    public TrapType typeTrap = TrapType.TrapGift;

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag != "HeroMine")
            return;
        if (!TrapManager.CheckTrapAvoid())
            GameManager.Instance.trapManager?.Send(typeTrap, this);
        HeroMineCircle.Explode(contact.Object, "EffBossHit");
        GameObject.SetActive(false);
    }
}
