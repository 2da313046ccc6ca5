/*
 * Runs a pair of enemies as one boss. Start evens out their health and begins a routine that
 * brings the group in, spreads the twins and then attacks in an endless loop. Each strike goes
 * from PrepareStrike through a move and a short delay to Strike, while a second routine holds the
 * warning in place. Update ends it all once a twin is lost.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Two enemies that are joined by lightning. They move apart, choose places next to each other and strike downwards
/// from there.
/// </summary>
public class MiniBossTwin : Component
{
    const float MaxX = 3;
    const float TwinDistance = 0.65f;
    const float Aim = 0.35f;

    public GameObject lineThunder = null!;

    /// <summary>The bolt below each twin.</summary>
    public GameObject lineAttack1 = null!;
    public GameObject lineAttack2 = null!;

    /// <summary>Marks where a bolt will strike, while its twin is still on the way there.</summary>
    public GameObject warning1 = null!;
    public GameObject warning2 = null!;
    public Transform groupTrans = null!;
    public Enemy enemy1 = null!;
    public Enemy enemy2 = null!;
    public float delaySpawn;
    public float timeDelayAttack = 2;
    public float posStart = 4;
    public float randomX;

    /// <summary>
    /// Set once by Update when a twin is lost and not reset; Strike checks it before it lights a
    /// bolt.
    /// </summary>
    bool isCheck;

    public bool isUnderEmp => (enemy1.IsAlive() && enemy1.curEmpDur > 0) || (enemy2.IsAlive() && enemy2.curEmpDur > 0);

    protected override void Start()
    {
        MiniBoss.ScaleHealth(enemy1);
        // Copied after the scaling, so both twins start equal and the difficulty counts only once
        // for each.
        enemy2.hp = enemy1.hp;
        enemy2.maxHp = enemy1.maxHp;
        StartRoutine(Arrive());
    }

    IEnumerator Arrive()
    {
        yield return Wait.Seconds(delaySpawn);
        lineThunder.SetActive(true);
        groupTrans.TweenLocalY(posStart, 2).OnComplete(Spread);
        // Covers the 2 seconds of the descent and the 1 second of Spread, so the attacks begin
        // with the twins apart.
        yield return Wait.Seconds(3);
        yield return Attack();
    }

    void Spread()
    {
        Move(enemy1, -MaxX);
        Move(enemy2, MaxX);
    }

    static Tween? Move(Enemy twin, float x) => twin.IsAlive() ? twin.Transform.TweenLocalX(x, 1) : null;

    IEnumerator Attack()
    {
        while (true)
        {
            randomX = Rng.Range(-MaxX, MaxX);
            yield return Wait.Seconds(timeDelayAttack);
            PrepareStrike(enemy1, randomX, warning1, lineAttack1);
            yield return Wait.Seconds(1);
            // The offset points towards the middle, which keeps the second twin within MaxX: 2.8
            // gives 2.15, and -1 gives -0.35.
            PrepareStrike(enemy2, randomX + (randomX >= 0 ? -TwinDistance : TwinDistance), warning2, lineAttack2);
            // The second twin needs 1.35 seconds to move and aim, so its bolt stays lit for about
            // 1.65 seconds and the first one for 2.65.
            yield return Wait.Seconds(3);
            HideBolts();
            Spread();
            yield return Wait.Seconds(1);
        }
    }

    void PrepareStrike(Enemy twin, float x, GameObject warning, GameObject bolt)
    {
        // Move runs before the EMP check, so a twin under EMP still changes place but shows no
        // warning and does not strike.
        if (Move(twin, x) is not { } move || isUnderEmp)
            return;
        warning.SetActive(true);
        // The warning must already be active, or the loop would end at once. The twins move in
        // local coordinates, so the group's x is added to get a world position.
        StartRoutine(KeepWarningAt(warning, groupTrans.Position.X + x));
        move.OnComplete(() => Tween.Delay(Aim, () => Strike(warning, bolt), bolt));
    }

    /// <summary>Keeps the warning where the bolt will strike, although the twin it belongs to is moving.</summary>
    static IEnumerator KeepWarningAt(GameObject warning, float x)
    {
        while (warning.IsAlive() && warning.Active)
        {
            warning.Transform.Position = new Vector2(x, warning.Transform.Position.Y);
            yield return null;
        }
    }

    /// <summary>
    /// Checks for EMP again, as it may have begun during the move; the warning goes away in either
    /// case.
    /// </summary>
    void Strike(GameObject warning, GameObject bolt)
    {
        warning.SetActive(false);
        if (isCheck || isUnderEmp)
            return;
        bolt.SetActive(true);
        SoundManager.Instance.PlaySoundFx("BulletLaser4");
    }

    void HideBolts()
    {
        foreach (GameObject effect in new[] { lineAttack1, lineAttack2, warning1, warning2 })
        {
            if (effect.IsAlive())
                effect.SetActive(false);
        }
    }

    /// <summary>Stops the lightning as soon as one twin is gone.</summary>
    protected override void Update()
    {
        bool isOneGone = !enemy1.IsAlive() || !enemy2.IsAlive() || enemy1.hp <= 0 || enemy2.hp <= 0;
        // Does nothing until Arrive has switched the lightning on, even if a twin is lost before
        // that.
        if (isCheck || !isOneGone || !lineThunder.ActiveSelf)
            return;
        isCheck = true;
        HideBolts();
        lineThunder.SetActive(false);
        StopAllRoutines();
    }
}
