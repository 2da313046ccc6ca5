namespace Vantorix.Game;

/// <summary>What another player is doing at the moment, for lists of players.</summary>
static class PlayerStatus
{
    /// <summary>Returns whether the player is online and not in a battle.</summary>
    public static bool IsReadyForMatch(FriendInfo user) => user.IsOnline && !user.IsInBattle;

    /// <summary>
    /// Lists begin with the lowest number: first players who can play at once, then those in a battle, then all who are
    /// offline.
    /// </summary>
    public static int ListOrderOf(FriendInfo user)
    {
        if (IsReadyForMatch(user))
            return 0;
        return user.IsOnline ? 1 : 2;
    }

    /// <summary>Also says whether the user is a mutual friend, or somebody whom the player has met recently.</summary>
    public static string RelationAndActivityText(FriendInfo user)
    {
        string state = ActivityText(user);
        if (user.IsFollowingBack)
            return Localize("friends_both", state);
        return user.HasMetRecently ? Localize("friends_met", state) : state;
    }

    static string ActivityText(FriendInfo user)
    {
        if (!user.IsOnline)
            return Localize("friends_away");
        return user.IsInBattle
            ? $"<color=#FFB86B>{Localize("friends_fights")}</color>"
            : $"<color=#8CFFB0>{Localize("friends_here")}</color>";
    }
}
