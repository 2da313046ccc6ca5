namespace Vantorix.Game;

/// <summary>All entries of the hub for matches, one static field each.</summary>
public static partial class MatchEntries
{
    static MatchEntry[]? all;

    /// <summary>All entries in display order.</summary>
    public static IReadOnlyList<MatchEntry> All => all ??= Find();

    static MatchEntry[] Find()
    {
        List<MatchEntry> found = [];
        foreach ((string name, MatchEntry way) in NamedRows.Of<MatchEntry>(typeof(MatchEntries)))
        {
            way.Name = name;
            found.Add(way);
        }
        return [.. found.OrderBy(static way => way.Order).ThenBy(static way => way.Name, StringComparer.Ordinal)];
    }

    /// <summary>Returns errors in the entries, for the data check.</summary>
    public static IEnumerable<string> Mistakes()
    {
        foreach (MatchEntry way in All)
        {
            if (!Sprite.Exists(way.Picture))
                yield return $"MatchEntries.{way.Name}: there is no sprite \"{way.Picture}\"";
            if (way.Scene != "" && !Scenes.Exists(way.Scene))
                yield return $"MatchEntries.{way.Name}: there is no scene \"{way.Scene}\"";
            foreach (
                string key in way.Place == MatchHubSlot.Foot ? [way.Text]
                : way.Rules == "" ? [way.Text, way.About]
                : (string[])[way.Text, way.About, way.Rules]
            )
            {
                if (Localize(key) == LocalizationManager.missingTextString)
                    yield return $"MatchEntries.{way.Name}: there is no text \"{key}\"";
            }
        }
    }
}
