namespace Vantorix.Game;

/// <summary>A player as a row of friends and leaderboards.</summary>
public partial class User
{
    /// <summary>The name.</summary>
    public string n = "";

    /// <summary>The score.</summary>
    public int a;

    /// <summary>Milestone points of the endless mode.</summary>
    public int b;

    /// <summary>The campaign level.</summary>
    public int c;

    public int timeSpan;
    public string idCountry = "";

    /// <summary>The player's own level.</summary>
    public int userLv;
}
