namespace Vantorix.Game;

/// <summary>
/// Scenes that start a match at once, such as --scene Versus, and others that show the match hub to a player of a
/// certain level, such as --scene Matches100.
/// </summary>
static class VersusTestScenes
{
    const int Level = 20;

    /// <summary>A code that all windows know, so that they meet in one room.</summary>
    const string SharedRoomCode = "2";

    public static void Register()
    {
        Scenes.Register("Versus", static () => StartMatch(new(MatchKind.PvP1vs1)));
        Scenes.Register("VersusStake", static () => StartMatch(new(MatchKind.PvP1vs1, Stake: 1000)));

        // Four players, each for himself.
        Scenes.Register("VersusFour", static () => StartMatch(new(MatchKind.PvP1vs3)));

        // Two teams of two.
        Scenes.Register("VersusTeams", static () => StartMatch(new(MatchKind.PvP2vs2)));

        // Two windows of the game play against each other. The first one waits for the second.
        Scenes.Register("VersusTwo", static () => StartMatch(new(MatchKind.PvP1vs1, RoomCode: SharedRoomCode)));

        // Two players fight a boss together.
        Scenes.Register("VersusCoop", SearchCoopPartner);

        foreach (int level in new[] { 12, 40, 100, 150 })
            Scenes.Register("Matches" + level, () => ShowMatchHub(level));
    }

    static void SearchCoopPartner()
    {
        TypicalPlayers.SetUpPlayer(Level);
        CoopRoom.StartMatchmaking();
    }

    static void ShowMatchHub(int level)
    {
        TypicalPlayers.SetUpPlayer(level);
        if (level > GameRelease.PvpUnlockLevel)
            MatchRecords.MarkPlayed();
        Scenes.Load(MatchHub.Scene);
    }

    static void StartMatch(MatchTerms terms)
    {
        if (ProtectedData.Get(SaveKeys.CampaignLevel) < GameRelease.PvpUnlockLevel)
            TypicalPlayers.SetUpPlayer(Level);
        // With a code, both windows open the same room, like friends who meet again after a match.
        if (terms.RoomCode != "")
            MatchFlow.MeetAgainByCode(terms);
        else
            MatchFlow.SearchOpponents(terms);
    }
}
