using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Transforms ship 12 into a robot and back. <see cref="Ship12Weapon"/> does so when its shield goes up or down. In the
/// hangar, the ship shows both forms in turn.
/// </summary>
public class Ship12Transformer : Component
{
    const float DemoFormSeconds = 5;

    static Ship12Transformer? lastInstance;

    public static Ship12Transformer? Instance => lastInstance.Exists() ? lastInstance : null;

    public Animator? Animator;

    public RobotArms? Arms;

    Routine? demoRoutine;

    protected override void OnEnable()
    {
        lastInstance = this;
        if (Get<ShipSkin>() is { IsInMenu: true } && HangarScreen.Instance != null)
            StartDemo();
    }

    protected override void OnDisable() => StopRoutine(demoRoutine);

    public void StartDemo()
    {
        StopRoutine(demoRoutine);
        demoRoutine = StartRoutine(AlternateForms());
    }

    public IEnumerator AlternateForms()
    {
        while (true)
        {
            yield return Wait.Seconds(DemoFormSeconds);
            BecomeRobot();
            yield return Wait.Seconds(DemoFormSeconds);
            BecomeShip();
        }
    }

    public void BecomeRobot()
    {
        SetRobotForm(true);
        SoundManager.Instance.PlayEffect("shield-on");
    }

    public void BecomeShip()
    {
        SetRobotForm(false);
        SoundManager.Instance.PlayEffect("ship-change", 1, 0.25f);
    }

    void SetRobotForm(bool isRobot)
    {
        Animator?.SetBool("isRobot", isRobot);
        Arms?.SetOpen(isRobot);
    }
}
