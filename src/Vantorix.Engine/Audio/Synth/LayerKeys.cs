/*
 * Turns the words of a layer's description into changes to a Layer. One table gives the wave for a
 * name; the other pairs each keyword with a value count and a setter. A caller looks up a keyword,
 * takes that many values and passes them to the setter, which parses them, writes to the layer and
 * returns whether they were valid. The setters index their values without checking the count, so
 * the span must hold at least that many.
 */
namespace Vantorix.Engine;

/// <summary>The keywords that may follow a wave, each with its number of values.</summary>
static class LayerKeys
{
    /// <summary>Sets the values that follow a keyword. Returns false when one of them is invalid.</summary>
    public delegate bool Setter(Layer layer, ReadOnlySpan<string> values);

    /// <summary>
    /// Lookup is case-sensitive, so "saw" is found but "Saw" is not.
    /// </summary>
    public static readonly Dictionary<string, Wave> Waves = new()
    {
        ["sine"] = Wave.Sine,
        ["triangle"] = Wave.Triangle,
        ["saw"] = Wave.Saw,
        ["square"] = Wave.Square,
        ["noise"] = Wave.Noise,
    };

    /// <summary>
    /// Numbers out of range are limited here, not rejected: "unison 20" gives 9, and "unison 2.9"
    /// gives 2 because the cast drops the fraction. The lower limits on attack, decay and release
    /// turn zero or negative input into a small positive time, since Layer.Envelope divides by all
    /// three.
    /// </summary>
    public static readonly Dictionary<string, (int Values, Setter Set)> All = new()
    {
        ["pitch"] = SlideKey((l, v) => l.Pitch = v),
        ["tune"] = SlideKey((l, v) => l.Tune = v),
        ["lowpass"] = SlideKey((l, v) => l.Lowpass = v),
        ["highpass"] = SlideKey((l, v) => l.Highpass = v),
        ["bandpass"] = SlideKey((l, v) => l.Bandpass = v),
        ["index"] = SlideKey((l, v) => l.FmIndex = v),
        ["gain"] = NumberKey((l, v) => l.Gain = v),
        ["attack"] = NumberKey((l, v) => l.Attack = Math.Max(v, 0.0005f)),
        ["hold"] = NumberKey((l, v) => l.Hold = v),
        ["decay"] = NumberKey((l, v) => l.Decay = Math.Max(v, 0.001f)),
        ["sustain"] = NumberKey((l, v) => l.Sustain = v),
        ["release"] = NumberKey((l, v) => l.Release = Math.Max(v, 0.001f)),
        ["q"] = NumberKey((l, v) => l.Q = Math.Max(v, 0.1f)),
        ["fm"] = NumberKey((l, v) => l.FmRatio = v),
        ["duty"] = NumberKey((l, v) => l.Duty = Math.Clamp(v, 0.05f, 0.95f)),
        ["unison"] = NumberKey((l, v) => l.Unison = Math.Clamp((int)v, 1, 9)),
        ["detune"] = NumberKey((l, v) => l.Detune = v),
        ["width"] = NumberKey((l, v) => l.Width = v),
        ["pan"] = NumberKey((l, v) => l.Pan = v),
        ["drive"] = NumberKey((l, v) => l.Drive = v),
        ["vibrato"] = PairKey(
            (l, rate, depth) =>
            {
                l.VibratoRate = rate;
                l.VibratoDepth = depth;
            }
        ),
        ["tremolo"] = PairKey(
            (l, rate, depth) =>
            {
                l.TremoloRate = rate;
                l.TremoloDepth = depth;
            }
        ),
        ["at"] = (1, static (l, v) => TryParseList(v[0], Numbers.TryParse, out l.StartTimes)),
        ["melody"] = (1, static (l, v) => TryParseList(v[0], Notes.TryParseNote, out l.Melody)),
    };

    /// <summary>
    /// The layer keeps its earlier value when the text is not a number.
    /// </summary>
    static (int, Setter) NumberKey(Action<Layer, float> set) =>
        (
            1,
            (layer, values) =>
            {
                bool isValid = Numbers.TryParse(values[0], out float number);
                if (isValid)
                    set(layer, number);
                return isValid;
            }
        );

    static (int, Setter) PairKey(Action<Layer, float, float> set) =>
        (
            2,
            (layer, values) =>
            {
                // The single & runs both parses even if the first fails, so that the compiler sees
                // both numbers assigned before they are used below.
                bool isValid =
                    Numbers.TryParse(values[0], out float first) & Numbers.TryParse(values[1], out float second);
                if (isValid)
                    set(layer, first, second);
                return isValid;
            }
        );

    /// <summary>
    /// Slide.Parse signals invalid text with null, which leaves the layer unchanged.
    /// </summary>
    static (int, Setter) SlideKey(Action<Layer, Slide> set) =>
        (
            1,
            (layer, values) =>
            {
                Slide? slide = Slide.Parse(values[0]);
                if (slide != null)
                    set(layer, slide);
                return slide != null;
            }
        );

    /// <summary>
    /// Func cannot have an out parameter, so the parsers passed to TryParseList need this type.
    /// </summary>
    delegate bool Reader<T>(string text, out T value);

    /// <summary>
    /// Reads a list written as one word, such as "0,0.25,0.5" for three start times. It stops at
    /// the first invalid entry, but the array has been assigned by then, even when the result is
    /// false.
    /// </summary>
    static bool TryParseList<T>(string text, Reader<T> read, out T[] list)
    {
        // Split returns at least one entry, so the array is never empty; empty text reaches the
        // parser as one empty entry.
        string[] parts = text.Split(',');
        list = new T[parts.Length];
        for (int i = 0; i < parts.Length; i++)
        {
            if (!read(parts[i], out list[i]))
                return false;
        }
        return true;
    }
}
