namespace Vantorix.Game;

// What the boss loses when one of its parts is destroyed.
public partial class BossController
{
    /// <summary>The living parts that each attack needs, by phase and attack.</summary>
    public readonly Dictionary<(int Phase, int Shot), List<BossPart>> PartsByAttack = [];

    /// <summary>The living parts that fire in the main attack, by phase.</summary>
    public readonly Dictionary<int, List<BossPart>> MainAttackPartsByPhase = [];

    /// <summary>Raised when the last part that keeps up the shield is destroyed.</summary>
    public Signal ShieldDestroyed { get; } = new();

    List<BossPart> MainAttackPartsOf(int phase)
    {
        if (!MainAttackPartsByPhase.TryGetValue(phase, out List<BossPart>? parts))
            MainAttackPartsByPhase[phase] = parts = [];
        return parts;
    }

    List<BossPart> PartsNeededFor(int phase, int attack)
    {
        if (!PartsByAttack.TryGetValue((phase, attack), out List<BossPart>? parts))
            PartsByAttack[(phase, attack)] = parts = [];
        return parts;
    }

    /// <summary>Called when a part is destroyed. Takes everything from the boss that depended on it.</summary>
    public override void OnChildDie(BossPart part)
    {
        if (BodyAnimator?.HasParameter(part.Name) == true)
            BodyAnimator.SetBool(part.Name, false);
        if (JumpParts.Remove(part) && JumpParts.Count == 0)
            DisableJumping();
        if (ShieldGenerators.Remove(part) && ShieldGenerators.Count == 0)
            LoseShield();
        part.Died.Raise();
        if (part.MainAttackPhase >= 0)
            MainAttackPartsOf(part.MainAttackPhase).Remove(part);
        foreach (int attack in part.AttacksLostOnDeath)
            RemovePartFromAttack(part, attack);
        AdvanceIfPhaseOver();
    }

    /// <summary>The boss loses an attack with the last part that the attack needs.</summary>
    void RemovePartFromAttack(BossPart part, int attack)
    {
        List<BossPart> remainingParts = PartsNeededFor(part.OwnPhase, attack);
        remainingParts.Remove(part);
        if (remainingParts.Count > 0 || part.OwnPhase >= AvailableAttacksByPhase.Count)
            return;
        bool wasAvailable = AvailableAttacksByPhase[part.OwnPhase].Remove(attack);
        if (!wasAvailable)
            return;
        string state = $"P{part.OwnPhase}_S{attack}";
        if (BodyAnimator?.HasParameter(state) == true)
            BodyAnimator.SetBool(state, false);
        FillAttackBag();
    }
}
