namespace Vantorix.Game;

public static partial class HomeWays
{
    public static readonly HomeWay Versus = new("btn_multiplayer", "icons/versus", HomePlace.Middle, 10)
    {
        Level = GAMESTATE.LEVEL_PVP_UNLOCK,
        Scene = "EndLessChose",
        // Rewards of the season count only after the first match. Races, and the rewards that they bring on the same day, are open without one.
        News = static () => (MatchGate.HasFlown ? MatchSeasons.Waiting : 0) + TodayLadder.Claimable + SurvivalAwards.WaitingToday + MatchWays.Arena.News(),
        Note = static () =>
        {
            SpecialMatches.Refresh();
            return RaceOfTheDay.Name is { Length: > 0 } race ? race : SpecialMatches.AreShipsDrawn ? Say("match_drawn_ships") : "";
        },
    };

    public static readonly HomeWay Leaderboard = new("title_leaderboard", "icons/trophy", HomePlace.Left, 90)
    {
        Level = 21,
        Introduced = 31,
        Scene = "NewLeaderBoard",
    };
}
