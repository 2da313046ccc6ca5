/*
 * Starts each animation in array order from a single routine, with scaled delays between them.
 * Starting again replaces that routine, and Stop also halts the animations themselves.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Plays scripted animations one after another, once or in a loop.</summary>
public class MGAnimGroup : Component
{
    public MGAnimEvent? owner;
    public MGAnimInfo[] anims = [];
    public float shotDelayMult = 1;
    public bool loop;

    /// <summary>Whether a new start stops animations that are still playing.</summary>
    public bool stopOnPlay;

    protected override void Wake() => owner ??= GetInParent<MGAnimEvent>();

    public void Play()
    {
        if (!GameManager.isPlaying || owner?.owner is { isJumping: true })
            return;
        // Without this, animations from the earlier run play on, and only its remaining steps are
        // cancelled below.
        if (stopOnPlay)
            Stop();
        StopAllRoutines();
        StartRoutine(PlayInTurn());
    }

    IEnumerator PlayInTurn()
    {
        do
        {
            foreach (MGAnimInfo step in anims)
            {
                step.anim.Play();
                // With a delay of 2 and a multiplier of 0.5, the next step comes after 1 second.
                yield return Wait.Seconds(step.afterDelay * shotDelayMult);
            }
        } while (loop);
    }

    public void Stop()
    {
        StopAllRoutines();
        Array.ForEach(anims, static step => step.anim.Stop(false));
    }
}

public class MGAnimInfo
{
    public MGAnimBase anim = null!;
    public float afterDelay;
}
