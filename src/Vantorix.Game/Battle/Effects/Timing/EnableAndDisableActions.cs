using System.Collections;

namespace Vantorix.Game;

/// <summary>Raises a signal each time its object is enabled.</summary>
public class MGInvokeOnEnable : Component
{
    public Signal onEnable { get; } = new();

    protected override void OnEnable() => onEnable.Raise();
}

/// <summary>Raises a signal some seconds after its object is enabled.</summary>
public class MGDelayedAction : Component
{
    public float delay = 1;

    public Signal action { get; } = new();

    protected override void OnEnable() => StartRoutine(Run());

    IEnumerator Run()
    {
        yield return Wait.Seconds(delay);
        action.Raise();
    }
}

/// <summary>Activates other objects when this one is disabled, such as those that it covered.</summary>
public class MGActivateOnDisable : Component
{
    public GameObject[] objs = [];

    protected override void OnDisable()
    {
        foreach (GameObject obj in objs.Where(Alive.IsAlive))
            obj.SetActive(true);
    }
}

/// <summary>Plays a sound each time its object is enabled.</summary>
public class MGPlayAudioRemote : Component
{
    public string sound = "";
    public float volume = 1;

    protected override void OnEnable() =>
        SoundManager.Instance.PlaySoundFx(sound, volume, 0.05f, side: SoundManager.PanOf(Transform.Position));
}
