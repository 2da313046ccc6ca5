using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Reads formations and the paths on which their enemies fly in:
///   path NAME straight|curve|loop|orbit SECONDS : X,Y …     ("~" makes a coordinate relative to the enemy's slot)
///   formation NAME
///     [-]PATH [gap=SECONDS] [delay=SECONDS] : SHAPE         ("-" mirrors the path)
/// A shape places the slots of the enemies, and is one of:
///   at X,Y …
///   row COUNT Y LEFT RIGHT
///   grid COLUMNS ROWS TOP DX DY                             (DX and DY are the distances between neighbours)
///   vee COUNT Y DX DY                                       (Y is the height of the enemy in the middle)
///   arc COUNT X Y RADIUS FROM TO                            (angles in degrees)
///   loop COUNT                                              (for paths that are loops, on which nobody has a slot)
/// Each formation also has a mirror image, whose name begins with "-".
/// </summary>
public static class FormationReader
{
    const string FormationKeyword = "formation ";

    public static (Dictionary<string, EntryPath> Paths, Dictionary<string, Formation> Formations) Read(
        string text,
        string source
    )
    {
        Dictionary<string, EntryPath> paths = [];
        Dictionary<string, Formation> formations = [];
        string formationName = "";
        int lineNumber = 0;
        foreach (string rawLine in text.Split('\n'))
        {
            lineNumber++;
            string line = rawLine.Split('#')[0].Trim();
            if (line == "")
                continue;
            try
            {
                // If a word is missing, this throws an IndexOutOfRangeException.
                ReadLine(line);
            }
            catch (Exception error) when (error is FormatException or IndexOutOfRangeException or KeyNotFoundException)
            {
                Log.Error($"{source}:{lineNumber}: {error.Message} in \"{line}\"");
            }
        }
        foreach (Formation formation in formations.Values.ToArray())
            formations["-" + formation.Name] = formation.Mirror();
        return (paths, formations);

        void ReadLine(string line)
        {
            if (line.StartsWith("path ", StringComparison.Ordinal))
            {
                EntryPath path = ParsePath(line);
                paths[path.Name] = path;
            }
            else if (line.StartsWith(FormationKeyword, StringComparison.Ordinal))
            {
                formationName = line[FormationKeyword.Length..].Trim();
                formations[formationName] = new Formation(formationName, []);
            }
            else
            {
                FormationGroup group = ParseGroup(line);
                if (!paths.ContainsKey(group.Path))
                    throw new FormatException($"there is no path \"{group.Path}\"");
                FormationGroup[] groups = [.. formations[formationName].Groups, group];
                formations[formationName] = new Formation(formationName, groups);
            }
        }
    }

    static EntryPath ParsePath(string line)
    {
        string[] halves = line.Split(':');
        string[] head = SplitWords(halves[0]);
        string kind = head[2];
        if (kind is not ("straight" or "curve" or "loop" or "orbit"))
            throw new FormatException($"unknown path type {kind}; expected straight, curve, loop or orbit");
        return new EntryPath(
            Name: head[1],
            IsCurve: kind != "straight",
            IsLoop: kind is "loop" or "orbit",
            Seconds: ParseNumber(head[3]),
            Points: [.. SplitWords(halves[1]).Select(ParsePoint)]
        )
        {
            IsOrbit = kind == "orbit",
        };
    }

    static PathPoint ParsePoint(string word)
    {
        string[] parts = word.Split(',');
        return new PathPoint(
            X: ParseNumber(parts[0].TrimStart('~')),
            Y: ParseNumber(parts[1].TrimStart('~')),
            IsXFromSlot: parts[0].StartsWith('~'),
            IsYFromSlot: parts[1].StartsWith('~')
        );
    }

    static FormationGroup ParseGroup(string line)
    {
        string[] halves = line.Split(':');
        string[] head = SplitWords(halves[0]);
        string path = head[0];
        bool isMirrored = path.StartsWith('-');
        return new FormationGroup(
            Path: isMirrored ? path[1..] : path,
            IsMirrored: isMirrored,
            Delay: ReadOption(head, "delay", 0),
            Gap: ReadOption(head, "gap", 0.12f),
            Slots: ParseShape(SplitWords(halves[1]))
        );
    }

    static Vector2[] ParseShape(string[] words)
    {
        if (words[0] == "at")
            return [.. words[1..].Select(static word => ParsePoint(word).GetPosition(Vector2.Zero, mirrored: false))];
        float[] values = [.. words[1..].Select(ParseNumber)];
        return words[0] switch
        {
            "row" => CreateRow((int)values[0], values[1], values[2], values[3]),
            "grid" => CreateGrid((int)values[0], (int)values[1], values[2], values[3], values[4]),
            "vee" => CreateVee((int)values[0], values[1], values[2], values[3]),
            "arc" => CreateArc((int)values[0], new Vector2(values[1], values[2]), values[3], values[4], values[5]),
            "loop" => new Vector2[(int)values[0]],
            _ => throw new FormatException($"unknown shape {words[0]}"),
        };
    }

    static Vector2[] CreateRow(int count, float y, float left, float right) =>
        SpreadPoints(count, share => new Vector2(left + (right - left) * share, y));

    static Vector2[] CreateGrid(int columns, int rows, float top, float dx, float dy) =>
        [
            .. from row in Enumerable.Range(0, rows)
            from column in Enumerable.Range(0, columns)
            select new Vector2((column - (columns - 1) / 2f) * dx, top - row * dy),
        ];

    static Vector2[] CreateVee(int count, float middleY, float dx, float dy) =>
        [
            .. Enumerable
                .Range(-(count / 2), count)
                .Select(fromMiddle => new Vector2(fromMiddle * dx, middleY + Math.Abs(fromMiddle) * dy)),
        ];

    static Vector2[] CreateArc(int count, Vector2 center, float radius, float from, float to) =>
        SpreadPoints(count, share => center + Angles.ToDirection(from + (to - from) * share) * radius);

    /// <summary>Spreads points evenly: the first gets the share 0, and the last 1. A single one gets 0.5.</summary>
    static Vector2[] SpreadPoints(int count, Func<float, Vector2> positionAt) =>
        [.. Enumerable.Range(0, count).Select(i => positionAt(count > 1 ? i / (count - 1f) : 0.5f))];

    static string[] SplitWords(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    static float ReadOption(string[] words, string name, float fallback)
    {
        string prefix = name + "=";
        string? option = Array.Find(words, word => word.StartsWith(prefix, StringComparison.Ordinal));
        return option == null ? fallback : ParseNumber(option[prefix.Length..]);
    }

    static float ParseNumber(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
