using System.Globalization;
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Vantorix.Engine;

/// <summary>Converts text from data files to values. Other parts of the engine register their own types.</summary>
public static class TemplateValues
{
    /// <param name="Read">Converts a text to a value of the type.</param>
    /// <param name="AssetExists">
    /// For types of assets: whether there is one with the name that the text contains.
    /// </param>
    sealed record Parser(Func<string, object?> Read, Func<string, bool>? AssetExists = null);

    static readonly Dictionary<Type, Parser> Parsers = new()
    {
        [typeof(string)] = new(text => text),
        [typeof(int)] = new(text => int.Parse(text, CultureInfo.InvariantCulture)),
        [typeof(long)] = new(text => long.Parse(text, CultureInfo.InvariantCulture)),
        [typeof(float)] = new(text => ParseNumber(text)),
        [typeof(double)] = new(text => double.Parse(text, CultureInfo.InvariantCulture)),
        [typeof(bool)] = new(text => bool.Parse(text)),
        [typeof(Vector2)] = new(text =>
            ParseNumbers(text) is [var x, var y] ? new Vector2(x, y) : throw new FormatException()
        ),
        [typeof(Vector4)] = new(text =>
            ParseNumbers(text) is [var x, var y, var z, var w] ? new Vector4(x, y, z, w) : throw new FormatException()
        ),
        [typeof(Color)] = new(text => Color.TryParseHex(text, out Color color) ? color : throw new FormatException()),
    };

    /// <summary>
    /// Registers a parser for a type. With <paramref name="assetExists"/>, a missing asset is reported along with the
    /// file and line that refer to it.
    /// </summary>
    public static void Register<T>(Func<string, T?> parse, Func<string, bool>? assetExists = null) =>
        Parsers[typeof(T)] = new(text => parse(text), assetExists);

    public static bool CanParse(Type type) =>
        type.IsEnum || Nullable.GetUnderlyingType(type) != null || Find(type) != null;

    public static object? Parse(string text, Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type.IsEnum)
            return Enum.Parse(type, text, ignoreCase: true);
        if (Find(type) is { } parser)
        {
            if (parser.AssetExists?.Invoke(text) == false)
                throw new FileNotFoundException($"there is no {type.Name} \"{text}\"");
            return parser.Read(text);
        }
        if (TemplateTypes.GetItemType(type) is not { } itemType)
            throw new ArgumentException($"a {type.Name} cannot be written as text");
        object?[] items = [.. SplitItems(text, itemType).Select(item => Parse(item, itemType))];
        return TemplateTypes.CreateList(type, itemType, items);
    }

    /// <summary>
    /// Returns the parser of a type, or null. A type registers its parser in its static constructor, which may not have
    /// run yet.
    /// </summary>
    static Parser? Find(Type type)
    {
        if (Parsers.TryGetValue(type, out Parser? parser) || type.IsPrimitive || type.ContainsGenericParameters)
            return parser;
        RuntimeHelpers.RunClassConstructor(type.TypeHandle);
        return Parsers.GetValueOrDefault(type);
    }

    /// <summary>
    /// Splits the text of a list. Vectors are separated by spaces, because they contain commas themselves.
    /// </summary>
    static string[] SplitItems(string text, Type itemType)
    {
        bool isVector = itemType == typeof(Vector2) || itemType == typeof(Vector4);
        char separator = isVector ? ' ' : ',';
        return text.Split(separator, StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
    }

    static float ParseNumber(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    static float[] ParseNumbers(string text) => [.. text.Split(',').Select(ParseNumber)];
}
