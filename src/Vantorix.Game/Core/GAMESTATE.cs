namespace Vantorix.Game;

/// <summary>
/// State shared by the whole game: storage keys, sound names, fixed values of this release, and values that screens
/// pass to each other during a run.
/// </summary>
public partial class GAMESTATE : PersistentSingleton<GAMESTATE>
{
    protected override void Start() => user_id = CurrentPlayer.Id;

    /// <summary>Sorts players with equal scores by time, the latest first. All others keep their places.</summary>
    public static void HandleTopUser(List<User> leaderboard)
    {
        for (int i = 0; i < leaderboard.Count - 1; i++)
        {
            for (int j = i + 1; j < leaderboard.Count; j++)
            {
                if (leaderboard[i].a == leaderboard[j].a && leaderboard[i].timeSpan < leaderboard[j].timeSpan)
                    (leaderboard[i], leaderboard[j]) = (leaderboard[j], leaderboard[i]);
            }
        }
    }

    /// <summary>Returns the friends who have reached exactly this level, or null if there are none.</summary>
    public static List<User>? GetFriendByLevel(int level)
    {
        List<User> friendsHere = friend.FindAll(user => user.c == level);
        return friendsHere.Count > 0 ? friendsHere : null;
    }

    public static bool canEnterChampionRoom =>
        championRoomSetting.enable
        && ItemManager.GetSavedCombatPower() > championRoomSetting.cp
        && DecodeData.Get(SaveKeys.PVP_POINT) > championRoomSetting.pvpP;
}
