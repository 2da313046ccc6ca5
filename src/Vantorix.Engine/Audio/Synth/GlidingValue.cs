using System.Globalization;

namespace Vantorix.Engine;

/// <summary>
/// A value that may glide: "880", "880>440" over the whole sound, "880>440:0.05" within 0.05 s. It glides
/// exponentially, as ears hear it, or linearly if one of the values is not above 0.
/// </summary>
sealed class GlidingValue
{
    /// <summary>Stands for an equal share of the whole sound.</summary>
    const float EqualShare = -1;

    readonly float[] values;

    /// <summary>Seconds that lead to each value, or <see cref="EqualShare"/>.</summary>
    readonly float[] glideSeconds;

    GlidingValue(float[] values, float[] glideSeconds)
    {
        this.values = values;
        this.glideSeconds = glideSeconds;
    }

    public static readonly GlidingValue Zero = new([0], [0]);

    /// <summary>Returns null if the text has another form.</summary>
    public static GlidingValue? Parse(string text)
    {
        string[] steps = text.Split('>');
        float[] values = new float[steps.Length];
        float[] glideSeconds = new float[steps.Length];
        for (int i = 0; i < steps.Length; i++)
        {
            string[] valueAndTime = steps[i].Split(':');
            if (!TryParseValue(valueAndTime[0], out values[i]))
                return null;
            glideSeconds[i] = EqualShare;
            bool hasTime = valueAndTime.Length == 2;
            if (!hasTime)
                continue;
            // Nothing glides to the first value, so it has no time.
            bool isFirst = i == 0;
            if (isFirst || !Numbers.TryParse(valueAndTime[1], out glideSeconds[i]))
                return null;
        }
        return new GlidingValue(values, glideSeconds);
    }

    static bool TryParseValue(string text, out float value)
    {
        if (MusicNotes.TryParseNote(text, out int note))
        {
            value = MusicNotes.GetFrequency(note);
            return true;
        }
        return Numbers.TryParse(text, out value);
    }

    public bool IsConstant => values.Length == 1;

    /// <summary>Returns the value at a time in a sound of this length, both in seconds.</summary>
    public float Evaluate(float time, float length)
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
