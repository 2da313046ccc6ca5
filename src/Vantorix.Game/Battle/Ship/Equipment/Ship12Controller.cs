using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Transforms ship 12 into a robot while its shield is up, and back. On the upgrade screen it shows both forms in turn.
/// </summary>
public class Ship12Controller : Component
{
    const float ShowTime = 5;

    static Ship12Controller? last;

    public static Ship12Controller? instance => last.IsAlive() ? last : null;

    public Animator? animShip;

    /// <summary>Arms that unfold in robot form.</summary>
    public RobotArms? arms;

    Routine? corAnim;

    protected override void OnEnable()
    {
        last = this;
        if (Get<MGShipSkin>() is { isUI: true } && HangarScreen.instance != null)
            ShowAnimUI();
    }

    protected override void OnDisable() => StopRoutine(corAnim);

    public void ShowAnimUI()
    {
        StopRoutine(corAnim);
        corAnim = StartRoutine(WaitShowAnim());
    }

    public IEnumerator WaitShowAnim()
    {
        while (true)
        {
            yield return Wait.Seconds(ShowTime);
            TransformRobot();
            yield return Wait.Seconds(ShowTime);
            TransformShip();
        }
    }

    public void TransformRobot()
    {
        SetRobotForm(true);
        PlayTransformStart();
    }

    public void TransformShip()
    {
        SetRobotForm(false);
        SoundManager.instance.PlaySoundFx("ChangeShip", 1, 0.25f);
    }

    void SetRobotForm(bool isRobot)
    {
        animShip?.SetBool("isRobot", isRobot);
        arms?.Open(isRobot);
    }

    public void PlayTransformStart() => SoundManager.instance.PlaySoundFx("ShieldStart1");
}
