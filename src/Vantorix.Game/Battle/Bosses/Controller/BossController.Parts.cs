namespace Vantorix.Game;

// What the boss loses when one of its parts is destroyed.
public partial class BossController
{
    /// <summary>The living parts that each shot needs, by phase and shot.</summary>
    public readonly Dictionary<(int Phase, int Shot), List<BossPart>> PartsByShot = [];

    /// <summary>The living parts that fire the main shot, by phase.</summary>
    public readonly Dictionary<int, List<BossPart>> MainShotPartsByPhase = [];

    /// <summary>Raised when the last part that keeps up the shield is destroyed.</summary>
    public Signal OnShieldDown { get; } = new();

    List<BossPart> MainShotPartsOf(int phase)
    {
        if (!MainShotPartsByPhase.TryGetValue(phase, out List<BossPart>? parts))
            MainShotPartsByPhase[phase] = parts = [];
        return parts;
    }

    List<BossPart> PartsNeededFor(int phase, int shot)
    {
        if (!PartsByShot.TryGetValue((phase, shot), out List<BossPart>? parts))
            PartsByShot[(phase, shot)] = parts = [];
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
        part.OnDied.Raise();
        if (part.MainShotPhase >= 0)
            MainShotPartsOf(part.MainShotPhase).Remove(part);
        foreach (int shot in part.ShotsLostOnDeath)
            RemovePartFromShot(part, shot);
        AdvanceIfPhaseOver();
    }

    /// <summary>The boss loses a shot with the last part that the shot needs.</summary>
    void RemovePartFromShot(BossPart part, int shot)
    {
        List<BossPart> remainingParts = PartsNeededFor(part.OwnPhase, shot);
        remainingParts.Remove(part);
        if (remainingParts.Count > 0 || part.OwnPhase >= AvailableShotsByPhase.Count)
            return;
        bool wasAvailable = AvailableShotsByPhase[part.OwnPhase].Remove(shot);
        if (!wasAvailable)
            return;
        string state = $"P{part.OwnPhase}_S{shot}";
        if (BodyAnimator?.HasParameter(state) == true)
            BodyAnimator.SetBool(state, false);
        FillShotBag();
    }
}
