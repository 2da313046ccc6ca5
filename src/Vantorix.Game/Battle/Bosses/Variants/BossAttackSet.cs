namespace Vantorix.Game;

/// <summary>
/// A few attacks, one for each part. In each turn, the boss plays the one of the first part that is still alive. If
/// there is none, the turn ends at once.
/// </summary>
public class BossAttackSet : Component
{
    public Animator Animator = null!;
    public List<string> States = [];

    /// <summary>One part per state. An empty entry counts as alive.</summary>
    public List<BossPart?> PartsByState = [];
    public bool IsSkipped;
    public Action? CompletionCallback;

    public void Play(Action? onComplete)
    {
        CompletionCallback = onComplete;
        int state = FindFirstLivingPart();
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
            part == null || (part.Exists() && !part.IsDead && part.GameObject.IsActive)
        );
    }

    /// <summary>Called by the animation of the state at its end.</summary>
    public void OnComplete() => CompletionCallback?.Invoke();
}
