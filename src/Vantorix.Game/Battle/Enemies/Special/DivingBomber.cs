using System.Collections;

namespace Vantorix.Game;

/// <summary>Lets an enemy come down to its waiting height, dive, burst into bullets and die.</summary>
public partial class DivingBomber : Component
{
    public enum Step
    {
        Arriving,
        Waiting,
        Diving,
    }

    public Enemy Enemy = null!;
    public GameObject? Body;

    /// <summary>Warning shown during the dive. Its object is inactive until then.</summary>
    public Animator? BombWarning;

    /// <summary>Height at which it waits before the dive.</summary>
    public float HoverY;

    /// <summary>Height at which it bursts, drawn for each life.</summary>
    public float BurstY;

    public float DiveSeconds;
    public float SecondsBeforeDescent;
    public float SecondsBeforeDive;
    public PatternGun? BurstGun;
    public Step FlightStep;
    public float SecondsInStep;

    protected override void Wake() => Enemy ??= Get<Enemy>()!;

    protected override void OnEnable()
    {
        Body?.SetActive(true);
        ShowBombWarning(false);
        BurstY = GameRandom.Range(-2.5f, 1.5f);
        SecondsInStep = 0;
        FlightStep = Step.Arriving;
    }

    void ShowBombWarning(bool isVisible) => BombWarning?.GameObject.SetActive(isVisible);

    protected override void Update()
    {
        SecondsInStep += Time.Delta;
        if (FlightStep == Step.Arriving && SecondsInStep >= SecondsBeforeDescent)
        {
            Transform.TweenY(HoverY, 1);
            SecondsInStep = 0;
            FlightStep = Step.Waiting;
        }
        else if (FlightStep == Step.Waiting && SecondsInStep >= SecondsBeforeDive)
        {
            ShowBombWarning(true);
            Transform.TweenY(BurstY, DiveSeconds);
            StartRoutine(Explode());
            FlightStep = Step.Diving;
        }
    }

    /// <summary>Bursts at the end of the dive. The enemy then dies without the effects of a kill.</summary>
    IEnumerator Explode()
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
