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

    /// <summary>Activated one after another. Each delay counts from the previous object.</summary>
    public TimedObject[] ActivationSequence = [];
    public bool ShouldStartOnEnable;

    protected override void OnEnable()
    {
        if (ShouldStartOnEnable)
            Activate();
    }

    public void Activate()
    {
        StartRoutine(SwitchAfterDelay());
        StartRoutine(ActivateInTurn());
    }

    IEnumerator SwitchAfterDelay()
    {
        SwitchObjects(isDelayOver: false);
        yield return Wait.Seconds(Delay);
        SwitchObjects(isDelayOver: true);
    }

    void SwitchObjects(bool isDelayOver)
    {
        Array.ForEach(ActivatedObjects, target => target.SetActive(isDelayOver));
        Array.ForEach(DeactivatedObjects, target => target.SetActive(!isDelayOver));
    }

    IEnumerator ActivateInTurn()
    {
        Array.ForEach(ActivationSequence, static step => step.Target.SetActive(false));
        foreach (TimedObject step in ActivationSequence)
        {
            yield return Wait.Seconds(step.Delay);
            step.Target.SetActive(true);
        }
    }
}

public class TimedObject
{
    public GameObject Target = null!;
    public float Delay;
}
