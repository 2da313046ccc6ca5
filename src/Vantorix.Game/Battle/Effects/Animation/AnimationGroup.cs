/*
 * Runs the steps in array order as one routine, waiting after each for its own delay rather than
 * for the animation to end.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Plays scripted animations one after another.</summary>
public class AnimationGroup : Component
{
    public AnimationGroupStep[] Steps = [];

    public void Play()
    {
        if (!BattleManager.IsPlaying || GetInParent<BossController>() is { IsJumping: true })
            return;
        StopAllRoutines();
        StartRoutine(PlayInTurn());
    }

    IEnumerator PlayInTurn()
    {
        foreach (AnimationGroupStep step in Steps)
        {
            step.ScriptedAnimation.Play();
            yield return Wait.Seconds(step.DelayAfter);
        }
    }

    /// <summary>
    /// Cancels the steps still to come; an animation already started is not told to stop.
    /// </summary>
    public void Stop() => StopAllRoutines();
}

public class AnimationGroupStep
{
    public ScriptedAnimation ScriptedAnimation = null!;
    public float DelayAfter;
}
