using System.Collections;

namespace Vantorix.Game;

/// <summary>Does something each time it is shown.</summary>
public class MGInvokeOnEnable : Component
{
    public Signal onEnable { get; } = new();

    protected override void OnEnable() => onEnable.Raise();
}

/// <summary>Does something some time after it was shown.</summary>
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

/// <summary>What it covered is bared when it goes.</summary>
public class MGActivateOnDisable : Component
{
    public GameObject[] objs = [];

    protected override void OnDisable()
    {
        foreach (GameObject thing in objs.Where(Alive.IsAlive))
            thing.SetActive(true);
    }
}

/// <summary>A sound each time it is shown.</summary>
public class MGPlayAudioRemote : Component
{
    public string sound = "";
    public float volume = 1;

    protected override void OnEnable() => SoundManager.Instance.PlaySoundFx(sound, volume, 0.05f, side: SoundManager.SideOf(Transform.Position));
}
