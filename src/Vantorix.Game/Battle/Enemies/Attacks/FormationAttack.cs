using System.Collections;

namespace Vantorix.Game;

/// <summary>An attack that an enemy repeats, and for which it leaves its slot each time.</summary>
public abstract class FormationAttack(FormationAttacks attacks)
{
    /// <summary>Whether the enemy makes this attack in its current life.</summary>
    public bool IsPlanned;

    Routine? routine;

    protected FormationAttacks Attacks => attacks;
    protected Enemy Enemy => attacks.Enemy;
    protected Transform Transform => attacks.Transform;

    public virtual void Begin()
    {
        if (attacks.GameObject.IsActive)
            routine = attacks.StartRoutine(Repeat());
    }

    internal void Stop() => routine?.Stop();

    protected abstract IEnumerator Repeat();

    protected static IEnumerator WaitForMove(Tween move)
    {
        while (move.IsActive)
            yield return null;
    }
}
