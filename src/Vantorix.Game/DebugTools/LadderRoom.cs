namespace Vantorix.Game;

/// <summary>
/// Opens the match hub as a new player, as one with a month of matches, or as one at the top: --scene Ladder0, Ladder1,
/// Ladder2. Arena0, Arena1 and Arena2 open the arena as the same players.
/// </summary>
static class LadderRoom
{
    static readonly (
        int Level,
        int Points,
        int Today,
        int Matches,
        int Wins,
        int[] Past,
        int Arena,
        int Hearts
    )[] Players =
    [
        (12, 0, 0, 0, 0, [], 0, 0),
        (100, 2730, 118, 143, 77, [2480], 4, 2),
        (180, 16_400, 1105, 412, 301, [21_300, 17_800, 12_100, 6_050], 11, 3),
    ];

    public static void Register()
    {
        for (int i = 0; i < Players.Length; i++)
        {
            int number = i;
            foreach (
                (string name, string scene) in ((string, string)[])
                    [("Ladder", MatchHub.Scene), ("Arena", ArenaHome.Scene)]
            )
            {
                Scenes.Register(
                    name + i,
                    () =>
                    {
                        SetUpPlayer(number);
                        Scenes.Load(scene);
                    }
                );
            }
        }
    }

    static void SetUpPlayer(int number)
    {
        (int level, int points, int today, int matches, int wins, int[] past, int arena, int hearts) = Players[number];
        TypicalPlayers.SetUpPlayer(level);
        if (matches == 0)
            return;
        MatchGate.MarkPlayed();
        MGEncryptedData.SetInt("FirstEnergyPVP", 1);
        DecodeData.Set(GAMESTATE.PVP_POINT, points);
        DailyTrack.Count(today);
        ItemManager.SetClaimMatrixPvP(1);
        ItemManager.SetTotalMatchPVP(matches);
        ItemManager.SetWinMatchPVP(wins);
        for (int i = 0; i < past.Length; i++)
            ItemManager.SetSeasonHistoryPoint(i, past[i]);
        DecodeData.Set("matchSeasonsPast", past.Length);
        for (int board = 0; board < 3; board++)
            DecodeData.Set(GAMESTATE.PVP_OLD_RANK_GLOBAL + board, 40);
        ArenaRun.StartWithState(arena, hearts);
    }
}
