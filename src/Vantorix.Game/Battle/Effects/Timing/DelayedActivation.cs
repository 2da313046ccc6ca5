using System.Collections;

namespace Vantorix.Game;

/// <summary>Switches some objects on or off after a delay, and others one after another.</summary>
public class DelayedActivation : Component
{
    public float Delay = 1;

    /// <summary>Activated when the delay ends, and inactive until then.</summary>
    public GameObject[] ActivatedObjects = [];

    /// <summary>Deactivated when the delay ends, and active until then.</summary>
    public GameObject[] DeactivatedObjects = [];

    // Objects to switch one after another. Each delay counts from the previous object.
    public TimedObject[] ActivationSequence = [];
    public TimedObject[] DeactivationSequence = [];
    public bool ShouldStartOnEnable;

    protected override void OnEnable()
    {
        if (ShouldStartOnEnable)
            Activate();
    }

    public void Activate()
    {
        StartRoutine(SwitchAfterDelay());
        StartRoutine(SwitchInTurn(ActivationSequence, true));
        StartRoutine(SwitchInTurn(DeactivationSequence, false));
    }

    IEnumerator SwitchAfterDelay()
    {
        SetSwitched(false);
        yield return Wait.Seconds(Delay);
        SetSwitched(true);
    }

    void SetSwitched(bool isDelayOver)
    {
        Array.ForEach(ActivatedObjects, target => target.SetActive(isDelayOver));
        Array.ForEach(DeactivatedObjects, target => target.SetActive(!isDelayOver));
    }

    static IEnumerator SwitchInTurn(TimedObject[] steps, bool isOn)
    {
        Array.ForEach(steps, step => step.Target.SetActive(!isOn));
        foreach (TimedObject step in steps)
        {
            yield return Wait.Seconds(step.Delay);
            step.Target.SetActive(isOn);
        }
    }
}

public class TimedObject
{
    public GameObject Target = null!;
    public float Delay;
}
