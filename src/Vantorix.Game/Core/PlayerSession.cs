namespace Vantorix.Game;

/// <summary>The player of this run, as the game and other players see them. Nothing here is stored.</summary>
public class PlayerSession : PersistentSingleton<PlayerSession>
{
    public static string PlayerId = "";

    /// <summary>Created on first use, so that a restart does not keep the country and the avatar in it.</summary>
    static PlayerProfile? ownProfile;

    /// <summary>
    /// What other players can see of this one, as it was at the start or when a leaderboard was opened. See <see
    /// cref="Vantorix.Game.OwnProfile.Create"/> for the present state.
    /// </summary>
    public static PlayerProfile OwnProfile
    {
        get => ownProfile ??= new();
        set => ownProfile = value;
    }

    public static List<PlayerProfile> Friends = [];
    public static int CombatPower;

    /// <summary>Seconds of play since the start of the game.</summary>
    public static int SecondsPlayed;

    protected override void Start() => PlayerId = CurrentPlayer.PlayerId;

    /// <summary>Returns the friends who have reached exactly this level, or null if there are none.</summary>
    public static List<PlayerProfile>? FindFriendsAtLevel(int level)
    {
        List<PlayerProfile> friendsHere = Friends.FindAll(friend => friend.CampaignLevel == level);
        return friendsHere.Count > 0 ? friendsHere : null;
    }
}
