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
        ["sprite"] = (look, value) => look.SpriteName = value,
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
        ["pierces"] = (look, _) => look.CanPierceShield = true,
        ["resists"] = (look, _) => look.CanResistClearers = true,
    };

    static readonly List<BulletLook> AddedLooks = [];

    /// <summary>Null for names that have been looked up but are not those of a look.</summary>
    static readonly Dictionary<string, BulletLook?> ByName = [];

    /// <summary>The options of each colour, such as "palette=shot-pink".</summary>
    static readonly Dictionary<string, string[]> Colors = [];

    static BulletLooks()
    {
        foreach (string line in (Assets.ReadText("Patterns/Bullets") ?? "").Split('\n', StringSplitOptions.TrimEntries))
        {
            string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            bool isComment = line.StartsWith('#');
            if (words.Length < 2 || isComment)
                continue;
            if (words[0] == "color")
                Colors[words[1]] = words[2..];
            else
                Add(ApplyOptions(new BulletLook { Name = words[0] }, words[1..]));
        }
    }

    public static IReadOnlyList<BulletLook> All => AddedLooks;

    /// <summary>Returns the sprites and palettes that do not exist, for the data check.</summary>
    public static IEnumerable<string> FindErrors()
    {
        foreach (BulletLook look in AddedLooks)
        {
            if (!Sprite.Exists(look.SpriteName))
                yield return $"Patterns/Bullets.txt: there is no sprite \"{look.SpriteName}\"";
            if (!Palettes.Exists(look.Palette))
                yield return $"Patterns/Bullets.txt: there is no palette \"{look.Palette}\"";
        }
    }

    /// <summary>Finds a look such as "orb" or "orb@pink". Returns null if there is none with this name.</summary>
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

    /// <summary>
    /// Adds the look for a name such as "orb@pink". Returns null if the bullet or the colour is unknown.
    /// </summary>
    static BulletLook? CreateColored(string name)
    {
        string[] parts = name.Split('@');
        if (parts.Length != 2)
            return null;
        BulletLook? original = ByName.GetValueOrDefault(parts[0]);
        string[]? colorOptions = Colors.GetValueOrDefault(parts[1]);
        if (original == null || colorOptions == null)
            return null;
        return Add(ApplyOptions(original.Copy(name), colorOptions));
    }

    /// <summary>Applies options to a look, and returns the look.</summary>
    static BulletLook ApplyOptions(BulletLook look, string[] options)
    {
        foreach (string option in options)
        {
            string[] parts = option.Split('=', 2);
            string key = parts[0];
            string value = parts.Length == 2 ? parts[1] : "";
            if (Keys.TryGetValue(key, out Action<BulletLook, string>? setValue))
                setValue(look, value);
            else
                Log.Error($"Bullet {look.Name}: unknown option \"{key}\"");
        }
        return look;
    }

    static float ParseNumber(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
