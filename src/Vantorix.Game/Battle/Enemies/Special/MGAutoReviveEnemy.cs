using System.Collections;

namespace Vantorix.Game;

/// <summary>Brings a dead enemy back after a while. It sits on something that outlives the enemy, and hears of its death from the template.</summary>
public sealed class MGAutoReviveEnemy : Component
{
    /// <summary>Revives that are left; below 0 there is no end.</summary>
    public int repeats = -1;
    public float delay = 7;

    /// <summary>The share of its health that it comes back with, so that a weak ship gets there too.</summary>
    public float health = 1;
    public Enemy target = null!;

    /// <summary>Shows until then where it will be.</summary>
    public GameObject? mark;

    protected override void OnEnable() => mark?.SetActive(false);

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
        target.hp = target.maxHp *= health;
        target.GameObject.SetActive(true);
        WaveCount.Enter(target);
        repeats -= Math.Sign(Math.Max(0, repeats));
    }
}
