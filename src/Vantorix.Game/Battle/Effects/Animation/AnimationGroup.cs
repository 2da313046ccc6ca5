using System.Collections;

namespace Vantorix.Game;

/// <summary>Plays scripted animations one after another, once or in a loop.</summary>
public class AnimationGroup : Component
{
    public BossEventReceiver? EventReceiver;
    public AnimationGroupStep[] Steps = [];
    public float DelayFactor = 1;
    public bool IsLooping;

    /// <summary>Whether a new start stops animations that are still playing.</summary>
    public bool ShouldStopOthersOnPlay;

    protected override void Wake() => EventReceiver ??= GetInParent<BossEventReceiver>();

    public void Play()
    {
        if (!BattleManager.IsPlaying || EventReceiver?.Boss is { IsJumping: true })
            return;
        if (ShouldStopOthersOnPlay)
            Stop();
        StopAllRoutines();
        StartRoutine(PlayInTurn());
    }

    IEnumerator PlayInTurn()
    {
        do
        {
            foreach (AnimationGroupStep step in Steps)
            {
                step.ScriptedAnimation.Play();
                yield return Wait.Seconds(step.DelayAfter * DelayFactor);
            }
        } while (IsLooping);
    }

    public void Stop()
    {
        StopAllRoutines();
        Array.ForEach(Steps, static step => step.ScriptedAnimation.Stop(false));
    }
}

public class AnimationGroupStep
{
    public ScriptedAnimation ScriptedAnimation = null!;
    public float DelayAfter;
}
