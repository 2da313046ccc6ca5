namespace Vantorix.Game;

/// <summary>
/// Scenes that start a match at once against any opponent: --scene Versus, VersusFour (free-for-all), VersusTeams or
/// VersusStake (for 1,000 gold). VersusTwo waits for a second window without a timeout; CoUp searches for a co-op
/// partner. Matches12, Matches100… show the match hub to a player of that level.
/// </summary>
static class VersusTestScenes
{
    const int Level = 20;

    /// <summary>A code that all windows know, so that they meet in one room.</summary>
    const string SharedRoomCode = "2";

    public static void Register()
    {
        int[] levels = [12, 40, 100, 150];
        foreach (int level in levels)
        {
            Scenes.Register(
                "Matches" + level,
                () =>
                {
                    TypicalPlayers.SetUpPlayer(level);
                    if (level > GameRelease.PvpUnlockLevel)
                        MatchGate.MarkPlayed();
                    Scenes.Load(MatchHub.Scene);
                }
            );
        }
        Scenes.Register("Versus", static () => StartMatch(new(MatchKind.PvP1vs1)));
        Scenes.Register("VersusFour", static () => StartMatch(new(MatchKind.PvP1vs3)));
        Scenes.Register("VersusStake", static () => StartMatch(new(MatchKind.PvP1vs1, Stake: 1000)));
        Scenes.Register("VersusTeams", static () => StartMatch(new(MatchKind.PvP2vs2)));
        Scenes.Register(
            "CoUp",
            static () =>
            {
                TypicalPlayers.SetUpPlayer(Level);
                CoopRoom.StartMatchmaking();
            }
        );
        Scenes.Register("VersusTwo", static () => StartMatch(new(MatchKind.PvP1vs1, RoomCode: SharedRoomCode)));
    }

    static void StartMatch(MatchTerms terms)
    {
        if (ProtectedData.Get(SaveKeys.CampaignLevel) < GameRelease.PvpUnlockLevel)
            TypicalPlayers.SetUpPlayer(Level);
        if (terms.RoomCode == "")
            MatchFlow.SearchOpponents(terms);
        else
            MatchFlow.RejoinByCode(terms);
    }
}
