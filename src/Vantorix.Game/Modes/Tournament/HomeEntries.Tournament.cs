namespace Vantorix.Game;

public static partial class HomeEntries
{
    /// <summary>
    /// Opens the tournaments. They are unlocked long before they are announced. In between, players reach them from the
    /// map, because the home screen has little room and new players have enough to look at.
    /// </summary>
    public static readonly HomeEntry Tournament = new(
        "tournament_title",
        "icons/tournament",
        HomePlace.Right,
        order: 70
    )
    {
        UnlockLevel = 11,
        AnnounceLevel = 32,
        Scene = "Tournament",
        IsNeeded = static () => HighestOpenLevel >= Tournament!.AnnounceLevel,
    };
}
