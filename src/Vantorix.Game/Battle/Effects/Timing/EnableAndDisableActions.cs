using System.Collections;

namespace Vantorix.Game;

/// <summary>Raises a signal each time its object is enabled.</summary>
public class EnableSignal : Component
{
    public Signal ObjectEnabled { get; } = new();

    protected override void OnEnable() => ObjectEnabled.Raise();
}

/// <summary>Raises a signal some seconds after its object is enabled.</summary>
public class DelayedSignal : Component
{
    public float Delay = 1;

    public Signal DelayEnded { get; } = new();

    protected override void OnEnable() => StartRoutine(RaiseAfterDelay());

    IEnumerator RaiseAfterDelay()
    {
        yield return Wait.Seconds(Delay);
        DelayEnded.Raise();
    }
}

/// <summary>Activates other objects when this one is disabled, such as those that it covered.</summary>
public class ActivationOnDisable : Component
{
    public GameObject[] ActivatedObjects = [];

    protected override void OnDisable()
    {
        foreach (GameObject target in ActivatedObjects.Where(Alive.Exists))
            target.SetActive(true);
    }
}

/// <summary>Plays a sound each time its object is enabled.</summary>
public class SoundOnEnable : Component
{
    public string SoundName = "";
    public float Volume = 1;

    protected override void OnEnable() =>
        SoundManager.Instance.PlayEffect(SoundName, Volume, 0.05f, side: SoundManager.GetSide(Transform.Position));
}
