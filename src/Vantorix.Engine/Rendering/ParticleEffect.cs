using System.Globalization;
using System.Numerics;

namespace Vantorix.Engine;

/// <summary>A range from which random values are picked.</summary>
public readonly record struct RandomRange(float From, float To)
{
    public float Pick(Random random) => From + (To - From) * random.NextSingle();
}

/// <summary>One kind of particle in an effect.</summary>
public sealed class EmitterData
{
    public Sprite? Sprite;
    public bool Additive;

    /// <summary>Particles emitted at once, after the delay.</summary>
    public int Burst;

    /// <summary>Particles emitted per second.</summary>
    public float ParticlesPerSecond;

    /// <summary>Particles emitted for each unit that the object moves.</summary>
    public float ParticlesPerUnit;
    public float Delay;
    public RandomRange Life = new(0.5f, 0.5f);
    public RandomRange Speed = new(1, 1);

    /// <summary>Direction in degrees, relative to the object's up direction.</summary>
    public RandomRange DirectionAngle = new(-180, 180);

    /// <summary>Degrees by which a particle turns per second.</summary>
    public RandomRange Spin;

    /// <summary>Rotation of a particle at birth, in degrees.</summary>
    public RandomRange StartAngle;

    /// <summary>
    /// World units at birth. Shrink is the share of it that is lost by the end of the particle's life.
    /// </summary>
    public RandomRange Size = new(0.2f, 0.2f);
    public float Shrink;

    /// <summary>Greatest distance from the object at which particles start.</summary>
    public float StartRadius;

    /// <summary>Size of an area over which the starting points are spread, in addition to the radius.</summary>
    public Vector2 StartArea;
    public float Drag;
    public float Gravity;

    /// <summary>How much a particle is stretched along its path, per unit of speed.</summary>
    public float Stretch;
    public Color[] Colors = [Color.White, Color.White.WithAlpha(0)];

    /// <summary>Whether the particles move with the object instead of staying behind.</summary>
    public bool IsAttachedToObject;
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

    static readonly Dictionary<string, Action<EmitterData, string[]>> Keywords = new()
    {
        ["sprite"] = (e, v) =>
            e.Sprite = v[0].Split('@') is [var name, var palette] ? Sprite.Load(name, palette) : Sprite.Load(v[0]),
        ["additive"] = (e, _) => e.Additive = true,
        ["own"] = (e, _) => e.UsesDebrisColor = true,
        ["local"] = (e, _) => e.IsAttachedToObject = true,
        ["burst"] = (e, v) => e.Burst = (int)Number(v[0]),
        ["rate"] = (e, v) => e.ParticlesPerSecond = Number(v[0]),
        ["per-unit"] = (e, v) => e.ParticlesPerUnit = Number(v[0]),
        ["delay"] = (e, v) => e.Delay = Number(v[0]),
        ["life"] = (e, v) => e.Life = ReadRange(v[0]),
        ["speed"] = (e, v) => e.Speed = ReadRange(v[0]),
        ["angle"] = (e, v) => e.DirectionAngle = ReadRange(v[0]),
        ["spin"] = (e, v) => e.Spin = ReadRange(v[0]),
        ["turn"] = (e, v) => e.StartAngle = ReadRange(v[0]),
        ["size"] = (e, v) => e.Size = ReadRange(v[0]),
        ["shrink"] = (e, v) => e.Shrink = Number(v[0]),
        ["radius"] = (e, v) => e.StartRadius = Number(v[0]),
        ["box"] = (e, v) => e.StartArea = new Vector2(Number(v[0]), Number(v[1])),
        ["drag"] = (e, v) => e.Drag = Number(v[0]),
        ["gravity"] = (e, v) => e.Gravity = Number(v[0]),
        ["stretch"] = (e, v) => e.Stretch = Number(v[0]),
        ["order"] = (e, v) => e.Order = (int)Number(v[0]),
        ["color"] = (e, v) => e.Colors = [.. v.Select(ReadColor)],
    };

    public List<EmitterData> Emitters { get; } = [];
    public bool Loops { get; private set; }

    /// <summary>How long the effect emits particles, or the length of one loop.</summary>
    public float Seconds { get; private set; } = 1;

    static ParticleEffect() => TemplateValues.Register(Load, static name => Assets.Exists(Folder + name));

    public static ParticleEffect Load(string name)
    {
        if (Loaded.TryGetValue(name, out ParticleEffect? data))
            return data;
        string? text = Assets.ReadText(Folder + name);
        if (text == null)
            Log.Error($"There is no effect \"{name}\"");
        return Loaded[name] = Read(text ?? "", Folder + name);
    }

    public static ParticleEffect Read(string text, string source)
    {
        ParticleEffect data = new();
        int number = 0;
        foreach (string raw in text.Split('\n'))
        {
            number++;
            string[] words = raw.Trim().Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0 || (words[0][0] == '#' && words[0].Length == 1))
                continue;
            try
            {
                data.ReadLine(words);
            }
            catch (Exception error)
                when (error is FormatException or IndexOutOfRangeException or ArgumentOutOfRangeException)
            {
                Log.Error($"{source}:{number}: {error.Message} in \"{raw.Trim()}\"");
            }
        }
        return data;
    }

    void ReadLine(string[] words)
    {
        if (words[0] is "loop" or "once")
        {
            Seconds = words.Length > 1 ? Number(words[1]) : 1;
            Loops = words[0] == "loop";
        }
        else if (words[0] == "emitter")
        {
            Emitters.Add(new EmitterData());
        }
        else if (Keywords.TryGetValue(words[0], out Action<EmitterData, string[]>? set))
        {
            set(Emitters[^1], words[1..]);
        }
        else
        {
            throw new FormatException($"unknown word {words[0]}");
        }
    }

    static Color ReadColor(string text) =>
        Color.TryParseHex(text, out Color color)
            ? color
            : throw new FormatException($"\"{text}\" is not a colour; write #RRGGBB or #RRGGBBAA");

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    static RandomRange ReadRange(string text) =>
        text.Split("..") is [var from, var to]
            ? new RandomRange(Number(from), Number(to))
            : new RandomRange(Number(text), Number(text));
}
