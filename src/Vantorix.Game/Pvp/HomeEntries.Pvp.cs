namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry Versus = new("btn_multiplayer", "icons/versus", HomePlace.Middle, 10)
    {
        Level = GAMESTATE.LEVEL_PVP_UNLOCK,
        Scene = "EndLessChose",
        // Rewards of the season count only after the first match. Races, and the rewards that they bring on the same
        // day, are open without one.
        NewsCount = static () =>
            (MatchGate.HasPlayed ? MatchSeasons.ClaimableCount : 0)
            + DailyTrack.ClaimableCount
            + SurvivalAwards.ClaimableCount
            + MatchEntries.Arena.News(),
        Note = static () =>
        {
            SpecialMatches.Refresh();
            if (RaceOfTheDay.Name is { Length: > 0 } race)
                return race;
            return SpecialMatches.AreRandomShipsOpen ? Localize("match_drawn_ships") : "";
        },
    };

    public static readonly HomeEntry Leaderboard = new("title_leaderboard", "icons/trophy", HomePlace.Left, 90)
    {
        Level = 21,
        AnnounceLevel = 31,
        Scene = "NewLeaderBoard",
    };
}
