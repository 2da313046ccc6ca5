namespace Vantorix.Game;

/// <summary>What another player is doing at the moment, for lists of players.</summary>
static class PlayerStatus
{
    /// <summary>Returns whether the player is online and not in a battle.</summary>
    public static bool IsReadyForMatch(PlayerInfo player) => player.IsOnline && !player.IsInBattle;

    /// <summary>
    /// Lists begin with the lowest number: first players who can play at once, then those in a battle, then all who are
    /// offline.
    /// </summary>
    public static int GetSortOrder(PlayerInfo player)
    {
        if (IsReadyForMatch(player))
            return 0;
        return player.IsOnline ? 1 : 2;
    }

    /// <summary>Also says whether it is a mutual friend, or somebody whom the player has recently met.</summary>
    public static string DescribeRelationAndActivity(PlayerInfo player)
    {
        string state = DescribeActivity(player);
        if (player.IsFollowingBack)
            return Localize("friends_mutual", state);
        return player.HasMetRecently ? Localize("friends_met_in_match", state) : state;
    }

    static string DescribeActivity(PlayerInfo player)
    {
        if (!player.IsOnline)
            return Localize("friends_away");
        return player.IsInBattle
            ? $"<color=#FFB86B>{Localize("friends_in_battle")}</color>"
            : $"<color=#8CFFB0>{Localize("friends_online")}</color>";
    }
}
