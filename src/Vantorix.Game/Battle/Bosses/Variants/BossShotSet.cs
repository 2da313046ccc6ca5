using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A few animation states, one of which a boss plays in each turn. Either this is the state of the current stage, which
/// advances with time, or that of the first part still alive. With nothing left to play, the turn ends at once.
/// </summary>
public class BossShotSet : Component
{
    public Animator Animator = null!;
    public List<string> States = [];

    /// <summary>One part per state. An empty entry counts as alive.</summary>
    public List<BossPart?> PartsByState = [];

    /// <summary>Seconds of each stage; 0 to choose by living parts instead.</summary>
    public float StageSeconds;
    public int CurrentStage;
    public List<StageObjects> ObjectsShownByStage = [];
    public List<StageObjects> ObjectsHiddenByStage = [];

    /// <summary>From this stage on, the set is skipped; -1 for never.</summary>
    public int SkippedFromStage = -1;
    public bool IsSkipped;
    public Action? CompletionCallback;

    Routine? stageRoutine;

    protected override void OnEnable() => ScheduleNextStage();

    public void Play(Action? onComplete)
    {
        CompletionCallback = onComplete;
        bool hasStages = StageSeconds > 0;
        int state = hasStages && !IsSkipped ? CurrentStage : FindFirstLivingPart();
        if (state >= 0)
            Animator.Play(States[state]);
        else
            onComplete?.Invoke();
    }

    /// <summary>
    /// Returns the index of the first part that is still alive; -1 if there is none, or if the set is skipped.
    /// </summary>
    public int FindFirstLivingPart()
    {
        if (IsSkipped)
            return -1;
        return PartsByState.FindIndex(static part =>
            part == null || (part.IsAlive() && !part.IsDead && part.GameObject.Active)
        );
    }

    public void StartStage(int stage)
    {
        if (stage <= CurrentStage || stage >= States.Count)
            return;
        CurrentStage = stage;
        if (stage == SkippedFromStage)
            IsSkipped = true;
        ObjectsShownByStage.ElementAtOrDefault(stage)?.SetActive(true);
        ObjectsHiddenByStage.ElementAtOrDefault(stage)?.SetActive(false);
        ScheduleNextStage();
    }

    public void ScheduleNextStage()
    {
        StopRoutine(stageRoutine);
        if (StageSeconds > 0 && CurrentStage < States.Count - 1)
            stageRoutine = StartRoutine(Next());
    }

    IEnumerator Next()
    {
        yield return Wait.Seconds(StageSeconds);
        StartStage(CurrentStage + 1);
    }

    /// <summary>Called by the animation of the state at its end.</summary>
    public void OnComplete() => CompletionCallback?.Invoke();
}

public sealed class StageObjects
{
    public List<GameObject> Objects = [];

    public void SetActive(bool isOn) => Objects.ForEach(gameObject => gameObject.SetActive(isOn));
}
