/*
 * Maps the words of a layer's line to code that checks their values and stores them in a
 * SoundLayer. SoundLineReader.ReadLayer looks up the first word in Waveforms, then each keyword in
 * All, and uses its ValueCount to cut out the values and to find the next keyword. The Create
 * methods wrap a plain assignment in the parsing that its kind of value needs, and a setter that
 * returns false makes the reader report the keyword and stop reading that line.
 */
namespace Vantorix.Engine;

/// <summary>
/// The keywords that may follow a wave, each with its number of values. data/Sounds/README.md explains them.
/// </summary>
static class SoundLayerKeywords
{
    /// <summary>
    /// Reads the values that follow a keyword into a layer. Returns false when one of them is invalid.
    /// </summary>
    public delegate bool Setter(SoundLayer layer, ReadOnlySpan<string> values);

    /// <summary>Reads one value of a list.</summary>
    delegate bool Reader<T>(string text, out T value);

    /// <summary>
    /// The first word of a line decides whether it describes a layer at all: ReadLayer returns null
    /// for a word that is not in here.
    /// </summary>
    public static readonly Dictionary<string, Waveform> Waveforms = new()
    {
        ["sine"] = Waveform.Sine,
        ["triangle"] = Waveform.Triangle,
        ["saw"] = Waveform.Saw,
        ["square"] = Waveform.Square,
        ["noise"] = Waveform.Noise,
    };

    /// <summary>
    /// In "square duty 0.25 vibrato 6 0.3", duty at index 1 takes one value, so the next keyword is
    /// at index 3. The lower limits on attack, decay and release keep the times by which the
    /// envelope divides above 0. Unison drops the fraction, so 2.9 gives 2 voices, and has at least
    /// 1, because a layer with no voices would be silent.
    /// </summary>
    public static readonly Dictionary<string, (int ValueCount, Setter Set)> All = new()
    {
        ["pitch"] = CreateGlideKeyword((layer, value) => layer.Pitch = value),
        ["tune"] = CreateGlideKeyword((layer, value) => layer.TuneSemitones = value),
        ["lowpass"] = CreateGlideKeyword((layer, value) => layer.Lowpass = value),
        ["highpass"] = CreateGlideKeyword((layer, value) => layer.Highpass = value),
        ["bandpass"] = CreateGlideKeyword((layer, value) => layer.Bandpass = value),
        ["index"] = CreateGlideKeyword((layer, value) => layer.ModulationDepth = value),
        ["gain"] = CreateNumberKeyword((layer, value) => layer.Gain = value),
        ["attack"] = CreateNumberKeyword((layer, value) => layer.Attack = Math.Max(value, 0.0005f)),
        ["hold"] = CreateNumberKeyword((layer, value) => layer.Hold = value),
        ["decay"] = CreateNumberKeyword((layer, value) => layer.Decay = Math.Max(value, 0.001f)),
        ["sustain"] = CreateNumberKeyword((layer, value) => layer.SustainLevel = value),
        ["release"] = CreateNumberKeyword((layer, value) => layer.Release = Math.Max(value, 0.001f)),
        ["q"] = CreateNumberKeyword((layer, value) => layer.Resonance = Math.Max(value, 0.1f)),
        ["fm"] = CreateNumberKeyword((layer, value) => layer.ModulationRatio = value),
        ["duty"] = CreateNumberKeyword((layer, value) => layer.PulseWidth = Math.Clamp(value, 0.05f, 0.95f)),
        ["unison"] = CreateNumberKeyword((layer, value) => layer.UnisonVoiceCount = Math.Clamp((int)value, 1, 9)),
        ["detune"] = CreateNumberKeyword((layer, value) => layer.DetuneCents = value),
        ["width"] = CreateNumberKeyword((layer, value) => layer.StereoWidth = value),
        ["pan"] = CreateNumberKeyword((layer, value) => layer.Pan = value),
        ["drive"] = CreateNumberKeyword((layer, value) => layer.Distortion = value),
        ["vibrato"] = CreatePairKeyword(
            (layer, rate, depth) =>
            {
                // The renderer skips vibrato unless the rate is above 0, whatever the depth.
                layer.VibratoRate = rate;
                layer.VibratoDepth = depth;
            }
        ),
        ["tremolo"] = CreatePairKeyword(
            (layer, rate, depth) =>
            {
                // A depth of 0.4 makes the volume swing between 1 and 0.6 of the envelope. A rate
                // of 0 turns it off.
                layer.TremoloRate = rate;
                layer.TremoloDepth = depth;
            }
        ),
        ["at"] = (1, static (layer, values) => TryParseList(values[0], Numbers.TryParse, out layer.StartTimes)),
        ["melody"] = (1, static (layer, values) => TryParseList(values[0], MusicNotes.TryParseNote, out layer.Melody)),
    };

    /// <summary>
    /// The setters index their values without a check, because the reader calls them only with as
    /// many as ValueCount says.
    /// </summary>
    static (int, Setter) CreateNumberKeyword(Action<SoundLayer, float> set) =>
        (
            1,
            (layer, values) =>
            {
                if (!Numbers.TryParse(values[0], out float number))
                    return false;
                set(layer, number);
                return true;
            }
        );

    static (int, Setter) CreatePairKeyword(Action<SoundLayer, float, float> set) =>
        (
            2,
            (layer, values) =>
            {
                // Both numbers are read before either is stored, so a bad second one leaves the
                // layer unchanged.
                if (!Numbers.TryParse(values[0], out float first) || !Numbers.TryParse(values[1], out float second))
                    return false;
                set(layer, first, second);
                return true;
            }
        );

    static (int, Setter) CreateGlideKeyword(Action<SoundLayer, GlidingValue> set) =>
        (
            1,
            (layer, values) =>
            {
                // A glide is a single word to the reader, and Parse returns null if it is invalid.
                if (GlidingValue.Parse(values[0]) is not { } value)
                    return false;
                set(layer, value);
                return true;
            }
        );

    /// <summary>Reads values with commas between them.</summary>
    static bool TryParseList<T>(string text, Reader<T> read, out T[] list)
    {
        // The list has to be one word, such as "0,0.1,0.25". Split returns at least one part, so a
        // layer never gets an empty list from here, and code that takes the maximum or last start
        // time relies on that.
        string[] parts = text.Split(',');
        list = new T[parts.Length];
        for (int i = 0; i < parts.Length; i++)
        {
            // The array is already in the layer's field by now, since the callers pass that field
            // as the out argument.
            if (!read(parts[i], out list[i]))
                return false;
        }
        return true;
    }
}
