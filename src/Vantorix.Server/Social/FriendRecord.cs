using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>The players whom a player follows, and those who follow him.</summary>
[StoredAs("FriendBook")]
public sealed class FriendRecord
{
    /// <summary>There is a limit, because each new follower rewrites the whole record.</summary>
    const int MaxFollowers = 1000;

    public const int MaxFollows = 500;

    [JsonPropertyName("name")]
    public string Name = "";

    [JsonPropertyName("avatar")]
    public int Avatar;

    [JsonPropertyName("follows")]
    public HashSet<string> Follows = [];

    [JsonPropertyName("followers")]
    public HashSet<string> Followers = [];

    /// <summary>
    /// Messages that an older server has stored here. They now belong in <see cref="PendingMessages"/>.
    /// </summary>
    [JsonPropertyName("letters")]
    public List<ChatMessage> OldMessages = [];

    /// <summary>Followers whom he does not want to follow back.</summary>
    [JsonPropertyName("refused")]
    public HashSet<string> RefusedFollowerIds = [];

    /// <summary>Followers who are still waiting for him to follow back.</summary>
    internal IEnumerable<string> FollowRequesterIds =>
        Followers.Where(other => !Follows.Contains(other) && !RefusedFollowerIds.Contains(other));

    /// <summary>Remembers that he does not want to follow this player back.</summary>
    public void RefuseFollower(string follower)
    {
        if (RefusedFollowerIds.Contains(follower))
            return;
        // Remove the oldest one by creating a new set. The old set would put the next player into the gap, and lose the
        // order.
        if (RefusedFollowerIds.Count >= MaxFollowers)
            RefusedFollowerIds = [.. RefusedFollowerIds.Skip(1)];
        RefusedFollowerIds.Add(follower);
    }

    /// <summary>Makes two players follow each other.</summary>
    public static void Befriend(Store store, string first, string second)
    {
        AddFriend(store, first, second);
        AddFriend(store, second, first);
    }

    static void AddFriend(Store store, string id, string other)
    {
        FriendRecord record = store.Get<FriendRecord>(id);
        record.Follows.Add(other);
        record.AddFollower(other);
        store.Put(id, record);
    }

    /// <summary>
    /// Adds a follower, and returns whether the record has changed. If the list is full, somebody has to leave it.
    /// </summary>
    public bool AddFollower(string follower)
    {
        if (Followers.Contains(follower))
            return false;
        if (Followers.Count >= MaxFollowers)
        {
            string? leastWanted = FindLeastWantedFollower();
            Followers = [.. Followers.Where(other => other != leastWanted)];
        }
        return Followers.Add(follower);
    }

    /// <summary>
    /// Returns the first follower whom he has refused or, without any, the first whom he does not follow back. This is
    /// never a friend.
    /// </summary>
    string? FindLeastWantedFollower()
    {
        string[] notFollowed = [.. Followers.Where(other => !Follows.Contains(other))];
        return notFollowed.FirstOrDefault(RefusedFollowerIds.Contains) ?? notFollowed.FirstOrDefault();
    }
}
