namespace Vantorix.Game;

/// <summary>The clans for a player who can afford to found one: --scene RichClan.</summary>
static class ClansRoom
{
    public static void Register() => Scenes.Register("RichClan", static () =>
    {
        TypicalPlayers.Become(40);
        Rewards.Grant(TypeRewardAll.GOLD, 500_000, TransactionSource.Cheat, null);
        Rewards.Grant(TypeRewardAll.CRYSTAL, 500, TransactionSource.Cheat, null);
        Scenes.Load("ClanHome");
    });
}
