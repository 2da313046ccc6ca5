namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry Versus = new("btn_multiplayer", "icons/versus", HomePlace.Middle, 10)
    {
        UnlockLevel = GameState.PvpUnlockLevel,
        Scene = "EndLessChose",
        // Rewards of the season count only after the first match. Races, and the rewards that they bring on the same
        // day, are open without one.
        NewsCount = static () =>
            (MatchGate.HasPlayed ? MatchSeasons.ClaimableCount : 0)
            + DailyMatchRewards.ClaimableCount
            + SurvivalAwards.ClaimableCount
            + MatchEntries.Arena.ClaimableCount(),
        Note = static () =>
        {
            SpecialMatchSchedule.RequestIfOutdated();
            if (RaceOfTheDay.Name is { Length: > 0 } race)
                return race;
            return SpecialMatchSchedule.AreRandomShipsOpen ? Localize("match_drawn_ships") : "";
        },
    };

    public static readonly HomeEntry Leaderboard = new("title_leaderboard", "icons/trophy", HomePlace.Left, 90)
    {
        UnlockLevel = 21,
        AnnounceLevel = 31,
        Scene = "NewLeaderBoard",
    };
}
