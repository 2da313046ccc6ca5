using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A few animation states, one of which a boss plays in each turn: that of the current stage, which advances with time,
/// or that of the first part still alive. With nothing left to play, the turn ends at once.
/// </summary>
public class MGBossShotSet : Component
{
    public Animator anim = null!;
    public List<string> animNames = [];

    /// <summary>One part per state. An empty entry counts as alive.</summary>
    public List<MGBaseModule?> modules = [];

    /// <summary>Seconds of each stage; 0 to choose by living parts instead.</summary>
    public float switchTime;
    public int phaseIndex;
    public List<StageObjects> phaseActivateObjects = [];
    public List<StageObjects> phaseDeactivateObjects = [];

    /// <summary>From this stage on, the set is skipped; -1 for never.</summary>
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

    /// <summary>Returns the index of the first part that is still alive; -1 if there is none.</summary>
    public int GetFirstAlive()
    {
        if (discSkip)
            return -1;
        return modules.FindIndex(static module =>
            module == null || (module.IsAlive() && !module.isDead && module.GameObject.Active)
        );
    }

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

    /// <summary>Called by the animation of the state at its end.</summary>
    public void OnComplete() => onComplete?.Invoke();
}

public sealed class StageObjects
{
    public List<GameObject> objects = [];

    public void SetActive(bool isOn) => objects.ForEach(gameObject => gameObject.SetActive(isOn));
}
