using System.Globalization;
using System.Numerics;

namespace Vantorix.Engine;

/// <summary>A range from which random values are picked.</summary>
public readonly record struct RandomRange(float From, float To)
{
    public float Pick(Random random) => From + (To - From) * random.NextSingle();
}

/// <summary>One kind of particle in an effect.</summary>
public sealed class ParticleEmitter
{
    public Sprite? Sprite;
    public bool Additive;

    /// <summary>Number of particles emitted at once, after the delay.</summary>
    public int BurstCount;

    public float ParticlesPerSecond;

    /// <summary>Number of particles emitted for each unit that the object moves.</summary>
    public float ParticlesPerUnit;

    /// <summary>Seconds until this emitter begins.</summary>
    public float Delay;

    /// <summary>Lifetime of a particle in seconds.</summary>
    public RandomRange LifeSeconds = new(0.5f, 0.5f);

    /// <summary>World units per second.</summary>
    public RandomRange Speed = new(1, 1);

    /// <summary>Direction in degrees, relative to the object's up direction.</summary>
    public RandomRange DirectionAngle = new(-180, 180);

    /// <summary>Degrees by which a particle turns per second.</summary>
    public RandomRange Spin;

    /// <summary>Rotation of a particle at birth, in degrees.</summary>
    public RandomRange StartAngle;

    /// <summary>Height of a particle at birth, in world units.</summary>
    public RandomRange Size = new(0.2f, 0.2f);

    /// <summary>The share of its size that a particle loses during its life.</summary>
    public float Shrink;

    /// <summary>Greatest distance from the object at which particles start.</summary>
    public float StartRadius;

    /// <summary>Size of an area over which the starting points are spread, in addition to the radius.</summary>
    public Vector2 StartArea;

    /// <summary>The share of its speed that a particle loses per second.</summary>
    public float Drag;

    /// <summary>Downward acceleration.</summary>
    public float Gravity;

    /// <summary>How much a particle is stretched along its path, per unit of speed.</summary>
    public float Stretch;

    /// <summary>The colours that a particle takes one after the other during its life.</summary>
    public Color[] Colors = [Color.White, Color.White.WithAlpha(0)];

    /// <summary>Whether the particles move with the object instead of staying behind.</summary>
    public bool IsAttachedToObject;

    /// <summary>Added to the drawing order of the effect: a higher one is drawn in front.</summary>
    public int Order;

    /// <summary>
    /// Whether the particles take the colour of the object that breaks (<see cref="ParticleSystem.DebrisColor"/>).
    /// </summary>
    public bool UsesDebrisColor;
}

/// <summary>
/// An effect from data/Effects/NAME.txt. The file begins with "loop SECONDS" or "once SECONDS", followed by an
/// "emitter" line for each kind of particle with its values below.
/// </summary>
public sealed class ParticleEffect
{
    const string Folder = "Effects/";
    static readonly Dictionary<string, ParticleEffect> Loaded = [];

    /// <summary>For each keyword of an effect file: sets a field of an emitter to the values behind the word.</summary>
    static readonly Dictionary<string, Action<ParticleEmitter, string[]>> Keywords = new()
    {
        ["sprite"] = (emitter, values) => emitter.Sprite = ReadSprite(values[0]),
        ["additive"] = (emitter, _) => emitter.Additive = true,
        ["own"] = (emitter, _) => emitter.UsesDebrisColor = true,
        ["local"] = (emitter, _) => emitter.IsAttachedToObject = true,
        ["burst"] = (emitter, values) => emitter.BurstCount = (int)ParseNumber(values[0]),
        ["rate"] = (emitter, values) => emitter.ParticlesPerSecond = ParseNumber(values[0]),
        ["per-unit"] = (emitter, values) => emitter.ParticlesPerUnit = ParseNumber(values[0]),
        ["delay"] = (emitter, values) => emitter.Delay = ParseNumber(values[0]),
        ["life"] = (emitter, values) => emitter.LifeSeconds = ReadRange(values[0]),
        ["speed"] = (emitter, values) => emitter.Speed = ReadRange(values[0]),
        ["angle"] = (emitter, values) => emitter.DirectionAngle = ReadRange(values[0]),
        ["spin"] = (emitter, values) => emitter.Spin = ReadRange(values[0]),
        ["turn"] = (emitter, values) => emitter.StartAngle = ReadRange(values[0]),
        ["size"] = (emitter, values) => emitter.Size = ReadRange(values[0]),
        ["shrink"] = (emitter, values) => emitter.Shrink = ParseNumber(values[0]),
        ["radius"] = (emitter, values) => emitter.StartRadius = ParseNumber(values[0]),
        ["box"] = (emitter, values) => emitter.StartArea = new Vector2(ParseNumber(values[0]), ParseNumber(values[1])),
        ["drag"] = (emitter, values) => emitter.Drag = ParseNumber(values[0]),
        ["gravity"] = (emitter, values) => emitter.Gravity = ParseNumber(values[0]),
        ["stretch"] = (emitter, values) => emitter.Stretch = ParseNumber(values[0]),
        ["order"] = (emitter, values) => emitter.Order = (int)ParseNumber(values[0]),
        ["color"] = (emitter, values) => emitter.Colors = [.. values.Select(ReadColor)],
    };

    public List<ParticleEmitter> Emitters { get; } = [];
    public bool Loops { get; private set; }

    /// <summary>How long the effect emits particles, or the length of one loop.</summary>
    public float Seconds { get; private set; } = 1;

    static ParticleEffect() => TemplateValues.Register(Load, static name => Assets.Exists(Folder + name));

    public static ParticleEffect Load(string name)
    {
        if (Loaded.TryGetValue(name, out ParticleEffect? effect))
            return effect;
        string? text = Assets.ReadText(Folder + name);
        if (text == null)
            Log.Error($"There is no effect \"{name}\"");
        return Loaded[name] = Read(text ?? "", Folder + name);
    }

    /// <param name="source">Path of the file, for error messages.</param>
    public static ParticleEffect Read(string text, string source)
    {
        ParticleEffect effect = new();
        int lineNumber = 0;
        foreach (string line in text.Split('\n'))
        {
            lineNumber++;
            string[] words = line.Trim().Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0 || words[0] == "#")
                continue;
            try
            {
                effect.ReadLine(words);
            }
            catch (Exception error)
                when (error is FormatException or IndexOutOfRangeException or ArgumentOutOfRangeException)
            {
                Log.Error($"{source}:{lineNumber}: {error.Message} in \"{line.Trim()}\"");
            }
        }
        return effect;
    }

    void ReadLine(string[] words)
    {
        if (words[0] is "loop" or "once")
        {
            Seconds = words.Length > 1 ? ParseNumber(words[1]) : 1;
            Loops = words[0] == "loop";
        }
        else if (words[0] == "emitter")
        {
            Emitters.Add(new ParticleEmitter());
        }
        else if (Keywords.TryGetValue(words[0], out Action<ParticleEmitter, string[]>? set))
        {
            set(Emitters[^1], words[1..]);
        }
        else
        {
            throw new FormatException($"unknown word {words[0]}");
        }
    }

    /// <summary>Reads the name of a sprite, or "NAME@PALETTE".</summary>
    static Sprite ReadSprite(string text)
    {
        string[] nameAndPalette = text.Split('@');
        return Sprite.Exists(nameAndPalette[0])
            ? Sprite.Load(nameAndPalette[0], nameAndPalette.ElementAtOrDefault(1))
            : throw new FormatException($"there is no sprite \"{text}\"");
    }

    static Color ReadColor(string text) =>
        Color.TryParseHex(text, out Color color)
            ? color
            : throw new FormatException($"\"{text}\" is not a colour; write #RRGGBB or #RRGGBBAA");

    static float ParseNumber(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>Reads a range such as "0.5..2", or a single number.</summary>
    static RandomRange ReadRange(string text) =>
        text.Split("..") is [var from, var to]
            ? new RandomRange(ParseNumber(from), ParseNumber(to))
            : new RandomRange(ParseNumber(text), ParseNumber(text));
}
