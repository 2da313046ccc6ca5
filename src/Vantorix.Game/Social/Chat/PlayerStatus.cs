namespace Vantorix.Game;

/// <summary>What another player is doing, as shown in lists of players.</summary>
static class PlayerStatus
{
    public static bool IsFree(UserDataSocket user) => user.ol && !user.b;

    /// <summary>Sorts players who can answer first.</summary>
    public static int Order(UserDataSocket user) =>
        IsFree(user) ? 0
        : user.ol ? 1
        : 2;

    public static string TextFor(UserDataSocket user)
    {
        string state =
            !user.ol ? Localize("friends_away")
            : user.b ? $"<color=#FFB86B>{Localize("friends_fights")}</color>"
            : $"<color=#8CFFB0>{Localize("friends_here")}</color>";
        return user.f ? Localize("friends_both", state)
            : user.m ? Localize("friends_met", state)
            : state;
    }
}
