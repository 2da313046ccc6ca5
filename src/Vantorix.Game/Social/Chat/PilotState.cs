namespace Vantorix.Game;

/// <summary>What another player is doing, as shown in lists of players.</summary>
static class PilotState
{
    public static bool IsFree(UserDataSocket user) => user.ol && !user.b;

    /// <summary>Sorts players who can answer first.</summary>
    public static int Order(UserDataSocket user) => IsFree(user) ? 0 : user.ol ? 1 : 2;

    public static string Words(UserDataSocket user)
    {
        string state = !user.ol ? Say("friends_away") : user.b ? $"<color=#FFB86B>{Say("friends_fights")}</color>" : $"<color=#8CFFB0>{Say("friends_here")}</color>";
        return user.f ? Say("friends_both", state) : user.m ? Say("friends_met", state) : state;
    }
}
