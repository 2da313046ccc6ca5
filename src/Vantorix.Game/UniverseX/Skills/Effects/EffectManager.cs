/*
 * Keeps a stack of reusable status effects and a list of affected targets, which it steps once per
 * frame. A target leaves the list when its StepEffects returns false, and must be added again to
 * be stepped after that.
 */
namespace Vantorix.Game;

/// <summary>Updates the status effects of all enemies in a run, and reuses finished ones.</summary>
public sealed class EffectManager : Component
{
    static EffectManager? inst;

    readonly Stack<StatusEffect> idle = [];
    readonly List<UniverseXImpact> affected = [];

    public static EffectManager? Inst => inst.IsAlive() ? inst : null;

    protected override void Wake() => inst = this;

    public StatusEffect PopEffect() => idle.Count > 0 ? idle.Pop() : new StatusEffect();

    public void PushEffect(StatusEffect effect) => idle.Push(effect);

    public void AddTarget(UniverseXImpact target)
    {
        if (!affected.Contains(target))
            affected.Add(target);
    }

    protected override void Update()
    {
        // Going backwards, a removal shifts only entries already visited. The bounds check covers
        // a list that got shorter during an earlier step.
        for (int i = affected.Count - 1; i >= 0; i--)
        {
            if (i < affected.Count && !affected[i].StepEffects(Time.Delta))
                affected.RemoveAt(i);
        }
    }
}
