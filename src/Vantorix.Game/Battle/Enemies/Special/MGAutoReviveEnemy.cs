using System.Collections;

namespace Vantorix.Game;

/// <summary>Brings a dead enemy back after a while. It sits on something that outlives the enemy, and hears of its death from the template.</summary>
public sealed class MGAutoReviveEnemy : Component
{
    /// <summary>Revives that are left; below 0 there is no end.</summary>
    public int repeats = -1;
    public float delay = 7;

    /// <summary>Each time it comes back with that share of what it had before, so that a weak ship is rid of it too.</summary>
    public float share = 1;
    public Enemy target = null!;

    /// <summary>Shows until then where it will be.</summary>
    public GameObject? mark;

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
        left *= share;
        target.hp = Math.Max(1, (int)(target.maxHp * left));
        WaveCount.Enter(target);
        repeats -= Math.Sign(Math.Max(0, repeats));
    }
}
