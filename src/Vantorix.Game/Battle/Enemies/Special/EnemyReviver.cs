using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Revives a dead enemy after a delay. It must be on an object that outlives the enemy. The template connects the
/// enemy's death to <see cref="ScheduleRevival"/>.
/// </summary>
public sealed class EnemyReviver : Component
{
    /// <summary>Number of revivals left; below 0 means no limit.</summary>
    public int RevivalsLeft = -1;
    public float SecondsBeforeRevival = 7;

    /// <summary>Factor on the enemy's health for each revival, so that a weak ship can get rid of it, too.</summary>
    public float HealthFactorPerRevival = 1;
    public Enemy Target = null!;

    /// <summary>Shows where the enemy will reappear.</summary>
    public GameObject? Mark;

    /// <summary>Fraction of the full health with which the enemy has last been revived.</summary>
    float latestHealthFraction = 1;

    protected override void OnEnable()
    {
        latestHealthFraction = 1;
        Mark?.SetActive(false);
    }

    public void ScheduleRevival()
    {
        if (RevivalsLeft != 0 && GameObject.IsActive)
            StartRoutine(Revive());
    }

    IEnumerator Revive()
    {
        if (Mark != null)
        {
            Mark.Transform.Position = Target.Transform.Position;
            Mark.SetActive(true);
        }
        yield return Wait.Seconds(SecondsBeforeRevival);
        Mark?.SetActive(false);
        Target.GameObject.SetActive(true);
        latestHealthFraction *= HealthFactorPerRevival;
        Target.Health = Math.Max(1, (int)(Target.MaxHealth * latestHealthFraction));
        WaveTracker.Enter(Target);
        if (RevivalsLeft > 0)
            RevivalsLeft--;
    }
}
