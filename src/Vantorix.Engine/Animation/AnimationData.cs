using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;

namespace Vantorix.Engine;

/// <summary>The value of a property at a time.</summary>
/// <param name="Value">The value if it consists of up to four numbers, such as a position or a colour.</param>
/// <param name="Text">The value if it is a text, such as the name of a sprite. Otherwise null.</param>
/// <param name="Ease">Shapes the change from the keyframe before.</param>
public readonly record struct Keyframe(float Time, Vector4 Value, string? Text, Ease Ease);

/// <summary>Animates one property of one object below the animator.</summary>
public sealed record Track(string Path, string Property, Keyframe[] Keys);

/// <summary>Calls a method on the animator's object when the state reaches a time.</summary>
public sealed record AnimationEvent(float Time, string Method, string? Argument);

/// <summary>One animation of an animator, such as flying or exploding.</summary>
public sealed class AnimationState(string name)
{
    public string Name { get; } = name;
    public float Seconds { get; internal set; } = 1;
    public bool Loops { get; internal set; }
    public int Layer { get; internal set; }

    /// <summary>State to play when this one has ended. If empty, the last pose is held.</summary>
    public string Next { get; internal set; } = "";
    public List<Track> Tracks { get; } = [];
    public List<AnimationEvent> Events { get; private set; } = [];

    internal void SortEvents() => Events = [.. Events.OrderBy(e => e.Time)];
}

/// <summary>Leads from one state to another when a parameter gets a value.</summary>
/// <param name="From">If empty, the transition leads there from any state.</param>
public sealed record Transition(string From, string Parameter, float Value, string To)
{
    public bool IsFromAnyState => From == "";
}

/// <summary>
/// The states of an animator, read from data/Animations/NAME.txt:
///   state NAME loop|once SECONDS [layer=N] [next=STATE]
///     PATH PROPERTY TIME:VALUE TIME:VALUE~EASE …     (position, rotation, scale, active, or Component.member)
///     at TIME METHOD [ARGUMENT]
///   when PARAMETER=VALUE [from=STATE] STATE
/// </summary>
public sealed partial class AnimationData
{
    const string Folder = "Animations/";
    static readonly Dictionary<string, AnimationData> Loaded = [];

    public Dictionary<string, AnimationState> States { get; } = [];
    public List<Transition> Transitions { get; } = [];

    /// <summary>Name of the state that plays at the start.</summary>
    public string InitialState { get; private set; } = "";

    static AnimationData()
    {
        Assets.DataFolderChanged += Loaded.Clear;
        TemplateValues.Register(Load, static name => Assets.Exists(Folder + name));
    }

    public static AnimationData Load(string name)
    {
        if (Loaded.TryGetValue(name, out AnimationData? data))
            return data;
        string? text = Assets.ReadText(Folder + name);
        if (text == null)
            Log.Error($"There is no animation \"{name}\"");
        data = Read(text ?? "", $"{Folder}{name}.txt");
        Loaded[name] = data;
        return data;
    }

    public static AnimationData Read(string text, string source)
    {
        AnimationData data = new();
        AnimationState? state = null;
        int lineNumber = 0;
        foreach (string line in text.Split('\n'))
        {
            lineNumber++;
            string lineWithoutComment = line.Split(" #")[0];
            string[] words = [.. WordPattern().Matches(lineWithoutComment).Select(m => m.Value.Trim('"'))];
            if (words.Length == 0 || words[0][0] == '#')
                continue;
            try
            {
                state = data.ReadLine(words, state);
            }
            catch (Exception error) when (error is FormatException or IndexOutOfRangeException or ArgumentException)
            {
                DataErrors.Add($"{source}:{lineNumber}: {error.Message} in \"{line.Trim()}\"");
            }
        }
        foreach (AnimationState loadedState in data.States.Values)
            loadedState.SortEvents();
        if (data.States.Count == 0)
            DataErrors.Add($"{source}: the animation has no states");
        return data;
    }

    /// <summary>A word is a text in quotes, or else everything up to the next space.</summary>
    [GeneratedRegex("\"[^\"]*\"|[^\\s]+")]
    private static partial Regex WordPattern();

    /// <summary>
    /// Reads a line that belongs to the given state, or begins the next one. Returns the line's state.
    /// </summary>
    AnimationState ReadLine(string[] words, AnimationState? state)
    {
        if (words[0] == "state")
            return AddState(words);
        if (state == null)
            throw new FormatException("there is no \"state\" line above it");
        switch (words[0])
        {
            case "at":
                string? argument = words.Length > 3 ? string.Join(' ', words[3..]) : null;
                state.Events.Add(new AnimationEvent(ParseNumber(words[1]), words[2], argument));
                break;
            case "when":
                Transitions.Add(ReadTransition(words));
                break;
            default:
                state.Tracks.Add(ReadTrack(words));
                break;
        }
        return state;
    }

    /// <summary>Reads "when PARAMETER=VALUE [from=STATE] STATE".</summary>
    static Transition ReadTransition(string[] words)
    {
        string[] condition = words[1].Split('=');
        bool hasFrom = words.Length > 3;
        string from = hasFrom ? words[2].Split('=')[1] : "";
        string to = words[^1];
        float value = condition[1] switch
        {
            "true" => 1,
            "false" => 0,
            var number => ParseNumber(number),
        };
        return new Transition(from, condition[0], value, to);
    }

    /// <summary>Reads "PATH PROPERTY KEYFRAME KEYFRAME …".</summary>
    static Track ReadTrack(string[] words)
    {
        Keyframe[] keys = [.. words[2..].Select(ReadKeyframe).OrderBy(k => k.Time)];
        string? text = Array.Find(keys, static k => k.Text != null).Text;
        bool hasTextsAndNumbers = text != null && Array.Exists(keys, static k => k.Text == null);
        if (hasTextsAndNumbers)
            throw new FormatException($"\"{text}\" is not a number, but other values of this track are");
        return new Track(words[0], words[1], keys);
    }

    /// <summary>Reads "state NAME loop|once SECONDS [layer=N] [next=STATE]".</summary>
    AnimationState AddState(string[] words)
    {
        AnimationState state = new(words[1])
        {
            Loops = words[2] == "loop",
            Seconds = Math.Max(0.001f, ParseNumber(words[3])),
        };
        foreach (string[] option in words[4..].Select(w => w.Split('=')))
        {
            if (option[0] == "layer")
                state.Layer = (int)ParseNumber(option[1]);
            else if (option[0] == "next")
                state.Next = option[1];
            else
                throw new FormatException($"unknown option {option[0]}");
        }
        States[state.Name] = state;
        if (InitialState == "")
            InitialState = state.Name;
        return state;
    }

    /// <summary>
    /// Reads "TIME:VALUE" or "TIME:VALUE~EASE". A value is a colour, true or false, up to four numbers, or a text.
    /// </summary>
    static Keyframe ReadKeyframe(string word)
    {
        int colon = word.IndexOf(':');
        string[] valueAndEase = word[(colon + 1)..].Split('~');
        string value = valueAndEase[0];
        Ease ease = valueAndEase.Length > 1 ? Enum.Parse<Ease>(valueAndEase[1], true) : Ease.InOutQuad;
        float time = ParseNumber(word[..colon]);
        return TryReadNumbers(value, out Vector4 numbers)
            ? new Keyframe(time, numbers, Text: null, ease)
            : new Keyframe(time, Value: default, value, ease);
    }

    /// <summary>Returns false for a text. Anything else is expressed in numbers.</summary>
    static bool TryReadNumbers(string value, out Vector4 numbers)
    {
        numbers = default;
        if (value.StartsWith('#') && Color.TryParseHex(value, out Color color))
        {
            numbers = color.ToVector();
            return true;
        }
        if (value is "true" or "false")
        {
            numbers = new Vector4(value == "true" ? 1 : 0);
            return true;
        }
        string[] parts = value.Split(',');
        for (int i = 0; i < parts.Length; i++)
        {
            bool isNumber = float.TryParse(parts[i], NumberStyles.Float, CultureInfo.InvariantCulture, out float part);
            if (!isNumber)
                return false;
            numbers[i] = part;
        }
        // A single number counts for all, so that "scale 0:2" enlarges both width and height.
        if (parts.Length == 1)
            numbers = new Vector4(numbers.X);
        return true;
    }

    static float ParseNumber(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
