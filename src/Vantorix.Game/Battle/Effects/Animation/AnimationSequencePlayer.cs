using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Sequences of animation states, which can involve several animators. An animation clip starts them by their id.
/// </summary>
public class AnimationSequencePlayer : Component
{
    public AnimationSequence[] Sequences = [];

    public void PlaySequence(string id)
    {
        if (Array.Find(Sequences, sequence => sequence.Id == id) is { } found)
            StartRoutine(Play(found));
    }

    static IEnumerator Play(AnimationSequence sequence)
    {
        foreach (AnimationSequenceStep step in sequence.Steps)
        {
            string state = step.StateName == "" ? sequence.Id : step.StateName;
            foreach (Animator animator in step.Animators.Where(Alive.Exists))
                animator.Play(state);
            yield return Wait.Seconds(step.Duration > 0 ? step.Duration : step.Animators[0].GetDuration(state));
        }
    }
}

public class AnimationSequence
{
    public string Id = "";
    public AnimationSequenceStep[] Steps = [];
}

public class AnimationSequenceStep
{
    public Animator[] Animators = [];

    /// <summary>Name of the state; the id of the sequence if empty.</summary>
    public string StateName = "";

    /// <summary>Seconds until the next step; 0 for the length of the state.</summary>
    public float Duration;
}
