/*
 * Registers one match hub scene and one arena scene for each test player. Opening such a scene
 * first writes that player's progress into the saved data and then loads the real screen, which
 * therefore finds its state in place. The written values replace those of the current save, and
 * nothing here restores them.
 */
namespace Vantorix.Game;

/// <summary>
/// Opens the match hub as a new player, as one with a month of matches, or as one at the top: --scene Ladder0, Ladder1,
/// Ladder2. Arena0, Arena1 and Arena2 open the arena as the same players.
/// </summary>
static class MatchHubTestScenes
{
    sealed record TestPlayer(int Level)
    {
        public int Points { get; init; }
        public int PointsToday { get; init; }
        public int Matches { get; init; }
        public int Wins { get; init; }
        public int[] PastSeasonPoints { get; init; } = [];
        public int ArenaWins { get; init; }
        public int ArenaHearts { get; init; }
    }

    /// <summary>
    /// The index is the number at the end of the scene name, so the order matters: Ladder1 and
    /// Arena1 both use the player of level 100.
    /// </summary>
    static readonly TestPlayer[] Players =
    [
        new(Level: 12),
        new(Level: 100)
        {
            Points = 2730,
            PointsToday = 118,
            Matches = 143,
            Wins = 77,
            PastSeasonPoints = [2480],
            ArenaWins = 4,
            ArenaHearts = 2,
        },
        new(Level: 180)
        {
            Points = 16_400,
            PointsToday = 1105,
            Matches = 412,
            Wins = 301,
            PastSeasonPoints = [21_300, 17_800, 12_100, 6_050],
            ArenaWins = 11,
            ArenaHearts = 3,
        },
    ];

    public static void Register()
    {
        for (int number = 0; number < Players.Length; number++)
        {
            RegisterScene("Ladder" + number, number, MatchHub.Scene);
            RegisterScene("Arena" + number, number, ArenaScreen.Scene);
        }
    }

    /// <summary>
    /// The player is set up inside the callback, so registering the scenes leaves the saved data
    /// alone.
    /// </summary>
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
        TestPlayer player = Players[number];
        TypicalPlayers.SetUpPlayer(player.Level);
        // A player without matches keeps just what TypicalPlayers sets up: no welcome mark, points
        // or arena run are written here.
        if (player.Matches == 0)
            return;
        MatchRecords.MarkPlayed();
        SaveData.SetInt(MatchHub.WelcomeKey, 1);
        ProtectedData.Set(SaveKeys.PvpPoints, player.Points);
        DailyMatchRewards.AddPoints(player.PointsToday);
        MatchRecords.SetFirstMatchRewardClaimed(true);
        MatchRecords.SetSeasonMatches(player.Matches);
        MatchRecords.SetSeasonWins(player.Wins);
        for (int i = 0; i < player.PastSeasonPoints.Length; i++)
            MatchRecords.SetPastSeasonPoints(i, player.PastSeasonPoints[i]);
        // The count has to match the entries written above: four past seasons fill the indices 0
        // to 3 and store 4.
        ProtectedData.Set(MatchSeasons.PastSeasonCountKey, player.PastSeasonPoints.Length);
        // The board number is appended to the key, giving three keys that end in 0, 1 and 2, each
        // with rank 40.
        for (int board = 0; board < 3; board++)
            ProtectedData.Set(SaveKeys.PreviousGlobalPvpRank + board, 40);
        ArenaRun.StartWithState(player.ArenaWins, player.ArenaHearts);
    }
}
