namespace Vantorix.Game;

/// <summary>What another player is doing, as shown in lists of players.</summary>
static class PlayerStatus
{
    /// <summary>Returns whether the player is online and not in a battle.</summary>
    public static bool IsReadyForMatch(FriendInfo user) => user.IsOnline && !user.IsInBattle;

    /// <summary>Sorts players who can answer first.</summary>
    public static int SortOrder(FriendInfo user)
    {
        if (IsReadyForMatch(user))
            return 0;
        return user.IsOnline ? 1 : 2;
    }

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
