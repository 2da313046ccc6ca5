using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A few animation states that a boss plays in fixed turns: by the clock one stage after another, or for the first of its parts
/// that is still alive. With nothing left to play it is over at once.
/// </summary>
public class MGBossShotSet : Component
{
    public Animator anim = null!;
    public List<string> animNames = [];

    /// <summary>One for each name. An empty place counts as alive.</summary>
    public List<MGBaseModule?> modules = [];

    /// <summary>Seconds of each stage; 0 goes by the parts.</summary>
    public float switchTime;
    public int phaseIndex;
    public List<StageObjects> phaseActivateObjects = [], phaseDeactivateObjects = [];

    /// <summary>From this stage on it is left out.</summary>
    public int discSkipPhase = -1;
    public bool discSkip;
    public Action? onComplete;

    Routine? corQueueNextPhase;

    protected override void OnEnable() => QueueNextPhase();

    public void Play(Action? onComplete)
    {
        this.onComplete = onComplete;
        int stage = switchTime > 0 && !discSkip ? phaseIndex : GetFirstAlive();
        if (stage >= 0)
            anim.Play(animNames[stage]);
        else
            onComplete?.Invoke();
    }

    public int GetFirstAlive() => discSkip ? -1 : modules.FindIndex(static module => module == null || (module.IsAlive() && !module.isDead && module.GameObject.Active));

    public void SetPhase(int phase)
    {
        if (phase <= phaseIndex || phase >= animNames.Count)
            return;
        phaseIndex = phase;
        discSkip |= phase == discSkipPhase;
        phaseActivateObjects.ElementAtOrDefault(phase)?.SetActive(true);
        phaseDeactivateObjects.ElementAtOrDefault(phase)?.SetActive(false);
        QueueNextPhase();
    }

    public void QueueNextPhase()
    {
        StopRoutine(corQueueNextPhase);
        if (switchTime > 0 && phaseIndex < animNames.Count - 1)
            corQueueNextPhase = StartRoutine(Next());
    }

    IEnumerator Next()
    {
        yield return Wait.Seconds(switchTime);
        SetPhase(phaseIndex + 1);
    }

    /// <summary>Said by the played state's clip at its end.</summary>
    public void OnComplete() => onComplete?.Invoke();
}

public sealed class StageObjects
{
    public List<GameObject> objects = [];

    public void SetActive(bool isOn) => objects.ForEach(thing => thing.SetActive(isOn));
}
