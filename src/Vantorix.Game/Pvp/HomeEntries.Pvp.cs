namespace Vantorix.Game;

public static partial class HomeEntries
{
    /// <summary>Matches and races against other players.</summary>
    public static readonly HomeEntry Versus = new("btn_multiplayer", "icons/versus", HomePlace.Middle, order: 10)
    {
        UnlockLevel = GameRelease.PvpUnlockLevel,
        Scene = "MatchHub",
        // Rewards of the season count only after the first match. Races are open to everybody, so their rewards always
        // count.
        NewsCount = static () =>
            (MatchRecords.HasPlayed ? MatchSeasons.ClaimableCount : 0)
            + DailyMatchRewards.ClaimableCount
            + SurvivalAwards.ClaimableCount
            + MatchEntries.Arena.ClaimableCount(),
        // The race or the special match that is open at the moment.
        Note = static () =>
        {
            SpecialMatchSchedule.RequestIfOutdated();
            if (RaceOfTheDay.GetName() is { Length: > 0 } race)
                return race;
            return SpecialMatchSchedule.AreRandomShipsOpen ? Localize("match_drawn_ships") : "";
        },
    };

    public static readonly HomeEntry Leaderboard = new("title_leaderboard", "icons/trophy", HomePlace.Left, order: 90)
    {
        UnlockLevel = 21,
        AnnounceLevel = 31,
        Scene = "LeaderboardList",
    };
}
