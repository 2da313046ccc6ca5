namespace Vantorix.Game;

/// <summary>A record that one part of the roguelite mode shares with the others.</summary>
public abstract class Post(int id)
{
    public int ID { get; set; } = id;
}

/// <summary>Where they lie: whoever wants one reads it, and lives without it when there is none.</summary>
public static class UniverseXEvent
{
    public static readonly List<Post> Posts = [];

    static UniverseXEvent() => World.OnReset(Posts.Clear);

    public static void PublishPost(Post post) => Posts.Add(post);

    public static void RemovePost(Post post) => Posts.Remove(post);

    /// <summary>The oldest of exactly that kind and number.</summary>
    public static T? ReadPost<T>(int id = 0) where T : Post
    {
        foreach (Post post in Posts)
        {
            if (post.GetType() == typeof(T) && post.ID == id)
                return (T)post;
        }
        return null;
    }
}
