namespace Vantorix.Game;

/// <summary>All entries of the hub for matches, one static field each.</summary>
public static partial class MatchEntries
{
    static MatchEntry[]? all;

    /// <summary>All entries in display order.</summary>
    public static IReadOnlyList<MatchEntry> All => all ??= CollectEntries();

    static MatchEntry[] CollectEntries()
    {
        List<MatchEntry> found = [];
        foreach ((string name, MatchEntry entry) in NamedRows.Read<MatchEntry>(typeof(MatchEntries)))
        {
            entry.FieldName = name;
            found.Add(entry);
        }
        return
        [
            .. found
                .OrderBy(static entry => entry.Order)
                .ThenBy(static entry => entry.FieldName, StringComparer.Ordinal),
        ];
    }

    /// <summary>Returns errors in the entries, for the data check.</summary>
    public static IEnumerable<string> FindErrors()
    {
        foreach (MatchEntry entry in All)
        {
            if (!Sprite.Exists(entry.Picture))
                yield return $"MatchEntries.{entry.FieldName}: there is no sprite \"{entry.Picture}\"";
            if (entry.Scene != "" && !Scenes.Exists(entry.Scene))
                yield return $"MatchEntries.{entry.FieldName}: there is no scene \"{entry.Scene}\"";
            foreach (string key in GetTextKeys(entry))
            {
                if (Localize(key) == LocalizationManager.MissingText)
                    yield return $"MatchEntries.{entry.FieldName}: there is no text \"{key}\"";
            }
        }
    }

    /// <summary>Returns the keys of all texts that an entry needs. Small buttons show only their name.</summary>
    static IEnumerable<string> GetTextKeys(MatchEntry entry)
    {
        yield return entry.NameKey;
        if (entry.Slot == MatchHubSlot.SmallButton)
            yield break;
        yield return entry.DescriptionKey;
        if (entry.RulesKey != "")
            yield return entry.RulesKey;
    }
}
