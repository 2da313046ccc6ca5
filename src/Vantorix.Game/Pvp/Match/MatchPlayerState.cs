namespace Vantorix.Game;

/// <summary>A player's data in a match.</summary>
public partial class MatchPlayerState
{
    public int Lives;
}
