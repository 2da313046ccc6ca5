using System.Globalization;

namespace Vantorix.Server;

/// <summary>Values for some settings of a class. All others stay as they are.</summary>
public sealed class PartialSettings<T>
    where T : class, new()
{
    /// <summary>Each sets one value of the settings that it is called with.</summary>
    public List<Action<object>> Changes { get; } = [];
}

/// <summary>
/// Settings for single players, which override the general ones. The key is a player id, or several separated by
/// commas.
/// </summary>
public class PlayerSettings : Dictionary<string, PartialSettings<ProfileLogSettings>>
{
    public IEnumerable<Action<object>> ChangesFor(string id) =>
        this.Where(entry => entry.Key.Split(',', StringSplitOptions.TrimEntries).Contains(id))
            .SelectMany(static entry => entry.Value.Changes);
}

/// <summary>The same for the members of clans, by clan number.</summary>
public sealed class ClanSettings : PlayerSettings;

/// <summary>
/// Settings that apply to one player: the general ones, overridden by his own and then by those of his clan.
/// </summary>
public sealed class EffectiveSettings(SettingsFiles files, ClanRegistry clans)
{
    public ProfileLogSettings Of(string player)
    {
        ProfileLogSettings general = files.Get<ProfileLogSettings>();
        List<Action<object>> changes = [.. files.Get<PlayerSettings>().ChangesFor(player)];
        ClanSettings clanSettings = files.Get<ClanSettings>();
        if (clanSettings.Count > 0)
        {
            // 0 means that he has no clan.
            int clan = clans.GetMate(player).Member.ClanId;
            if (clan > 0)
                changes.AddRange(clanSettings.ChangesFor(clan.ToString(CultureInfo.InvariantCulture)));
        }
        if (changes.Count == 0)
            return general;
        ProfileLogSettings effective = SettingsReader.Copy(general);
        changes.ForEach(change => change(effective));
        return effective;
    }
}
