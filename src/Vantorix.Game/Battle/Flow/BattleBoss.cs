namespace Vantorix.Game;

/// <summary>The boss that the player fights in a battle.</summary>
public sealed class BattleBoss
{
    /// <summary>Number of the boss that was announced last; 0 for none.</summary>
    public int Number;

    /// <summary>The difficulty of that boss.</summary>
    public int Difficulty = Difficulties.Normal;

    /// <summary>The boss whose health many players share, in modes with such a boss.</summary>
    public BossController? SharedBoss;

    /// <summary>Whether a boss has been defeated in this battle.</summary>
    public bool HasDied;

    /// <summary>Id of the boss whose win and loss record this battle counts towards.</summary>
    public string? RecordId;
}
