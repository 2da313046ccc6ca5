using System.Collections;

namespace Vantorix.Game;

/// <summary>Switches some objects on or off after a delay, and others one after another.</summary>
public class MGDelayActivateObjs : Component
{
    public float delay = 1;

    /// <summary>Objects to switch on and off when the delay ends. Until then they are in the opposite state.</summary>
    public GameObject[] enableObjs = [];
    public GameObject[] disableObjs = [];

    /// <summary>Objects to switch one after another. Each delay counts from the previous object.</summary>
    public MGPair_Object_Float[] seq_Enable = [];
    public MGPair_Object_Float[] seq_Disable = [];
    public bool playOnEnable;

    protected override void OnEnable()
    {
        if (playOnEnable)
            Activate();
    }

    public void Activate()
    {
        StartRoutine(SwitchOver());
        StartRoutine(SwitchInTurn(seq_Enable, true));
        StartRoutine(SwitchInTurn(seq_Disable, false));
    }

    IEnumerator SwitchOver()
    {
        Switch(false);
        yield return Wait.Seconds(delay);
        Switch(true);
    }

    void Switch(bool isDelayOver)
    {
        Array.ForEach(enableObjs, target => target.SetActive(isDelayOver));
        Array.ForEach(disableObjs, target => target.SetActive(!isDelayOver));
    }

    static IEnumerator SwitchInTurn(MGPair_Object_Float[] steps, bool isOn)
    {
        Array.ForEach(steps, step => step.obj.SetActive(!isOn));
        foreach (MGPair_Object_Float step in steps)
        {
            yield return Wait.Seconds(step.number);
            step.obj.SetActive(isOn);
        }
    }
}

public class MGPair_Object_Float
{
    public GameObject obj = null!;
    public float number;
}
