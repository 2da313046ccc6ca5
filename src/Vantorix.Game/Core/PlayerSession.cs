namespace Vantorix.Game;

/// <summary>The player of this run, as the game and other players see them. Nothing here is stored.</summary>
public class PlayerSession : PersistentSingleton<PlayerSession>
{
    public static string PlayerId = "";

    /// <summary>
    /// What other players can see of this one, as it was at the start or when a leaderboard was opened. See <see
    /// cref="Vantorix.Game.OwnProfile.Create"/> for the present state.
    /// </summary>
    public static PlayerProfile OwnProfile = new();
    public static List<PlayerProfile> Friends = [];
    public static int CombatPower;

    /// <summary>Seconds of play since the start of the game.</summary>
    public static int SecondsPlayed;

    /// <summary>The emblems from which every clan can choose.</summary>
    public List<Sprite> ClanEmblems = [];

    /// <summary>The emblems that only VIPs can choose for their clan.</summary>
    public List<Sprite> VipClanEmblems = [];

    protected override void Start() => PlayerId = CurrentPlayer.Id;

    /// <summary>Returns the friends who have reached exactly this level, or null if there are none.</summary>
    public static List<PlayerProfile>? FindFriendsAtLevel(int level)
    {
        List<PlayerProfile> friendsHere = Friends.FindAll(friend => friend.CampaignLevel == level);
        return friendsHere.Count > 0 ? friendsHere : null;
    }

    /// <summary>
    /// Sorts players with equal scores by when they reached them, the earliest first. All others keep their places.
    /// </summary>
    public static void SortEqualScoresByTime(List<PlayerProfile> leaderboard)
    {
        for (int i = 0; i < leaderboard.Count - 1; i++)
        {
            for (int j = i + 1; j < leaderboard.Count; j++)
            {
                PlayerProfile higher = leaderboard[i];
                PlayerProfile lower = leaderboard[j];
                // The number of days until 2020 is greater for an earlier score.
                bool wasLowerEarlier = lower.BestScoreDaysTo2020 > higher.BestScoreDaysTo2020;
                if (higher.WorldScore == lower.WorldScore && wasLowerEarlier)
                    (leaderboard[i], leaderboard[j]) = (lower, higher);
            }
        }
    }

    /// <summary>Returns an emblem, or the first one if the index is out of range.</summary>
    /// <param name="type">0 for an emblem for everyone, otherwise one for VIPs.</param>
    public Sprite? GetClanEmblem(int index, int type)
    {
        List<Sprite> emblems = type == 0 ? ClanEmblems : VipClanEmblems;
        bool exists = index >= 0 && index < emblems.Count;
        return exists ? emblems[index] : emblems.FirstOrDefault();
    }
}
