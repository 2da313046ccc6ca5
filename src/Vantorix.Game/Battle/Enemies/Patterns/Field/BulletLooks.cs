/*
 * Builds the table of bullet looks on first use and serves it in order or by name. The static
 * constructor passes each line of the text to Read, which applies the setters in Keys, and Add
 * then registers the result. Looks added later through Add take the next index.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>The looks of data/Patterns/Bullets.txt: a line each, its name first and then "key=value" or a bare word for what it can do.</summary>
public static class BulletLooks
{
    static readonly Dictionary<string, Action<BulletLook, string>> Keys = new()
    {
        ["sprite"] = (look, value) => look.Sprite = value,
        ["palette"] = (look, value) => look.Palette = value,
        ["radius"] = (look, value) => look.Radius = Number(value),
        ["scale"] = (look, value) => look.Scale = Number(value),
        ["spin"] = (look, value) => look.Spin = Number(value),
        ["halo"] = (look, value) => look.Halo = Number(value),
        ["light"] = (look, value) => look.HaloColor = Color.Hex(value),
        ["freezes"] = (look, _) => look.Freezes = true,
        ["pierces"] = (look, _) => look.PiercesShields = true,
        ["resists"] = (look, _) => look.ResistsDestroyers = true,
    };

    static readonly List<BulletLook> All = [];
    static readonly Dictionary<string, BulletLook> ByName = [];

    static BulletLooks()
    {
        // A missing text counts as empty and yields no looks. Blank lines are dropped here, so
        // line[0] below exists.
        foreach (string line in (Assets.Text("Patterns/Bullets") ?? "").Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            if (line[0] != '#')
                Add(Read(line));
        }
    }

    public static IReadOnlyList<BulletLook> List => All;

    /// <summary>None when the name is that of a template.</summary>
    public static BulletLook? Find(string name) => ByName.GetValueOrDefault(name);

    public static BulletLook Add(BulletLook look)
    {
        // The index is the look's position in All, so entries must keep their order. If a name
        // repeats, All keeps both looks, but Find returns the later one.
        look.Index = All.Count;
        All.Add(look);
        ByName[look.Name] = look;
        return look;
    }

    static BulletLook Read(string line)
    {
        string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        BulletLook look = new() { Name = words[0] };
        foreach (string word in words.AsSpan(1))
        {
            // "radius=0.1" gives "radius" and "0.1". A bare "freezes" gives one part, so parts[^1]
            // is the word itself, which its setter ignores.
            string[] parts = word.Split('=', 2);
            if (Keys.TryGetValue(parts[0], out Action<BulletLook, string>? set))
                set(look, parts[^1]);
            else
                Log.Error($"Bullet {look.Name}: there is no \"{parts[0]}\"");
        }
        return look;
    }

    /// <summary>
    /// The invariant culture reads "0.5" alike on systems that use a decimal comma.
    /// </summary>
    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
