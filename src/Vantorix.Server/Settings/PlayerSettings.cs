using System.Globalization;
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>New values for some members of a settings class. All other members keep their values.</summary>
public sealed class PartialSettings<T>
    where T : class, new()
{
    /// <summary>Each of these actions receives the settings to be changed, and sets one value.</summary>
    public List<Action<object>> Changes { get; } = [];
}

/// <summary>
/// Settings for single players, which override the general ones. A key is the id of a player, or the ids of several,
/// separated by commas.
/// </summary>
public class PlayerSettings : Dictionary<string, PartialSettings<PlayerRules>>
{
    public IEnumerable<Action<object>> GetChanges(string id) =>
        this.Where(entry => entry.Key.Split(',', StringSplitOptions.TrimEntries).Contains(id))
            .SelectMany(static entry => entry.Value.Changes);
}

/// <summary>Settings for all members of a clan. A key is the number of a clan, or the numbers of several.</summary>
public sealed class ClanSettings : PlayerSettings;

/// <summary>
/// Other players whose settings also apply to this one, because he has begun with their progress. Otherwise, a player
/// would only have to create an account to escape a restriction.
/// </summary>
public sealed class InheritedSettings
{
    [JsonPropertyName("from")]
    public List<string> PlayerIds = [];
}

/// <summary>
/// Settings that apply to one player: the general ones, overridden by his own and then by those of his clan.
/// </summary>
public sealed class EffectiveSettings(SettingsFiles files, ClanRegistry clans, Store store)
{
    /// <summary>Returns the ids in Players.json whose settings apply to a player. His own comes last.</summary>
    public List<string> FindIdsWithSettings(string playerId)
    {
        PlayerSettings settings = files.Get<PlayerSettings>();
        if (settings.Count == 0)
            return [];
        List<string> ids = store.Get<InheritedSettings>(playerId).PlayerIds;
        return [.. ids.Append(playerId).Where(id => settings.GetChanges(id).Any())];
    }

    /// <summary>Lets the settings for these ids also apply to a player.</summary>
    public void Inherit(List<string> ids, string playerId)
    {
        ids.Remove(playerId);
        if (ids.Count > 0)
            store.Put(playerId, new InheritedSettings { PlayerIds = ids });
    }

    public PlayerRules Get(string playerId)
    {
        PlayerRules generalSettings = files.Get<PlayerRules>();
        List<Action<object>> changes =
        [
            .. FindIdsWithSettings(playerId).SelectMany(files.Get<PlayerSettings>().GetChanges),
        ];
        ClanSettings clanSettings = files.Get<ClanSettings>();
        if (clanSettings.Count > 0)
        {
            // 0 means that he has no clan.
            int clanId = clans.GetPlayer(playerId).Member.ClanId;
            if (clanId > 0)
                changes.AddRange(clanSettings.GetChanges(clanId.ToString(CultureInfo.InvariantCulture)));
        }
        if (changes.Count == 0)
            return generalSettings;
        PlayerRules effectiveSettings = SettingsReader.Copy(generalSettings);
        changes.ForEach(change => change(effectiveSettings));
        return effectiveSettings;
    }
}
