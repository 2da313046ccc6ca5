using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;

namespace Vantorix.Engine;

/// <summary>A keyframe of a track. Its ease shapes the change from the keyframe before it.</summary>
public readonly record struct TrackKey(float At, Vector4 Value, object? Whole, Ease Ease);

/// <summary>Animates one property of one object below the animator.</summary>
public sealed record Track(string Path, string Property, TrackKey[] Keys);

public sealed record ClipEvent(float At, string Method, string? Argument);

public sealed class ClipState(string name)
{
    public string Name { get; } = name;
    public float Seconds { get; internal set; } = 1;
    public bool Loops { get; internal set; }
    public int Layer { get; internal set; }

    /// <summary>State to play when this one has ended. If empty, the last pose is held.</summary>
    public string Next { get; internal set; } = "";
    public List<Track> Tracks { get; } = [];
    public List<ClipEvent> Events { get; private set; } = [];

    internal void SortEvents() => Events = [.. Events.OrderBy(e => e.At)];
}

/// <summary>Leads from one state, or from any if that is empty, to another when a parameter gets a value.</summary>
public sealed record Transition(string From, string Parameter, float Value, string To);

/// <summary>
/// The states of an animator as they stand in data/Animations/NAME.txt:
///   state NAME loop|once SECONDS [layer=N] [next=STATE]
///     PATH PROPERTY TIME:VALUE TIME:VALUE~EASE …     (position, rotation, scale, active, or Component.member)
///     at TIME METHOD [ARGUMENT]
///   when PARAMETER=VALUE [from=STATE] STATE
/// </summary>
public sealed partial class AnimationData
{
    const string Folder = "Animations/";
    static readonly Dictionary<string, AnimationData> Loaded = [];

    public Dictionary<string, ClipState> States { get; } = [];
    public List<Transition> Transitions { get; } = [];

    /// <summary>Name of the state that plays at the start.</summary>
    public string InitialState { get; private set; } = "";

    static AnimationData()
    {
        Assets.Moved += Loaded.Clear;
        TemplateValues.Register(Load, static name => Assets.Exists(Folder + name));
    }

    public static AnimationData Load(string name)
    {
        if (Loaded.TryGetValue(name, out AnimationData? data))
            return data;
        string? text = Assets.Text(Folder + name);
        if (text == null)
            Log.Error($"There is no animation \"{name}\"");
        return Loaded[name] = Read(text ?? "", $"{Folder}{name}.txt");
    }

    public static AnimationData Read(string text, string source)
    {
        AnimationData data = new();
        ClipState? state = null;
        int number = 0;
        foreach (string raw in text.Split('\n'))
        {
            number++;
            string[] words = [.. WordPattern().Matches(raw.Split(" #")[0]).Select(m => m.Value.Trim('"'))];
            if (words.Length == 0 || words[0][0] == '#')
                continue;
            try
            {
                state = data.ReadLine(words, state);
            }
            catch (Exception error) when (error is FormatException or IndexOutOfRangeException or ArgumentException)
            {
                DataErrors.Add($"{source}:{number}: {error.Message} in \"{raw.Trim()}\"");
            }
        }
        foreach (ClipState read in data.States.Values)
            read.SortEvents();
        if (data.States.Count == 0)
            DataErrors.Add($"{source}: the animation has no states");
        return data;
    }

    /// <summary>Names with spaces are in quotes.</summary>
    [GeneratedRegex("\"[^\"]*\"|[^\\s]+")]
    private static partial Regex WordPattern();

    ClipState ReadLine(string[] words, ClipState? state)
    {
        if (words[0] == "state")
            return AddState(words);
        if (state == null)
            throw new FormatException("there is no \"state\" line above it");
        switch (words[0])
        {
            case "at":
                state.Events.Add(
                    new ClipEvent(Number(words[1]), words[2], words.Length > 3 ? string.Join(' ', words[3..]) : null)
                );
                break;
            case "when":
                string[] test = words[1].Split('=');
                string from = words.Length > 3 ? words[2].Split('=')[1] : "";
                Transitions.Add(
                    new Transition(
                        from,
                        test[0],
                        test[1] switch
                        {
                            "true" => 1,
                            "false" => 0,
                            var n => Number(n),
                        },
                        words[^1]
                    )
                );
                break;
            default:
                TrackKey[] keys = [.. words[2..].Select(ReadKey).OrderBy(k => k.At)];
                if (
                    Array.Find(keys, static k => k.Whole != null) is { Whole: { } word }
                    && Array.Exists(keys, static k => k.Whole == null)
                )
                    throw new FormatException($"\"{word}\" is not a number, but other values of this track are");
                state.Tracks.Add(new Track(words[0], words[1], keys));
                break;
        }
        return state;
    }

    ClipState AddState(string[] words)
    {
        ClipState made = new(words[1]) { Loops = words[2] == "loop", Seconds = Math.Max(0.001f, Number(words[3])) };
        foreach (string[] option in words[4..].Select(w => w.Split('=')))
        {
            if (option[0] == "layer")
                made.Layer = (int)Number(option[1]);
            else if (option[0] == "next")
                made.Next = option[1];
            else
                throw new FormatException($"unknown option {option[0]}");
        }
        States[made.Name] = made;
        if (InitialState == "")
            InitialState = made.Name;
        return made;
    }

    static TrackKey ReadKey(string word)
    {
        int colon = word.IndexOf(':');
        string[] value = word[(colon + 1)..].Split('~');
        Ease ease = value.Length > 1 ? Enum.Parse<Ease>(value[1], true) : Ease.InOutQuad;
        float at = Number(word[..colon]);
        if (Color.TryHex(value[0], out Color color) && value[0][0] == '#')
            return new TrackKey(at, color.ToVector(), null, ease);
        if (value[0] is "true" or "false")
            return new TrackKey(at, new Vector4(value[0] == "true" ? 1 : 0), null, ease);
        string[] parts = value[0].Split(',');
        Vector4 numbers = default;
        for (int i = 0; i < parts.Length; i++)
        {
            if (!float.TryParse(parts[i], NumberStyles.Float, CultureInfo.InvariantCulture, out float part))
                return new TrackKey(at, default, value[0], ease);
            numbers[i] = part;
        }
        return new TrackKey(at, parts.Length == 1 ? new Vector4(numbers.X) : numbers, null, ease);
    }

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
