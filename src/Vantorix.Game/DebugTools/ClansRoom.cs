namespace Vantorix.Game;

/// <summary>The clans for a player who can afford to found one: --scene RichClan. ClanFront has founded one.</summary>
static class ClansRoom
{
    public static void Register()
    {
        Scenes.Register("RichClan", static () =>
        {
            Enrich();
            Scenes.Load("ClanHome");
        });
        Scenes.Register("ClanFront", static () =>
        {
            Enrich();
            // Nobody founds one without a name.
            SyncDataUtil.SetNameUser(SyncUtils.GetDeviceId()[..4]);
            static void Go() => Scenes.Load("ClanHome");
            GameRequests.AskClan(new CreateClanRequest { clan = new() { name = "Clan " + SyncUtils.GetDeviceId()[..4] } }, static _ => Go(), static _ => Go());
        });
    }

    static void Enrich()
    {
        TypicalPlayers.Become(40);
        Rewards.Grant(TypeRewardAll.GOLD, 500_000, TransactionSource.Cheat, null);
        Rewards.Grant(TypeRewardAll.CRYSTAL, 500, TransactionSource.Cheat, null);
    }
}
