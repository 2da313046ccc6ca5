namespace Vantorix.Engine;

/// <summary>The keywords that may follow a wave, each with its number of values.</summary>
static class SoundLayerKeywords
{
    /// <summary>
    /// Reads the values that follow a keyword into a layer. Returns false when one of them is invalid.
    /// </summary>
    public delegate bool Setter(SoundLayer layer, ReadOnlySpan<string> values);

    /// <summary>Reads one value of a list.</summary>
    delegate bool Reader<T>(string text, out T value);

    public static readonly Dictionary<string, Waveform> Waveforms = new()
    {
        ["sine"] = Waveform.Sine,
        ["triangle"] = Waveform.Triangle,
        ["saw"] = Waveform.Saw,
        ["square"] = Waveform.Square,
        ["noise"] = Waveform.Noise,
    };

    public static readonly Dictionary<string, (int ValueCount, Setter Set)> All = new()
    {
        ["pitch"] = GlideKeyword((l, v) => l.Pitch = v),
        ["tune"] = GlideKeyword((l, v) => l.TuneSemitones = v),
        ["lowpass"] = GlideKeyword((l, v) => l.Lowpass = v),
        ["highpass"] = GlideKeyword((l, v) => l.Highpass = v),
        ["bandpass"] = GlideKeyword((l, v) => l.Bandpass = v),
        ["index"] = GlideKeyword((l, v) => l.ModulationDepth = v),
        ["gain"] = NumberKeyword((l, v) => l.Gain = v),
        ["attack"] = NumberKeyword((l, v) => l.Attack = Math.Max(v, 0.0005f)),
        ["hold"] = NumberKeyword((l, v) => l.Hold = v),
        ["decay"] = NumberKeyword((l, v) => l.Decay = Math.Max(v, 0.001f)),
        ["sustain"] = NumberKeyword((l, v) => l.SustainLevel = v),
        ["release"] = NumberKeyword((l, v) => l.Release = Math.Max(v, 0.001f)),
        ["q"] = NumberKeyword((l, v) => l.Resonance = Math.Max(v, 0.1f)),
        ["fm"] = NumberKeyword((l, v) => l.ModulationRatio = v),
        ["duty"] = NumberKeyword((l, v) => l.PulseWidth = Math.Clamp(v, 0.05f, 0.95f)),
        ["unison"] = NumberKeyword((l, v) => l.UnisonVoiceCount = Math.Clamp((int)v, 1, 9)),
        ["detune"] = NumberKeyword((l, v) => l.DetuneCents = v),
        ["width"] = NumberKeyword((l, v) => l.StereoWidth = v),
        ["pan"] = NumberKeyword((l, v) => l.Pan = v),
        ["drive"] = NumberKeyword((l, v) => l.Distortion = v),
        ["vibrato"] = PairKeyword(
            (l, rate, depth) =>
            {
                l.VibratoRate = rate;
                l.VibratoDepth = depth;
            }
        ),
        ["tremolo"] = PairKeyword(
            (l, rate, depth) =>
            {
                l.TremoloRate = rate;
                l.TremoloDepth = depth;
            }
        ),
        ["at"] = (1, static (l, v) => TryParseList(v[0], Numbers.TryParse, out l.StartTimes)),
        ["melody"] = (1, static (l, v) => TryParseList(v[0], MusicNotes.TryParseNote, out l.Melody)),
    };

    static (int, Setter) NumberKeyword(Action<SoundLayer, float> set) =>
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

    static (int, Setter) PairKeyword(Action<SoundLayer, float, float> set) =>
        (
            2,
            (layer, values) =>
            {
                if (!Numbers.TryParse(values[0], out float first) || !Numbers.TryParse(values[1], out float second))
                    return false;
                set(layer, first, second);
                return true;
            }
        );

    static (int, Setter) GlideKeyword(Action<SoundLayer, GlidingValue> set) =>
        (
            1,
            (layer, values) =>
            {
                if (GlidingValue.Parse(values[0]) is not { } value)
                    return false;
                set(layer, value);
                return true;
            }
        );

    /// <summary>Reads values with commas between them.</summary>
    static bool TryParseList<T>(string text, Reader<T> read, out T[] list)
    {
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
