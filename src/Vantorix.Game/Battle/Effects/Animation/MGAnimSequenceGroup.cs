using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Sequences of animation states, which can involve several animators. An animation clip starts them by their id.
/// </summary>
public class MGAnimSequenceGroup : Component
{
    public MGAnimSequence[] sequences = [];

    public void RemotePlay(string id)
    {
        if (Array.Find(sequences, sequence => sequence.id == id) is { } found)
            StartRoutine(Play(found));
    }

    static IEnumerator Play(MGAnimSequence sequence)
    {
        foreach (MGAnimSequenceStep step in sequence.steps)
        {
            string state = step.stateName == "" ? sequence.id : step.stateName;
            foreach (Animator anim in step.anims.Where(Alive.IsAlive))
                anim.Play(state);
            yield return Wait.Seconds(step.duration > 0 ? step.duration : step.anims[0].Length(state));
        }
    }
}

public class MGAnimSequence
{
    public string id = "";
    public MGAnimSequenceStep[] steps = [];
}

public class MGAnimSequenceStep
{
    public Animator[] anims = [];

    /// <summary>Name of the state; the id of the sequence if empty.</summary>
    public string stateName = "";

    /// <summary>Seconds until the next step; 0 for the length of the state.</summary>
    public float duration;
}
