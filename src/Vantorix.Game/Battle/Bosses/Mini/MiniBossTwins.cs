using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Two enemies that are joined by lightning. They move apart, choose places next to each other and strike downwards
/// from there.
/// </summary>
public class MiniBossTwins : Component
{
    const float MaxX = 3;
    const float TwinDistance = 0.65f;
    const float ArrivalSeconds = 2;

    /// <summary>Seconds in which a twin moves to another place beside its sibling.</summary>
    const float MoveSeconds = 1;

    /// <summary>Seconds for which a twin waits above its target before it strikes.</summary>
    const float AimSeconds = 0.35f;
    const float BoltSeconds = 1.65f;

    public GameObject JoiningLightning = null!;
    public Transform TwinPair = null!;

    // Each twin has a bolt below it. A warning marks where the bolt will strike, while the twin is on its way there.
    public Enemy Twin1 = null!;
    public GameObject Bolt1 = null!;
    public GameObject Warning1 = null!;
    public Enemy Twin2 = null!;
    public GameObject Bolt2 = null!;
    public GameObject Warning2 = null!;
    public float ArrivalDelay;
    public float AttackDelay = 2;
    public float ArrivalHeight = 4;

    bool isTwinGone;

    public bool AreGunsSilenced =>
        (Twin1.Exists() && Twin1.Guns.EmpSecondsLeft > 0) || (Twin2.Exists() && Twin2.Guns.EmpSecondsLeft > 0);

    protected override void Start()
    {
        MiniBossHealth.ScaleToDifficulty(Twin1);
        Twin2.Health = Twin1.Health;
        Twin2.MaxHealth = Twin1.MaxHealth;
        StartRoutine(Arrive());
    }

    IEnumerator Arrive()
    {
        yield return Wait.Seconds(ArrivalDelay);
        JoiningLightning.SetActive(true);
        TwinPair.TweenLocalY(ArrivalHeight, ArrivalSeconds).OnComplete(MoveApart);
        yield return Wait.Seconds(ArrivalSeconds + MoveSeconds);
        yield return AttackRepeatedly();
    }

    void MoveApart()
    {
        MoveTwin(Twin1, -MaxX);
        MoveTwin(Twin2, MaxX);
    }

    static Tween? MoveTwin(Enemy twin, float x) => twin.Exists() ? twin.Transform.TweenLocalX(x, MoveSeconds) : null;

    IEnumerator AttackRepeatedly()
    {
        while (true)
        {
            float strikeX = GameRandom.Range(-MaxX, MaxX);
            // The second twin strikes nearer to the middle, so that it stays on the field.
            float secondStrikeX = strikeX + (strikeX >= 0 ? -TwinDistance : TwinDistance);
            yield return Wait.Seconds(AttackDelay);
            MoveAndStrike(Twin1, strikeX, Warning1, Bolt1);
            yield return Wait.Seconds(MoveSeconds);
            MoveAndStrike(Twin2, secondStrikeX, Warning2, Bolt2);
            yield return Wait.Seconds(MoveSeconds + AimSeconds + BoltSeconds);
            HideBolts();
            MoveApart();
            yield return Wait.Seconds(MoveSeconds);
        }
    }

    /// <summary>Moves a twin above its target, and strikes from there a moment later.</summary>
    void MoveAndStrike(Enemy twin, float x, GameObject warning, GameObject bolt)
    {
        if (MoveTwin(twin, x) is not { } move || AreGunsSilenced)
            return;
        warning.SetActive(true);
        StartRoutine(KeepWarningAt(warning, TwinPair.Position.X + x));
        move.OnComplete(AimAndStrike);

        void AimAndStrike() => Tween.Delay(AimSeconds, () => Strike(warning, bolt), bolt);
    }

    /// <summary>Keeps the warning where the bolt will strike, although the twin it belongs to is moving.</summary>
    static IEnumerator KeepWarningAt(GameObject warning, float x)
    {
        while (warning.Exists() && warning.IsActive)
        {
            warning.Transform.Position = new Vector2(x, warning.Transform.Position.Y);
            yield return null;
        }
    }

    void Strike(GameObject warning, GameObject bolt)
    {
        warning.SetActive(false);
        if (isTwinGone || AreGunsSilenced)
            return;
        bolt.SetActive(true);
        SoundManager.Instance.PlayEffect("laser-light");
    }

    void HideBolts()
    {
        foreach (GameObject effect in new[] { Bolt1, Bolt2, Warning1, Warning2 })
        {
            if (effect.Exists())
                effect.SetActive(false);
        }
    }

    /// <summary>Stops the lightning as soon as one twin is gone.</summary>
    protected override void Update()
    {
        bool isOneGone = !Twin1.Exists() || !Twin2.Exists() || Twin1.Health <= 0 || Twin2.Health <= 0;
        if (isTwinGone || !isOneGone || !JoiningLightning.IsActiveSelf)
            return;
        isTwinGone = true;
        HideBolts();
        JoiningLightning.SetActive(false);
        StopAllRoutines();
    }
}
