using System.Collections;

namespace Vantorix.Game;

/// <summary>Lets an enemy come down a little, hover there, dive, burst into bullets and die.</summary>
public partial class DivingBomber : Component
{
    public enum Step
    {
        BeforeDescent,
        BeforeDive,
        Diving,
    }

    public Enemy Enemy = null!;
    public GameObject? Body;

    /// <summary>Shown during the dive. Its object is inactive until then.</summary>
    public Animator? BurstWarning;

    /// <summary>Height to which it descends, and at which it hovers before the dive.</summary>
    public float HoverY;

    /// <summary>Height at which it bursts, drawn for each life.</summary>
    public float BurstY;

    public float SecondsBeforeDescent;

    /// <summary>Seconds from the start of the descent to that of the dive.</summary>
    public float SecondsBeforeDive;
    public float DiveSeconds;
    public PatternGun? BurstGun;
    public Step FlightStep;
    public float SecondsInStep;

    protected override void Wake() => Enemy ??= Get<Enemy>()!;

    protected override void OnEnable()
    {
        Body?.SetActive(true);
        ShowBurstWarning(false);
        BurstY = GameRandom.Range(-2.5f, 1.5f);
        SecondsInStep = 0;
        FlightStep = Step.BeforeDescent;
    }

    void ShowBurstWarning(bool isVisible) => BurstWarning?.GameObject.SetActive(isVisible);

    protected override void Update()
    {
        SecondsInStep += Time.Delta;
        if (FlightStep == Step.BeforeDescent && SecondsInStep >= SecondsBeforeDescent)
        {
            Transform.TweenY(HoverY, 1);
            SecondsInStep = 0;
            FlightStep = Step.BeforeDive;
        }
        else if (FlightStep == Step.BeforeDive && SecondsInStep >= SecondsBeforeDive)
        {
            ShowBurstWarning(true);
            Transform.TweenY(BurstY, DiveSeconds);
            StartRoutine(BurstAfterDive());
            FlightStep = Step.Diving;
        }
    }

    /// <summary>The enemy then dies without the effects of a kill.</summary>
    IEnumerator BurstAfterDive()
    {
        yield return Wait.Seconds(DiveSeconds);
        Body?.SetActive(false);
        Explosions.Play("BlueHit", Transform.Position);
        BurstGun?.StartShooting();
        yield return Wait.Seconds(0.1f);
        Enemy.SetHealth(0);
        if (Enemy.IsMiniBoss || !BattlePool.Despawn(Transform))
            GameObject.Destroy();
    }
}
