using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The target of the mine game, which only mines can damage. While it exists, the ship drops mines instead of firing.
/// Each hit activates another laser.
/// </summary>
public sealed class MineGameTarget : Component
{
    const int MineCount = 10;
    const float TimeLimitSeconds = 40;
    const float FlashDelay = 0.5f;
    const float EndDelay = 0.9f;

    public Transform Circle = null!;

    /// <summary>The root object of the mine game.</summary>
    public GameObject MineGameRoot = null!;
    public GameObject DeathEffect = null!;
    public GameObject HitFlash = null!;
    public GameObject EndFlash = null!;

    /// <summary>One for each hit that the target can take.</summary>
    public GameObject[] HealthMarkers = [];

    /// <summary>One for each hit but the last. They are inactive at first.</summary>
    public GameObject[] Lasers = [];

    public int StartHealth = 5;
    public int Health;

    /// <summary>Whether the player has failed, because the mines or the time are used up.</summary>
    public bool HasPlayerFailed;

    float elapsedSeconds;

    protected override void Start()
    {
        Health = StartHealth;
        MineCounter.Begin(MineCount);
        TrapManager.Enable();
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag != ShipMine.MineTag || Health <= 0)
            return;
        Health--;
        HealthMarkers[Health].SetActive(false);
        if (Health > 0)
            Lasers[Health - 1].SetActive(true);
        // Restarts the flash if the last one is still visible.
        HitFlash.SetActive(false);
        HitFlash.SetActive(true);
        Circle.BounceScale(new Vector2(0.15f), 0.3f, 3);
        ShipMine.Explode(contact.Object, "Explosion");
        if (Health == 0)
            StartRoutine(EndGame());
    }

    protected override void Update()
    {
        if (HasPlayerFailed || Health < 1)
            return;
        // While the ship is lost or the battle is paused, the keys have other functions.
        if (!BattleManager.IsPlaying)
            return;
        elapsedSeconds += Time.Delta;
        if (Input.WasKeyPressed(Key.Space))
            MineCounter.DropMine();
        HasPlayerFailed = MineCounter.MinesLeft <= 0 || elapsedSeconds >= TimeLimitSeconds;
        if (HasPlayerFailed)
            StartRoutine(EndAfterFailure());
    }

    IEnumerator EndAfterFailure()
    {
        yield return Circle.TweenScale(0.5f, 1.5f);
        yield return Circle.TweenScale(2, 1);
        yield return StartRoutine(EndGame());
    }

    IEnumerator EndGame()
    {
        foreach (GameObject laser in Lasers)
            laser.SetActive(false);
        yield return Wait.Seconds(FlashDelay);
        EndFlash.SetActive(true);
        DeathEffect.SetActive(true);
        yield return Wait.Seconds(EndDelay);
        MineGameRoot.Destroy();
    }

    /// <summary>Gives the ship its guns back, however the game ends.</summary>
    protected override void OnDestroy() => MineCounter.End();
}

/// <summary>An object that circles the target. The first mine that hits it triggers its effect.</summary>
public sealed class MineGameOrbiter : Component
{
    public TrapType TrapType = TrapType.TrapGift;

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag != ShipMine.MineTag)
            return;
        if (!TrapManager.TryAvoidTrap())
            TrapManager.Instance?.Send(TrapType, this);
        ShipMine.Explode(contact.Object, "BossHit");
        GameObject.SetActive(false);
    }
}
