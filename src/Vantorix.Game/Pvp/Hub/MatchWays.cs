/*
 * Gathers the entries with their names on the first read of All, sorts them and keeps the array,
 * which Mistakes then checks for missing pictures, scenes and texts.
 */
namespace Vantorix.Game;

/// <summary>All entries of the hub for matches, one static field each.</summary>
public static partial class MatchWays
{
    static MatchWay[]? all;

    /// <summary>All entries in display order.</summary>
    public static IReadOnlyList<MatchWay> All => all ??= Find();

    static MatchWay[] Find()
    {
        List<MatchWay> found = [];
        foreach ((string name, MatchWay way) in NamedRows.Of<MatchWay>(typeof(MatchWays)))
        {
            // Must be set before the sort below, which breaks ties by name; Mistakes also prints
            // it.
            way.Name = name;
            found.Add(way);
        }
        // Ordinal comparison keeps entries of equal Order in the same sequence under every system
        // language.
        return [.. found.OrderBy(static way => way.Order).ThenBy(static way => way.Name, StringComparer.Ordinal)];
    }

    /// <summary>Returns errors in the entries, for the data check.</summary>
    public static IEnumerable<string> Mistakes()
    {
        foreach (MatchWay way in All)
        {
            if (!Sprite.Exists(way.Picture))
                yield return $"MatchWays.{way.Name}: there is no picture \"{way.Picture}\"";
            // An empty scene is valid and skips the check.
            if (way.Scene != "" && !Scenes.Exists(way.Scene))
                yield return $"MatchWays.{way.Name}: there is no scene \"{way.Scene}\"";
            // Foot entries need only Text; others also need About, and Rules unless it is empty.
            foreach (string key in way.Place == MatchPlace.Foot ? [way.Text] : way.Rules == "" ? [way.Text, way.About] : (string[])[way.Text, way.About, way.Rules])
            {
                if (Say(key) == LocalizationManager.missingTextString)
                    yield return $"MatchWays.{way.Name}: there is no text \"{key}\"";
            }
        }
    }
}
