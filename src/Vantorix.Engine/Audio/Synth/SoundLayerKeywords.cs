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
        ["pitch"] = CreateGlideKeyword((l, v) => l.Pitch = v),
        ["tune"] = CreateGlideKeyword((l, v) => l.TuneSemitones = v),
        ["lowpass"] = CreateGlideKeyword((l, v) => l.Lowpass = v),
        ["highpass"] = CreateGlideKeyword((l, v) => l.Highpass = v),
        ["bandpass"] = CreateGlideKeyword((l, v) => l.Bandpass = v),
        ["index"] = CreateGlideKeyword((l, v) => l.ModulationDepth = v),
        ["gain"] = CreateNumberKeyword((l, v) => l.Gain = v),
        ["attack"] = CreateNumberKeyword((l, v) => l.Attack = Math.Max(v, 0.0005f)),
        ["hold"] = CreateNumberKeyword((l, v) => l.Hold = v),
        ["decay"] = CreateNumberKeyword((l, v) => l.Decay = Math.Max(v, 0.001f)),
        ["sustain"] = CreateNumberKeyword((l, v) => l.SustainLevel = v),
        ["release"] = CreateNumberKeyword((l, v) => l.Release = Math.Max(v, 0.001f)),
        ["q"] = CreateNumberKeyword((l, v) => l.Resonance = Math.Max(v, 0.1f)),
        ["fm"] = CreateNumberKeyword((l, v) => l.ModulationRatio = v),
        ["duty"] = CreateNumberKeyword((l, v) => l.PulseWidth = Math.Clamp(v, 0.05f, 0.95f)),
        ["unison"] = CreateNumberKeyword((l, v) => l.UnisonVoiceCount = Math.Clamp((int)v, 1, 9)),
        ["detune"] = CreateNumberKeyword((l, v) => l.DetuneCents = v),
        ["width"] = CreateNumberKeyword((l, v) => l.StereoWidth = v),
        ["pan"] = CreateNumberKeyword((l, v) => l.Pan = v),
        ["drive"] = CreateNumberKeyword((l, v) => l.Distortion = v),
        ["vibrato"] = CreatePairKeyword(
            (l, rate, depth) =>
            {
                l.VibratoRate = rate;
                l.VibratoDepth = depth;
            }
        ),
        ["tremolo"] = CreatePairKeyword(
            (l, rate, depth) =>
            {
                l.TremoloRate = rate;
                l.TremoloDepth = depth;
            }
        ),
        ["at"] = (1, static (l, v) => TryParseList(v[0], Numbers.TryParse, out l.StartTimes)),
        ["melody"] = (1, static (l, v) => TryParseList(v[0], MusicNotes.TryParseNote, out l.Melody)),
    };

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
