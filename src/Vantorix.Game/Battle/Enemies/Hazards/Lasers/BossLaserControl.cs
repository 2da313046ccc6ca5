using System.Collections;

namespace Vantorix.Game;

/// <summary>A laser that repeats a cycle of warning, firing and pausing.</summary>
public partial class BossLaserControl : Component
{
    const float WarningSeconds = 2;

    public GameObject obNotiLaser = null!;
    public GameObject obLaser = null!;
    public float timeDelayStart;
    public float timeNextTurn;
    public float timeLife;

    protected override void Start() => StartRoutine(Run());

    IEnumerator Run()
    {
        yield return Wait.Seconds(timeDelayStart);
        while (true)
        {
            yield return Wait.Until(() => Get<Enemy>() is not { isFireHeld: true });
            obNotiLaser.SetActive(true);
            yield return Wait.Seconds(WarningSeconds);
            obNotiLaser.SetActive(false);
            obLaser.SetActive(true);
            yield return Wait.Seconds(timeLife);
            obLaser.SetActive(false);
            yield return Wait.Seconds(timeNextTurn);
        }
    }
}

/// <summary>A laser down the whole field, controlled by its animation.</summary>
public partial class BombLaser : Component
{
    const float DefaultDelay = 1;

    public Animator? anim;
    public GameObject? ojTrail;

    /// <summary>Seconds until the laser starts. A wave uses different delays to fire several in turn.</summary>
    public float timeDelayStart = DefaultDelay;

    protected override void OnEnable()
    {
        timeDelayStart = DefaultDelay;
        if (anim.IsAlive())
            anim.Enabled = false;
        ojTrail?.SetActive(true);
    }

    public void StartBomb() => StartRoutine(Begin());

    IEnumerator Begin()
    {
        yield return Wait.Seconds(timeDelayStart);
        if (!anim.IsAlive())
            yield break;
        anim.Enabled = true;
        anim.Play(anim.Data?.InitialState ?? "");
    }

    /// <summary>Called by the animation at its end.</summary>
    public void DisableOj()
    {
        if (anim.IsAlive())
            anim.Enabled = false;
        ojTrail?.SetActive(false);
        PoolUtils.Despawn(Transform);
    }
}

/// <summary>Position and delay of one <see cref="BombLaser"/>.</summary>
public class DataBombLaser(float positionX, float timeDelayStart)
{
    public float positionX { get; } = positionX;
    public float timeDelayStart { get; } = timeDelayStart;
}
