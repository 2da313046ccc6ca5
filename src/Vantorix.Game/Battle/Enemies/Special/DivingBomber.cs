using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A diving bomber: it comes down to its waiting height, dives, bursts into bullets and dies. It may switch a shield on
/// and off.
/// </summary>
public partial class DivingBomber : Component
{
    // The values of FlightStep.
    const int Arriving = 0;
    const int Waiting = 1;
    const int Diving = 2;

    public Enemy Enemy = null!;
    public GameObject? Body;
    public GameObject? Shield;
    public bool HasShieldCycle;
    public float ShieldPhaseSeconds;

    /// <summary>Warning shown during the dive. Its object is inactive until then.</summary>
    public Animator? BombWarning;

    /// <summary>Height at which it waits before the dive.</summary>
    public float HoverY;

    /// <summary>Height at which it bursts, drawn for each life.</summary>
    public float BurstY;

    /// <summary>Whether the enemy dives at all.</summary>
    public bool CanDive;
    public float DiveSeconds;
    public float SecondsBeforeDescent;
    public float SecondsBeforeDive;
    public ShotController? BurstGun;
    public float SecondsInStep;
    public int FlightStep;

    protected override void Wake() => Enemy ??= Get<Enemy>()!;

    protected override void OnEnable()
    {
        Body?.SetActive(true);
        ShowBombWarning(false);
        if (HasShieldCycle)
            StartRoutine(RunShieldCycle());
        BurstY = GameRandom.Range(-2.5f, 1.5f);
        SecondsInStep = 0;
        FlightStep = Arriving;
    }

    void ShowBombWarning(bool isVisible) => BombWarning?.GameObject.SetActive(isVisible);

    IEnumerator RunShieldCycle()
    {
        while (true)
        {
            yield return Wait.Seconds(ShieldPhaseSeconds);
            Shield?.SetActive(Enemy.EmpSecondsLeft <= 0);
            yield return Wait.Seconds(ShieldPhaseSeconds);
            Shield?.SetActive(false);
        }
    }

    public void LowerShield()
    {
        if (HasShieldCycle)
            Shield?.SetActive(false);
    }

    protected override void Update()
    {
        if (!CanDive)
            return;
        SecondsInStep += Time.Delta;
        if (FlightStep == Arriving && SecondsInStep >= SecondsBeforeDescent)
        {
            Transform.TweenY(HoverY, 1);
            SecondsInStep = 0;
            FlightStep = Waiting;
        }
        else if (FlightStep == Waiting && SecondsInStep >= SecondsBeforeDive)
        {
            ShowBombWarning(true);
            Transform.TweenY(BurstY, DiveSeconds);
            StartRoutine(Explode());
            FlightStep = Diving;
        }
    }

    IEnumerator Explode()
    {
        yield return Wait.Seconds(DiveSeconds);
        Body?.SetActive(false);
        BattleManager.PlayExplosion("EffHitBull8", Transform.Position, false, 1);
        BurstGun?.StartShooting();
        yield return Wait.Seconds(0.1f);
        Enemy.ProtectedHp = 0;
        if (Enemy.IsMiniBoss || !BattlePool.Despawn(Transform))
            GameObject.Destroy();
    }
}
