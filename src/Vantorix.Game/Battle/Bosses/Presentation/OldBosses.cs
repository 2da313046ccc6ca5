/*
 * Holds small, independent boss components that share no state. Three drive an Animator through
 * its parameters: one on every enable, one when health falls to half, one on a repeating timer.
 * The last hands its chosen level and difficulty to GameManager's static fields, then loads the
 * battle scene.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Wakes a boss's animation up.</summary>
public class StartAnimBoss : Component
{
    public Animator mAnimatior = null!;

    /// <summary>
    /// Runs at each enabling, so a boss that is switched off and on again returns to state 1 at
    /// normal speed.
    /// </summary>
    protected override void OnEnable()
    {
        mAnimatior.SetInt("state", 1);
        mAnimatior.Speed = 1;
    }
}

/// <summary>A boss that speeds up and swells at half its health.</summary>
public class Boss120Controller : Component
{
    public Enemy enemy = null!;
    public Transform bossTrans = null!;
    public Animator animBoss = null!;
    public bool isChangeState;
    public Vector2 scaleBoss = new(0.8f);

    protected override void Start() => bossTrans.LocalScale = scaleBoss;

    protected override void Update()
    {
        if (isChangeState || enemy.hp > enemy.maxHp / 2)
            return;
        // Latches the change, so later frames neither repeat it nor undo it if health rises again.
        isChangeState = true;
        animBoss.SetBool("IsSpeed", true);
        Invoke(() => bossTrans.TweenScale(0.9f, 0.3f), 1);
    }
}

/// <summary>A boss that goes through three states by the clock; their clips switch its guns.</summary>
public class Boss128controller : Component
{
    /// <summary>
    /// Each wait comes before its state: 1 is set after 35 seconds, 2 after 45, 5 after 55, then 1
    /// again after 90.
    /// </summary>
    static readonly (float After, int State)[] Cycle = [(35, 1), (10, 2), (10, 5)];

    public Animator animBoss = null!;
    public GameObject Gun1 = null!, Gun2 = null!, Gun3 = null!;

    protected override void Start() => StartRoutine(Change());

    IEnumerator Change()
    {
        while (true)
        {
            foreach ((float after, int state) in Cycle)
            {
                yield return Wait.Seconds(after);
                animBoss.SetInt("State", state);
            }
        }
    }

    public void SetActivceGun1() => Arm(Gun1);
    public void SetActivceGun2() => Arm(Gun2);
    public void SetActivceGun3() => Arm(Gun3);
    public void SetinActivceGun1() => Gun1.SetActive(false);
    public void SetinActivceGun2() => Gun2.SetActive(false);
    public void SetinActivceGun3() => Gun3.SetActive(false);

    static void Arm(GameObject gun)
    {
        gun.SetActive(true);
        // A gun without a SkarvelShotCtrl is only made active.
        gun.Get<SkarvelShotCtrl>()?.StartShotRoutine();
    }
}

/// <summary>Starts any boss from a test scene.</summary>
public class MGSetBoss : Component
{
    public static MGSetBoss? instance;

    public int levelScene = 4, difficultLevelBoss = 1;

    protected override void Wake() => instance = this;

    public void Load()
    {
        (GameManager.levelScene, GameManager.difficultLevelBoss) = (levelScene, difficultLevelBoss);
        Scenes.Load("BossCampaign");
    }
}
