using System.Globalization;

namespace Vantorix.Engine;

/// <summary>
/// A value that may glide: "880", "880>440" over the whole sound, "880>440:0.05" within 0.05 s. It glides
/// exponentially, as ears hear it, or linearly if one of the values is not above 0.
/// </summary>
sealed class GlidingValue
{
    readonly float[] values;

    /// <summary>Seconds that lead to each value, or -1 for an equal share of the whole sound.</summary>
    readonly float[] glideSeconds;

    GlidingValue(float[] values, float[] times)
    {
        this.values = values;
        this.glideSeconds = times;
    }

    public static readonly GlidingValue Zero = new([0], [0]);

    public static GlidingValue? Parse(string text)
    {
        string[] steps = text.Split('>');
        float[] values = new float[steps.Length];
        float[] times = new float[steps.Length];
        for (int i = 0; i < steps.Length; i++)
        {
            string[] halves = steps[i].Split(':');
            if (!TryParseValue(halves[0], out values[i]))
                return null;
            times[i] = -1;
            if (halves.Length == 2 && (i == 0 || !Numbers.TryParse(halves[1], out times[i])))
                return null;
        }
        return new GlidingValue(values, times);
    }

    static bool TryParseValue(string text, out float value)
    {
        if (MusicNotes.TryParseNote(text, out int note))
        {
            value = MusicNotes.Frequency(note);
            return true;
        }
        return Numbers.TryParse(text, out value);
    }

    public bool IsConstant => values.Length == 1;

    public float At(float time, float length)
    {
        float defaultSpan = length / Math.Max(1, values.Length - 1);
        for (int i = 1; i < values.Length; i++)
        {
            float span = glideSeconds[i] >= 0 ? glideSeconds[i] : defaultSpan;
            if (time < span)
                return Interpolate(values[i - 1], values[i], time / span);
            time -= span;
        }
        return values[^1];
    }

    static float Interpolate(float a, float b, float t) => a > 0 && b > 0 ? a * MathF.Pow(b / a, t) : a + (b - a) * t;
}

static class Numbers
{
    public static bool TryParse(string text, out float number) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number) && float.IsFinite(number);
}
