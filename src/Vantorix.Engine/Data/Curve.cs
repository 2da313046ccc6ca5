using System.Globalization;

namespace Vantorix.Engine;

/// <summary>
/// A value that depends on another, such as "0:1 10:5 20:5~Step" in a data file. Each point has a position, a value and
/// optionally the ease that leads to it, which is linear by default. Before the first and after the last point the
/// value stays constant.
/// </summary>
public sealed class Curve
{
    /// <summary>Written in place of an ease for a point that has none.</summary>
    const string Step = "Step";

    /// <summary>A point of the curve. Without an ease, the value before it is kept until it is reached.</summary>
    readonly record struct Key(float Position, float Value, Ease? Ease);

    readonly Key[] keys;

    static Curve() => TemplateValues.Register(Parse);

    Curve(Key[] keys) => this.keys = keys;

    public static Curve Constant(float value) => new([new Key(0, value, null)]);

    public static Curve Parse(string text)
    {
        Key[] keys = [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(ReadKey)];
        for (int i = 1; i < keys.Length; i++)
        {
            if (keys[i].Position <= keys[i - 1].Position)
                throw new FormatException("the points of the curve are not in ascending order");
        }
        return keys.Length > 0 ? new Curve(keys) : throw new FormatException("the curve has no points");
    }

    static Key ReadKey(string word)
    {
        string[] pointAndEase = word.Split('~');
        Ease? ease = Ease.Linear;
        if (pointAndEase.Length > 1)
            ease = pointAndEase[1] == Step ? null : Enum.Parse<Ease>(pointAndEase[1], ignoreCase: true);
        if (pointAndEase[0].Split(':') is not [var position, var value])
            throw new FormatException($"\"{word}\" is not a point of a curve; write POSITION:VALUE");
        return new Key(
            float.Parse(position, CultureInfo.InvariantCulture),
            float.Parse(value, CultureInfo.InvariantCulture),
            ease
        );
    }

    public float Evaluate(float position)
    {
        int next = 0;
        while (next < keys.Length && keys[next].Position <= position)
            next++;
        if (next == 0)
            return keys[0].Value;
        Key from = keys[next - 1];
        bool isAfterLast = next == keys.Length;
        if (isAfterLast || keys[next].Ease is not { } ease)
            return from.Value;
        Key to = keys[next];
        float progress = (position - from.Position) / (to.Position - from.Position);
        return from.Value + (to.Value - from.Value) * Easing.Evaluate(ease, progress);
    }
}
