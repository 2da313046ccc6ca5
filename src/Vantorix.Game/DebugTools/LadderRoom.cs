/*
 * Registers scenes that prepare a sample player and then go on to the real match hub or arena.
 * Register has to run before one of these names is opened. The work itself is done when such a
 * scene is loaded: SetUpPlayer writes the player's saved state, and only then is the target scene
 * loaded, so that it finds this state.
 */
namespace Vantorix.Game;

/// <summary>
/// Opens the match hub as a new player, as one with a month of matches, or as one at the top: --scene Ladder0, Ladder1,
/// Ladder2. Arena0, Arena1 and Arena2 open the arena as the same players.
/// </summary>
static class LadderRoom
{
    /// <summary>
    /// The position in this array is the number in the scene names, so reordering the entries
    /// changes what Ladder1 or Arena1 opens.
    /// </summary>
    static readonly (
        int Level,
        int Points,
        int PointsToday,
        int Matches,
        int Wins,
        int[] PointsOfPastSeasons,
        int ArenaWins,
        int ArenaHearts
    )[] Players =
    [
        (12, 0, 0, 0, 0, [], 0, 0),
        (100, 2730, 118, 143, 77, [2480], 4, 2),
        (180, 16_400, 1105, 412, 301, [21_300, 17_800, 12_100, 6_050], 11, 3),
    ];

    public static void Register()
    {
        for (int number = 0; number < Players.Length; number++)
        {
            RegisterScene("Ladder" + number, number, MatchHub.Scene);
            RegisterScene("Arena" + number, number, ArenaScreen.Scene);
        }
    }

    static void RegisterScene(string name, int number, string target) =>
        Scenes.Register(
            name,
            () =>
            {
                SetUpPlayer(number);
                Scenes.Load(target);
            }
        );

    static void SetUpPlayer(int number)
    {
        var player = Players[number];
        TypicalPlayers.SetUpPlayer(player.Level);
        // A player without matches keeps just what TypicalPlayers sets up. The first entry
        // therefore gets no welcome mark, season or arena run here.
        if (player.Matches == 0)
            return;
        MatchGate.MarkPlayed();
        SaveData.SetInt(MatchHub.WelcomeKey, 1);
        ProtectedData.Set(SaveKeys.PvpPoints, player.Points);
        DailyMatchRewards.AddPoints(player.PointsToday);
        PlayerState.SetFirstMatchRewardClaimed(1);
        PlayerState.SetSeasonMatches(player.Matches);
        PlayerState.SetSeasonWins(player.Wins);
        // Past seasons are stored by index in the order of the array, and their count is stored
        // separately. The two must agree: the last player has four seasons, at indices 0 to 3, and
        // a count of 4.
        for (int i = 0; i < player.PointsOfPastSeasons.Length; i++)
            PlayerState.SetPastSeasonPoints(i, player.PointsOfPastSeasons[i]);
        ProtectedData.Set(MatchSeasons.PastCountKey, player.PointsOfPastSeasons.Length);
        // Each of three boards has its own key, formed with the suffix 0, 1 or 2, and gets the
        // same previous rank.
        for (int board = 0; board < 3; board++)
            ProtectedData.Set(SaveKeys.PreviousGlobalPvpRank + board, 40);
        ArenaRun.StartWithState(player.ArenaWins, player.ArenaHearts);
    }
}
