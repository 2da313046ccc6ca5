using System.Globalization;

namespace Vantorix.Server;

/// <summary>Values for some settings of a class. All others stay as they are.</summary>
public sealed class PartialSettings<T>
    where T : class, new()
{
    public List<Action<object>> Changes { get; } = [];
}

/// <summary>
/// Settings for single players, which override the general ones. The key is a player id, or several separated by
/// commas.
/// </summary>
public class PlayerSettings : Dictionary<string, PartialSettings<ProfileCacheConfig>>
{
    public IEnumerable<Action<object>> Of(string id) =>
        this.Where(entry => entry.Key.Split(',', StringSplitOptions.TrimEntries).Contains(id))
            .SelectMany(static entry => entry.Value.Changes);
}

/// <summary>The same for the members of clans, by clan number.</summary>
public sealed class ClanSettings : PlayerSettings;

/// <summary>
/// Settings that apply to one player: the general ones, overridden by his own and then by those of his clan.
/// </summary>
public sealed class EffectiveSettings(SettingsFiles files, ClanBook clans)
{
    public ProfileCacheConfig Of(string player)
    {
        ProfileCacheConfig general = files.Get<ProfileCacheConfig>();
        List<Action<object>> changes = [.. files.Get<PlayerSettings>().Of(player)];
        ClanSettings clanSettings = files.Get<ClanSettings>();
        if (clanSettings.Count > 0 && clans.GetMate(player).member.clanId is > 0 and var clan)
            changes.AddRange(clanSettings.Of(clan.ToString(CultureInfo.InvariantCulture)));
        if (changes.Count == 0)
            return general;
        ProfileCacheConfig own = SettingsReader.Copy(general);
        changes.ForEach(change => change(own));
        return own;
    }
}
