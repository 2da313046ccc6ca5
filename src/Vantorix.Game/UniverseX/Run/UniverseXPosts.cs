namespace Vantorix.Game;

/// <summary>An object that one part of the roguelite mode publishes for the others.</summary>
public abstract class Post(int id)
{
    public int Id { get; set; } = id;
}

/// <summary>The published objects. The part that publishes one may not exist, so be prepared for null.</summary>
public static class UniverseXPosts
{
    public static readonly List<Post> Posts = [];

    static UniverseXPosts() => World.OnReset(Posts.Clear);

    public static void Publish(Post post) => Posts.Add(post);

    public static void Remove(Post post) => Posts.Remove(post);

    /// <summary>Returns the oldest object of exactly that type and id; null if there is none.</summary>
    public static T? Find<T>(int id = 0)
        where T : Post
    {
        foreach (Post post in Posts)
        {
            if (post.GetType() == typeof(T) && post.Id == id)
                return (T)post;
        }
        return null;
    }
}
