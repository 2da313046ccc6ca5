using System.Globalization;

namespace Vantorix.Server;

/// <summary>Some settings of a kind, without the others.</summary>
public sealed class Some<T> where T : class, new()
{
    public List<Action<object>> Changes { get; } = [];
}

/// <summary>What holds for single players in place of what holds for all, by their ids. Several have commas between them.</summary>
public class PlayerSettings : Dictionary<string, Some<ProfileCacheConfig>>
{
    public IEnumerable<Action<object>> Of(string id) =>
        this.Where(one => one.Key.Split(',', StringSplitOptions.TrimEntries).Contains(id)).SelectMany(static one => one.Value.Changes);
}

/// <summary>The same for the members of clans, by the clans' numbers.</summary>
public sealed class ClanSettings : PlayerSettings;

/// <summary>What holds for one player: what is said for all, then for him, then for his clan.</summary>
public sealed class OwnSettings(SettingsFiles files, ClanBook clans)
{
    public ProfileCacheConfig Of(string player)
    {
        ProfileCacheConfig all = files.Get<ProfileCacheConfig>();
        ClanSettings ofClans = files.Get<ClanSettings>();
        Action<object>[] changes = [.. files.Get<PlayerSettings>().Of(player), .. ofClans.Count > 0 && clans.Mate(player).member.clanId is > 0 and var clan ? ofClans.Of(clan.ToString(CultureInfo.InvariantCulture)) : []];
        if (changes.Length == 0)
            return all;
        ProfileCacheConfig own = SettingsReader.Copy(all);
        Array.ForEach(changes, change => change(own));
        return own;
    }
}
