namespace Vantorix.Game;

/// <summary>What another player is doing, as shown in lists of players.</summary>
static class PlayerStatus
{
    /// <summary>Returns whether the player is online and not in a battle.</summary>
    public static bool IsFree(UserDataSocket user) => user.ol && !user.b;

    /// <summary>Sorts players who can answer first.</summary>
    public static int Order(UserDataSocket user)
    {
        if (IsFree(user))
            return 0;
        return user.ol ? 1 : 2;
    }

    public static string TextFor(UserDataSocket user)
    {
        string state = StateText(user);
        if (user.f)
            return Localize("friends_both", state);
        return user.m ? Localize("friends_met", state) : state;
    }

    static string StateText(UserDataSocket user)
    {
        if (!user.ol)
            return Localize("friends_away");
        return user.b
            ? $"<color=#FFB86B>{Localize("friends_fights")}</color>"
            : $"<color=#8CFFB0>{Localize("friends_here")}</color>";
    }
}
