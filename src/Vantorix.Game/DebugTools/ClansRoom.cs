namespace Vantorix.Game;

/// <summary>
/// Opens the clans as a player who can afford to found one (--scene RichClan) or has just founded one (--scene
/// ClanBattleRecord).
/// </summary>
static class ClansRoom
{
    public static void Register()
    {
        Scenes.Register(
            "RichClan",
            static () =>
            {
                SetUpRichPlayer();
                Scenes.Load("ClanHome");
            }
        );
        Scenes.Register(
            "ClanFront",
            static () =>
            {
                SetUpRichPlayer();
                // Founding a clan requires a player name.
                ProgressStore.SetPlayerName(ServerIdentity.GetDeviceId()[..4]);
                static void Go() => Scenes.Load("ClanHome");
                GameRequests.SendClanRequest(
                    new CreateClanRequest { Clan = new() { Name = "Clan " + ServerIdentity.GetDeviceId()[..4] } },
                    static _ => Go(),
                    static _ => Go()
                );
            }
        );
    }

    static void SetUpRichPlayer()
    {
        TypicalPlayers.SetUpPlayer(40);
        Rewards.Grant(RewardType.GOLD, 500_000, TransactionSource.Cheat, null);
        Rewards.Grant(RewardType.CRYSTAL, 500, TransactionSource.Cheat, null);
    }
}
