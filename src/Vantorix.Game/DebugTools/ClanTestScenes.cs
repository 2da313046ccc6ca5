namespace Vantorix.Game;

/// <summary>
/// Opens the clans as a player who can afford to found one (--scene RichClan) or has just founded one (--scene
/// NewClan).
/// </summary>
static class ClanTestScenes
{
    public static void Register()
    {
        Scenes.Register("RichClan", OpenWithoutClan);
        Scenes.Register("NewClan", OpenWithNewClan);
    }

    static void OpenWithoutClan()
    {
        SetUpRichPlayer();
        OpenClans();
    }

    static void OpenWithNewClan()
    {
        SetUpRichPlayer();
        string playerName = ServerIdentity.GetDeviceId()[..4];
        // Founding a clan requires a player name.
        ProgressStore.SetPlayerName(playerName);
        ClanRequests.Send(
            new CreateClanRequest { Clan = new() { Name = "Clan " + playerName } },
            done: static _ => OpenClans(),
            failed: static _ => OpenClans()
        );
    }

    static void OpenClans() => Scenes.Load("Clan");

    static void SetUpRichPlayer()
    {
        TypicalPlayers.SetUpPlayer(level: 40);
        Rewards.Grant(RewardType.Gold, 500_000, TransactionSource.Cheat, null);
        Rewards.Grant(RewardType.Crystal, 500, TransactionSource.Cheat, null);
    }
}
