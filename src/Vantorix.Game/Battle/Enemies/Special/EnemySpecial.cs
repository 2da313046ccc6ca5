/*
 * Update drives the flight through moveStep: 0 waits, 1 descends and hovers, 2 dives. It hands
 * over to Explode when the dive starts, and that routine times the burst and removes the enemy.
 * The shield cycle runs independently of the flight, so an enemy with isDestroyAtt off can still
 * use it.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>A diving bomber: it descends, bursts into bullets and dies. It may switch a shield on and off.</summary>
public partial class EnemySpecial : Component
{
    public Enemy enemy = null!;
    public GameObject? body;
    public GameObject? objShield;
    public bool isShield;
    public float timeDelayShield;

    /// <summary>Warning shown on the way down. Its object is inactive until then.</summary>
    public Animator? animBomb;
    public float posYStart;
    public float posYEnd;

    /// <summary>Whether the enemy dives at all.</summary>
    public bool isDestroyAtt;
    public float timeDelayDestroy;
    public float timeDelayStartMove;
    public float timeStartMove;
    public SkarvelShotCtrl? gunAttack;
    public float time;
    public int moveStep;

    protected override void Wake() => enemy ??= Get<Enemy>()!;

    protected override void OnEnable()
    {
        body?.SetActive(true);
        ShowBombWarning(false);
        if (isShield)
            StartRoutine(RunShieldCycle());
        posYEnd = Rng.Range(-2.5f, 1.5f);
        time = 0;
        moveStep = 0;
    }

    void ShowBombWarning(bool on) => animBomb?.GameObject.SetActive(on);

    /// <summary>
    /// Starts with a pause, then alternates: with a delay of 3, the shield comes on at 3 seconds,
    /// goes off at 6 and returns at 9. If curEmpDur is above 0 at the moment of switching on, that
    /// whole turn passes without a shield.
    /// </summary>
    IEnumerator RunShieldCycle()
    {
        while (true)
        {
            yield return Wait.Seconds(timeDelayShield);
            objShield?.SetActive(enemy.curEmpDur <= 0);
            yield return Wait.Seconds(timeDelayShield);
            objShield?.SetActive(false);
        }
    }

    /// <summary>
    /// Only hides the shield; the cycle goes on and can show it again at its next turn.
    /// </summary>
    public void DropShield()
    {
        if (isShield)
            objShield?.SetActive(false);
    }

    protected override void Update()
    {
        if (!isDestroyAtt)
            return;
        time += Time.Delta;
        if (moveStep == 0 && time >= timeDelayStartMove)
        {
            Transform.TweenY(posYStart, 1);
            // Restarted here, so timeStartMove includes the one-second descent. With 2 for
            // timeDelayStartMove and 3 for timeStartMove, the dive begins 5 seconds after
            // enabling.
            time = 0;
            moveStep = 1;
        }
        else if (moveStep == 1 && time >= timeStartMove)
        {
            ShowBombWarning(true);
            Transform.TweenY(posYEnd, timeDelayDestroy);
            StartRoutine(Explode());
            moveStep = 2;
        }
    }

    IEnumerator Explode()
    {
        yield return Wait.Seconds(timeDelayDestroy);
        body?.SetActive(false);
        GameManager.PlayOneShotExplosion("EffHitBull8", Transform.Position, false, 1);
        gunAttack?.StartShotRoutine();
        yield return Wait.Seconds(0.1f);
        enemy.health = 0;
        // An enemy with enemyOld set skips the pool and is destroyed; others are destroyed only if
        // the pool does not take them.
        if (enemy.enemyOld || !PoolUtils.Despawn(Transform))
            GameObject.Destroy();
    }
}
