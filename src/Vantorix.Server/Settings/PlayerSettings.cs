namespace Vantorix.Server;

/// <summary>Some settings of a kind, without the others.</summary>
public sealed class Some<T> where T : class, new()
{
    public List<Action<object>> Changes { get; } = [];
}

/// <summary>What holds for single players in place of what holds for all, by their ids.</summary>
public sealed class PlayerSettings : Dictionary<string, Some<ProfileCacheConfig>>
{
    public ProfileCacheConfig For(string player, ProfileCacheConfig all)
    {
        if (!TryGetValue(player, out Some<ProfileCacheConfig>? his))
            return all;
        ProfileCacheConfig own = SettingsReader.Copy(all);
        his.Changes.ForEach(change => change(own));
        return own;
    }
}
