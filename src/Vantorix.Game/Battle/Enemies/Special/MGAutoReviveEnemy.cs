using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Revives a dead enemy after a delay. It must be on an object that outlives the enemy. The template connects the
/// enemy's death to <see cref="QueueRevive"/>.
/// </summary>
public sealed class MGAutoReviveEnemy : Component
{
    /// <summary>Number of revivals left; below 0 means no limit.</summary>
    public int repeats = -1;
    public float delay = 7;

    /// <summary>Factor on the enemy's health for each revival, so that a weak ship can get rid of it, too.</summary>
    public float healthFactor = 1;
    public Enemy target = null!;

    /// <summary>Shows where the enemy will reappear.</summary>
    public GameObject? mark;

    /// <summary>Fraction of the full health with which the enemy has last been revived.</summary>
    float left = 1;

    protected override void OnEnable()
    {
        left = 1;
        mark?.SetActive(false);
    }

    public void QueueRevive()
    {
        if (repeats != 0 && GameObject.Active)
            StartRoutine(Revive());
    }

    IEnumerator Revive()
    {
        if (mark != null)
        {
            mark.Transform.Position = target.Transform.Position;
            mark.SetActive(true);
        }
        yield return Wait.Seconds(delay);
        mark?.SetActive(false);
        target.GameObject.SetActive(true);
        left *= healthFactor;
        target.hp = Math.Max(1, (int)(target.maxHp * left));
        WaveTracker.Enter(target);
        if (repeats > 0)
            repeats--;
    }
}
