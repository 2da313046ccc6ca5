namespace Vantorix.Game;

/// <summary>The stages of a battle, from its start to its result.</summary>
public enum BattleState
{
    /// <summary>The ship is destroyed. It may be revived.</summary>
    ShipLost,
    Playing,
    Starting,

    /// <summary>Nothing is left to fight. The ship collects the last drops and leaves.</summary>
    WaitingForWin,

    /// <summary>The battle is won, or the time is up. The ship has survived and leaves.</summary>
    Survived,
    WonMatch,
    LostMatch,
}
