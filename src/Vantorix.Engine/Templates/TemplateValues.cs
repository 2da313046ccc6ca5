using System.Globalization;
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Vantorix.Engine;

/// <summary>Texts of a template as values. Other parts of the engine add their own types.</summary>
public static class TemplateValues
{
    static readonly Dictionary<Type, Func<string, object?>> Parsers = new()
    {
        [typeof(string)] = text => text,
        [typeof(int)] = text => int.Parse(text, CultureInfo.InvariantCulture),
        [typeof(long)] = text => long.Parse(text, CultureInfo.InvariantCulture),
        [typeof(float)] = text => Number(text),
        [typeof(double)] = text => double.Parse(text, CultureInfo.InvariantCulture),
        [typeof(bool)] = text => bool.Parse(text),
        [typeof(Vector2)] = text => Numbers(text) is [var x, var y] ? new Vector2(x, y) : throw new FormatException(),
        [typeof(Vector4)] = text => Numbers(text) is [var x, var y, var z, var w] ? new Vector4(x, y, z, w) : throw new FormatException(),
        [typeof(Color)] = text => Color.TryHex(text, out Color color) ? color : throw new FormatException(),
    };

    public static void Register<T>(Func<string, T?> parse) => Parsers[typeof(T)] = text => parse(text);

    public static object? Parse(string text, Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type.IsEnum)
            return Enum.Parse(type, text, ignoreCase: true);
        // A type registers its own parser when it is first used.
        if (!Parsers.ContainsKey(type))
            RuntimeHelpers.RunClassConstructor(type.TypeHandle);
        if (Parsers.TryGetValue(type, out Func<string, object?>? parse))
            return parse(text);
        if (TemplateTypes.ElementOf(type) is { } element)
            return TemplateTypes.ListOf(type, element, [.. Items(text, element).Select(item => Parse(item, element))]);
        throw new ArgumentException($"no template can set a {type.Name}");
    }

    /// <summary>Points are kept apart by blanks, since they hold commas themselves.</summary>
    static string[] Items(string text, Type element) =>
        text.Split(element == typeof(Vector2) || element == typeof(Vector4) ? ' ' : ',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    static float[] Numbers(string text) => [.. text.Split(',').Select(Number)];
}
