using System.Globalization;

namespace Vantorix.Engine;

/// <summary>
/// A value that depends on another, such as "0:1 10:5 20:5~Step" in a data file. Each point has a position, a value and
/// optionally the ease that leads to it, which is linear by default. Before the first and after the last point the
/// value stays constant.
/// </summary>
public sealed class Curve
{
    /// <summary>An ease that keeps the previous value until the point is reached.</summary>
    const string Step = "Step";

    readonly record struct Key(float At, float Value, Ease? Ease);

    readonly Key[] keys;

    static Curve() => TemplateValues.Register(Parse);

    Curve(Key[] keys) => this.keys = keys;

    public static Curve Constant(float value) => new([new Key(0, value, null)]);

    public static Curve Parse(string text)
    {
        Key[] keys = [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Read)];
        for (int i = 1; i < keys.Length; i++)
        {
            if (keys[i].At <= keys[i - 1].At)
                throw new FormatException("the points of the curve are not in ascending order");
        }
        return keys.Length > 0 ? new Curve(keys) : throw new FormatException("the curve has no points");
    }

    static Key Read(string word)
    {
        string[] parts = word.Split('~');
        Ease? ease =
            parts.Length == 1 ? Ease.Linear
            : parts[1] == Step ? null
            : Enum.Parse<Ease>(parts[1], ignoreCase: true);
        return parts[0].Split(':') is [var at, var value]
            ? new Key(
                float.Parse(at, CultureInfo.InvariantCulture),
                float.Parse(value, CultureInfo.InvariantCulture),
                ease
            )
            : throw new FormatException($"\"{word}\" is not a point of a curve; write TIME:VALUE");
    }

    public float At(float t)
    {
        int next = 0;
        while (next < keys.Length && keys[next].At <= t)
            next++;
        if (next == 0)
            return keys[0].Value;
        Key from = keys[next - 1];
        if (next == keys.Length || keys[next].Ease is not { } ease)
            return from.Value;
        return from.Value + (keys[next].Value - from.Value) * Eases.At(ease, (t - from.At) / (keys[next].At - from.At));
    }
}
