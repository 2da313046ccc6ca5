namespace Vantorix.Engine;

/// <summary>The keywords that may follow a wave, each with its number of values.</summary>
static class LayerKeys
{
    /// <summary>Sets the values that follow a keyword. Returns false when one of them is invalid.</summary>
    public delegate bool Setter(Layer layer, ReadOnlySpan<string> values);

    public static readonly Dictionary<string, Wave> Waves = new()
    {
        ["sine"] = Wave.Sine,
        ["triangle"] = Wave.Triangle,
        ["saw"] = Wave.Saw,
        ["square"] = Wave.Square,
        ["noise"] = Wave.Noise,
    };

    public static readonly Dictionary<string, (int Values, Setter Set)> All = new()
    {
        ["pitch"] = Glide((l, v) => l.Pitch = v),
        ["tune"] = Glide((l, v) => l.Tune = v),
        ["lowpass"] = Glide((l, v) => l.Lowpass = v),
        ["highpass"] = Glide((l, v) => l.Highpass = v),
        ["bandpass"] = Glide((l, v) => l.Bandpass = v),
        ["index"] = Glide((l, v) => l.FmIndex = v),
        ["gain"] = Number((l, v) => l.Gain = v),
        ["attack"] = Number((l, v) => l.Attack = Math.Max(v, 0.0005f)),
        ["hold"] = Number((l, v) => l.Hold = v),
        ["decay"] = Number((l, v) => l.Decay = Math.Max(v, 0.001f)),
        ["sustain"] = Number((l, v) => l.Sustain = v),
        ["release"] = Number((l, v) => l.Release = Math.Max(v, 0.001f)),
        ["q"] = Number((l, v) => l.Q = Math.Max(v, 0.1f)),
        ["fm"] = Number((l, v) => l.FmRatio = v),
        ["duty"] = Number((l, v) => l.Duty = Math.Clamp(v, 0.05f, 0.95f)),
        ["unison"] = Number((l, v) => l.Unison = Math.Clamp((int)v, 1, 9)),
        ["detune"] = Number((l, v) => l.Detune = v),
        ["width"] = Number((l, v) => l.Width = v),
        ["pan"] = Number((l, v) => l.Pan = v),
        ["drive"] = Number((l, v) => l.Drive = v),
        ["vibrato"] = Pair(
            (l, rate, depth) =>
            {
                l.VibratoRate = rate;
                l.VibratoDepth = depth;
            }
        ),
        ["tremolo"] = Pair(
            (l, rate, depth) =>
            {
                l.TremoloRate = rate;
                l.TremoloDepth = depth;
            }
        ),
        ["at"] = (1, static (l, v) => TryList(v[0], Numbers.TryParse, out l.StartTimes)),
        ["melody"] = (1, static (l, v) => TryList(v[0], Notes.TryNote, out l.Melody)),
    };

    static (int, Setter) Number(Action<Layer, float> set) =>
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

    static (int, Setter) Pair(Action<Layer, float, float> set) =>
        (
            2,
            (layer, values) =>
            {
                bool isValid =
                    Numbers.TryParse(values[0], out float first) & Numbers.TryParse(values[1], out float second);
                if (isValid)
                    set(layer, first, second);
                return isValid;
            }
        );

    static (int, Setter) Glide(Action<Layer, Slide> set) =>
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

    delegate bool Reader<T>(string text, out T value);

    static bool TryList<T>(string text, Reader<T> read, out T[] list)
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
