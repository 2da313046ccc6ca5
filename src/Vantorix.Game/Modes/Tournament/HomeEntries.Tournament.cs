namespace Vantorix.Game;

public static partial class HomeEntries
{
    /// <summary>
    /// Before its introduction, only the map leads there, because the home screen has little room and new players have
    /// enough to look at.
    /// </summary>
    public static readonly HomeEntry Tournament = new("tour_title", "icons/tournament", HomePlace.Right, 70)
    {
        UnlockLevel = 11,
        AnnounceLevel = 32,
        Scene = "Tournament",
        IsNeeded = static () => NextCampaignLevel >= Tournament!.AnnounceLevel,
    };
}
