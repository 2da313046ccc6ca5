using System.Collections;

namespace Vantorix.Game;

/// <summary>Switches objects over after a while, and others on one after another, like lamps along a runway.</summary>
public class MGDelayActivateObjs : Component
{
    public float delay = 1;

    /// <summary>Off until then, and on afterwards; or the other way round.</summary>
    public GameObject[] enableObjs = [], disableObjs = [];

    /// <summary>Each waits for its own time after the one before it.</summary>
    public MGPair_Object_Float[] seq_Enable = [], seq_Disable = [];
    public bool playOnEnable;

    protected override void OnEnable()
    {
        if (playOnEnable)
            Activate();
    }

    public void Activate()
    {
        StartRoutine(SwitchOver());
        StartRoutine(InTurn(seq_Enable, true));
        StartRoutine(InTurn(seq_Disable, false));
    }

    IEnumerator SwitchOver()
    {
        Switch(false);
        yield return Wait.Seconds(delay);
        Switch(true);
    }

    void Switch(bool isOver)
    {
        Array.ForEach(enableObjs, thing => thing.SetActive(isOver));
        Array.ForEach(disableObjs, thing => thing.SetActive(!isOver));
    }

    static IEnumerator InTurn(MGPair_Object_Float[] steps, bool isOn)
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
