namespace Vantorix.Game;

/// <summary>
/// The state that the whole game shares: the keys of the store, the names of sounds, fixed numbers of this release,
/// and what screens hand to each other during a run.
/// </summary>
public partial class GAMESTATE : Singleton<GAMESTATE>
{
    protected override void Start()
    {
        if (Transform.Parent == null)
            GameObject.Persist();
        user_id = WhoPlays.Id;
    }

    /// <summary>Among equal scores the later time comes first; unequal ones keep their places.</summary>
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

    public static List<User>? GetFriendByLevel(int level)
    {
        List<User> found = friend.FindAll(f => f.c == level);
        return found.Count > 0 ? found : null;
    }

    public static bool canEnterChampionRoom =>
        championRoomSetting.enable
        && MGEncryptedData.GetInt("CombatPower") > championRoomSetting.cp
        && DecodeData.Get(PVP_POINT) > championRoomSetting.pvpP;
}
