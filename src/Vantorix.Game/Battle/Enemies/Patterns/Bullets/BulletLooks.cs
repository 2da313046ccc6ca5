using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The bullet looks of data/Patterns/Bullets.txt. Each line has a name, followed by "key=value" or single keywords.
/// Every look is available in every colour of that file, as in "orb@pink".
/// </summary>
public static class BulletLooks
{
    static readonly Dictionary<string, Action<BulletLook, string>> Keys = new()
    {
        ["sprite"] = (look, value) => look.Sprite = value,
        ["palette"] = (look, value) => look.Palette = value,
        ["radius"] = (look, value) => look.Radius = ParseNumber(value),
        ["scale"] = (look, value) => look.Scale = ParseNumber(value),
        ["spin"] = (look, value) => look.SpriteSpin = ParseNumber(value),
        ["turn"] = (look, value) => look.SpriteRotation = ParseNumber(value),
        ["halo"] = (look, value) => look.HaloWidth = ParseNumber(value),
        ["light"] = (look, value) => look.Light = Color.FromHex(value),
        ["freezes"] = (look, _) => look.CanFreezeShip = true,
        ["element"] = (look, value) => look.Element = Enum.Parse<ElementType>(value),
        ["heat"] = (look, value) => look.TemperatureChange = ParseNumber(value),
        ["pierces"] = (look, _) => look.CanPierceShields = true,
        ["resists"] = (look, _) => look.CanResistClearers = true,
    };

    static readonly List<BulletLook> AddedLooks = [];
    static readonly Dictionary<string, BulletLook?> ByName = [];
    static readonly Dictionary<string, string[]> Colors = [];

    static BulletLooks()
    {
        foreach (string line in (Assets.ReadText("Patterns/Bullets") ?? "").Split('\n', StringSplitOptions.TrimEntries))
        {
            string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length < 2 || line[0] == '#')
                continue;
            if (words[0] == "color")
                Colors[words[1]] = words[2..];
            else
                Add(Read(new BulletLook { Name = words[0] }, words[1..]));
        }
    }

    public static IReadOnlyList<BulletLook> List => AddedLooks;

    /// <summary>Returns null when the name is that of a template.</summary>
    public static BulletLook? Find(string name)
    {
        if (!ByName.TryGetValue(name, out BulletLook? look))
            ByName[name] = look = CreateColored(name);
        return look;
    }

    public static BulletLook Add(BulletLook look)
    {
        look.Index = AddedLooks.Count;
        AddedLooks.Add(look);
        ByName[look.Name] = look;
        return look;
    }

    static BulletLook? CreateColored(string name)
    {
        string[] parts = name.Split('@');
        if (
            parts.Length != 2
            || ByName.GetValueOrDefault(parts[0]) is not { } original
            || !Colors.TryGetValue(parts[1], out string[]? colorOptions)
        )
            return null;
        return Add(Read(original.Copy(name), colorOptions));
    }

    static BulletLook Read(BulletLook look, string[] words)
    {
        foreach (string word in words)
        {
            string[] parts = word.Split('=', 2);
            if (Keys.TryGetValue(parts[0], out Action<BulletLook, string>? setValue))
                setValue(look, parts[^1]);
            else
                Log.Error($"Bullet {look.Name}: unknown option \"{parts[0]}\"");
        }
        return look;
    }

    static float ParseNumber(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
