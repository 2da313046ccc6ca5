namespace Vantorix.Game;

/// <summary>A phase of a boss fight, as defined in the template of the boss.</summary>
public sealed class BossPhase
{
    /// <summary>The parts that appear in this phase. It ends when all of them are destroyed.</summary>
    public List<BossPart> Parts = [];

    /// <summary>Objects that exist only in this phase.</summary>
    public List<GameObject> Objects = [];

    /// <summary>Seconds after which the next phase begins by itself; 0 for never.</summary>
    public float TimeLimit;

    /// <summary>Whether the boss becomes angry, so that it keeps getting faster.</summary>
    public bool IsAngry;

    /// <summary>Chance that the boss jumps down at the ship before its next move.</summary>
    public float JumpChance;

    /// <summary>Number of attacks, including the main one.</summary>
    public int AttackCount = 1;

    public PhaseAttacks Attacks { get; } = new();

    public bool AreAllPartsDead => Parts.TrueForAll(static part => !part.Exists() || part.IsDead);
}
