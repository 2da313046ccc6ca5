namespace Vantorix.Engine;

/// <summary>
/// A value that may glide: "880", "880>440" over the whole sound, "880>440:0.05" within 0.05 s. It glides
/// exponentially, as ears hear it, or linearly if one of the values is not above 0.
/// </summary>
sealed class GlidingValue
{
    /// <summary>A value between two glides, or at the start or the end.</summary>
    /// <param name="GlideSeconds">
    /// How long the glide to this value takes. Null for an equal share of the whole sound.
    /// </param>
    readonly record struct Point(float Value, float? GlideSeconds);

    readonly Point[] points;

    GlidingValue(Point[] points) => this.points = points;

    public static readonly GlidingValue Zero = new([new Point(0, GlideSeconds: null)]);

    /// <summary>Returns null if the text has another form.</summary>
    public static GlidingValue? Parse(string text)
    {
        List<Point> points = [];
        foreach (string word in text.Split('>'))
        {
            string[] valueAndTime = word.Split(':');
            if (!TryParseValue(valueAndTime[0], out float value))
                return null;
            float? glideSeconds = null;
            bool hasTime = valueAndTime.Length == 2;
            if (hasTime)
            {
                // Nothing glides to the first value, so it has no time.
                bool isFirst = points.Count == 0;
                if (isFirst || !Numbers.TryParse(valueAndTime[1], out float seconds))
                    return null;
                // A negative time counts as none.
                glideSeconds = seconds >= 0 ? seconds : null;
            }
            points.Add(new Point(value, glideSeconds));
        }
        return new GlidingValue([.. points]);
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

    public bool IsConstant => points.Length == 1;

    /// <summary>Returns the value at a time in a sound of this length, both in seconds.</summary>
    public float Evaluate(float time, float length)
    {
        float equalShare = length / Math.Max(1, points.Length - 1);
        for (int i = 1; i < points.Length; i++)
        {
            float glideSeconds = points[i].GlideSeconds ?? equalShare;
            if (time < glideSeconds)
                return Interpolate(points[i - 1].Value, points[i].Value, time / glideSeconds);
            time -= glideSeconds;
        }
        return points[^1].Value;
    }

    static float Interpolate(float from, float to, float progress) =>
        from > 0 && to > 0 ? from * MathF.Pow(to / from, progress) : from + (to - from) * progress;
}
