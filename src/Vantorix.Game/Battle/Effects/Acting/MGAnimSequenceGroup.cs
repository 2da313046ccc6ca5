using System.Collections;

namespace Vantorix.Game;

/// <summary>Acts that go from one animation to the next: each sequence has a name, by which a clip calls it.</summary>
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

    /// <summary>Empty is the sequence's own name.</summary>
    public string stateName = "";

    /// <summary>Until the next step; 0 is as long as the state.</summary>
    public float duration;
}
