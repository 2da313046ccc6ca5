using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Reads formations and paths from their text:
/// path NAME straight|curve|loop SECONDS : X,Y … (~X or ~Y goes with the slot)
/// formation NAME
/// [-]PATH [gap=S] [delay=S] : SHAPE (- mirrors the path)
/// with SHAPE one of: at X,Y … | row N Y X0 X1 | grid COLUMNS ROWS TOP DX DY | vee N TIP DX DY | arc N X Y RADIUS FROM
/// TO | loop N
/// </summary>
public static class FormationReader
{
    public static (Dictionary<string, EntryPath> Paths, Dictionary<string, Formation> Formations) Read(
        string text,
        string source
    )
    {
        Dictionary<string, EntryPath> paths = [];
        Dictionary<string, Formation> formations = [];
        string name = "";
        int number = 0;
        foreach (string raw in text.Split('\n'))
        {
            number++;
            string line = raw.Split('#')[0].Trim();
            if (line == "")
                continue;
            try
            {
                if (line.StartsWith("path ", StringComparison.Ordinal))
                {
                    EntryPath path = Path(line);
                    paths[path.Name] = path;
                }
                else if (line.StartsWith("formation ", StringComparison.Ordinal))
                {
                    name = line[10..].Trim();
                    formations[name] = new Formation(name, []);
                }
                else
                {
                    FormationGroup group = Group(line);
                    if (!paths.ContainsKey(group.Path))
                        throw new FormatException($"there is no path \"{group.Path}\"");
                    formations[name] = new Formation(name, [.. formations[name].Groups, group]);
                }
            }
            catch (Exception error) when (error is FormatException or IndexOutOfRangeException or KeyNotFoundException)
            {
                Log.Error($"{source}:{number}: {error.Message} in \"{line}\"");
            }
        }
        foreach (Formation formation in formations.Values.ToArray())
            formations["-" + formation.Name] = formation.Mirror();
        return (paths, formations);
    }

    static EntryPath Path(string line)
    {
        string[] halves = line.Split(':');
        string[] head = Words(halves[0]);
        string kind = head[2];
        if (kind is not ("straight" or "curve" or "loop" or "orbit"))
            throw new FormatException($"unknown path type {kind}; expected straight, curve, loop or orbit");
        return new EntryPath(
            head[1],
            kind != "straight",
            kind is "loop" or "orbit",
            Number(head[3]),
            [.. Words(halves[1]).Select(Point)]
        )
        {
            IsOrbit = kind == "orbit",
        };
    }

    static PathPoint Point(string word)
    {
        string[] parts = word.Split(',');
        return new PathPoint(
            Number(parts[0].TrimStart('~')),
            Number(parts[1].TrimStart('~')),
            parts[0][0] == '~',
            parts[1][0] == '~'
        );
    }

    static FormationGroup Group(string line)
    {
        string[] halves = line.Split(':');
        string[] head = Words(halves[0]);
        bool mirrored = head[0][0] == '-';
        return new FormationGroup(
            mirrored ? head[0][1..] : head[0],
            mirrored,
            Option(head, "delay", 0),
            Option(head, "gap", 0.12f),
            Shape(Words(halves[1]))
        );
    }

    static Vector2[] Shape(string[] words)
    {
        if (words[0] == "at")
            return [.. words[1..].Select(w => Point(w).For(Vector2.Zero, false))];
        float[] n = [.. words[1..].Select(Number)];
        return words[0] switch
        {
            "row" => Steps(n[0], t => new Vector2(n[2] + (n[3] - n[2]) * t, n[1])),
            "grid" =>
            [
                .. from row in Enumerable.Range(0, (int)n[1])
                from column in Enumerable.Range(0, (int)n[0])
                select new Vector2((column - (n[0] - 1) / 2) * n[3], n[2] - row * n[4]),
            ],
            "vee" =>
            [
                .. Enumerable
                    .Range(0, (int)n[0])
                    .Select(i => i - (int)n[0] / 2)
                    .Select(i => new Vector2(i * n[2], n[1] + Math.Abs(i) * n[3])),
            ],
            "arc" => Steps(n[0], t => new Vector2(n[1], n[2]) + Angles.Direction(n[4] + (n[5] - n[4]) * t) * n[3]),
            "loop" => new Vector2[(int)n[0]],
            _ => throw new FormatException($"unknown shape {words[0]}"),
        };
    }

    static Vector2[] Steps(float count, Func<float, Vector2> at) =>
        [.. Enumerable.Range(0, (int)count).Select(i => at(count > 1 ? i / (count - 1) : 0.5f))];

    static string[] Words(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    static float Option(string[] words, string name, float otherwise) =>
        Array.Find(words, w => w.StartsWith(name + "=", StringComparison.Ordinal)) is { } found
            ? Number(found[(name.Length + 1)..])
            : otherwise;

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
