using System.Collections;
using System.Collections.Concurrent;
using MessagePack;

namespace Vantorix.Protocol;

/// <summary>
/// Reads and writes values of one type. It works by reflection. Generated code would be faster, but would delay the
/// first message of each kind.
/// </summary>
abstract class ValueFormat
{
    const int MaxDepth = 32;
    const int MaxItems = 10_000;

    static readonly ConcurrentDictionary<Type, ValueFormat> FormatsByType = [];

    public abstract void Write(ref MessagePackWriter writer, object? value);

    /// <summary>Returns null for nil. The member that holds the value then keeps its default.</summary>
    public abstract object? Read(ref MessagePackReader reader);

    public static ValueFormat GetFormat(Type type) => FormatsByType.GetOrAdd(type, CreateFormat);

    static ValueFormat CreateFormat(Type type)
    {
        if (Nullable.GetUnderlyingType(type) is { } valueType)
            return GetFormat(valueType);
        if (type.IsEnum)
            return new EnumFormat(type);
        if (SimpleFormats.ByType.TryGetValue(type, out ValueFormat? simple))
            return simple;
        if (type.IsArray)
            return new ListFormat(type.GetElementType()!, toArray: true);
        Type? genericType = type.IsGenericType ? type.GetGenericTypeDefinition() : null;
        if (genericType == typeof(List<>))
            return new ListFormat(type.GenericTypeArguments[0], toArray: false);
        if (genericType == typeof(Dictionary<,>) && type.GenericTypeArguments[0] == typeof(string))
            return new DictionaryFormat(type);
        return new RecordFormat(type);
    }

    /// <summary>Limits nesting. No valid message is nested this deeply.</summary>
    protected static void EnterLevel(ref MessagePackReader reader)
    {
        if (++reader.Depth > MaxDepth)
            throw new MessagePackSerializationException("the values are nested too deeply");
    }

    /// <summary>
    /// Limits the number of items. An empty item takes one byte in a message, but far more memory once it is read.
    /// </summary>
    protected static int CheckItemCount(int items) =>
        items <= MaxItems ? items : throw new MessagePackSerializationException("the list is too long");
}

delegate void WriteValue<T>(ref MessagePackWriter writer, T value);
delegate T ReadValue<T>(ref MessagePackReader reader);

/// <summary>
/// Formats of numbers, texts and bools. Infinite numbers and NaN are read as 0, because they would break sums and
/// files.
/// </summary>
static class SimpleFormats
{
    public static readonly Dictionary<Type, ValueFormat> ByType = new()
    {
        [typeof(int)] = new Format<int>(static (ref w, v) => w.Write(v), static (ref r) => r.ReadInt32()),
        [typeof(long)] = new Format<long>(static (ref w, v) => w.Write(v), static (ref r) => r.ReadInt64()),
        [typeof(short)] = new Format<short>(static (ref w, v) => w.Write(v), static (ref r) => r.ReadInt16()),
        [typeof(byte)] = new Format<byte>(static (ref w, v) => w.Write(v), static (ref r) => r.ReadByte()),
        [typeof(bool)] = new Format<bool>(static (ref w, v) => w.Write(v), static (ref r) => r.ReadBoolean()),
        [typeof(float)] = new Format<float>(
            static (ref w, v) => w.Write(v),
            static (ref r) => r.ReadSingle() is var number && float.IsFinite(number) ? number : 0
        ),
        [typeof(double)] = new Format<double>(
            static (ref w, v) => w.Write(v),
            static (ref r) => r.ReadDouble() is var number && double.IsFinite(number) ? number : 0
        ),
        [typeof(string)] = new Format<string>(static (ref w, v) => w.Write(v), static (ref r) => r.ReadString()!),
    };

    sealed class Format<T>(WriteValue<T> write, ReadValue<T> read) : ValueFormat
    {
        public override void Write(ref MessagePackWriter writer, object? value)
        {
            if (value == null)
                writer.WriteNil();
            else
                write(ref writer, (T)value);
        }

        public override object? Read(ref MessagePackReader reader) => reader.TryReadNil() ? null : read(ref reader);
    }
}

/// <summary>Format of enums. Writes the numeric value, never the name.</summary>
sealed class EnumFormat(Type type) : ValueFormat
{
    public override void Write(ref MessagePackWriter writer, object? value)
    {
        if (value == null)
            writer.WriteNil();
        else
            writer.Write(Convert.ToInt64(value));
    }

    public override object? Read(ref MessagePackReader reader) =>
        reader.TryReadNil() ? null : Enum.ToObject(type, reader.ReadInt64());
}

/// <summary>
/// Format of lists and arrays. Leaves out null items, so that no loop over a list has to check for them.
/// </summary>
sealed class ListFormat(Type itemType, bool toArray) : ValueFormat
{
    readonly Type listType = typeof(List<>).MakeGenericType(itemType);

    public override void Write(ref MessagePackWriter writer, object? value)
    {
        if (value is not IList items)
        {
            writer.WriteNil();
            return;
        }
        ValueFormat format = GetFormat(itemType);
        writer.WriteArrayHeader(items.Count);
        for (int i = 0; i < items.Count; i++)
            format.Write(ref writer, items[i]);
    }

    public override object? Read(ref MessagePackReader reader)
    {
        if (reader.TryReadNil())
            return null;
        EnterLevel(ref reader);
        ValueFormat format = GetFormat(itemType);
        IList items = (IList)Activator.CreateInstance(listType)!;
        for (int itemsLeft = CheckItemCount(reader.ReadArrayHeader()); itemsLeft > 0; itemsLeft--)
        {
            object? item = format.Read(ref reader);
            // A number or bool cannot be null, so it gets its default.
            if (item == null && itemType.IsValueType)
                item = Activator.CreateInstance(itemType);
            if (item != null)
                items.Add(item);
        }
        reader.Depth--;
        if (!toArray)
            return items;
        Array array = Array.CreateInstance(itemType, items.Count);
        items.CopyTo(array, 0);
        return array;
    }
}

/// <summary>
/// Format of dictionaries with texts as keys. Leaves out null values, as <see cref="ListFormat"/> does.
/// </summary>
sealed class DictionaryFormat(Type dictionaryType) : ValueFormat
{
    readonly Type valueType = dictionaryType.GenericTypeArguments[1];

    public override void Write(ref MessagePackWriter writer, object? value)
    {
        if (value is not IDictionary entries)
        {
            writer.WriteNil();
            return;
        }
        ValueFormat format = GetFormat(valueType);
        writer.WriteMapHeader(entries.Count);
        foreach (DictionaryEntry entry in entries)
        {
            writer.Write((string)entry.Key);
            format.Write(ref writer, entry.Value);
        }
    }

    public override object? Read(ref MessagePackReader reader)
    {
        if (reader.TryReadNil())
            return null;
        EnterLevel(ref reader);
        ValueFormat format = GetFormat(valueType);
        IDictionary entries = (IDictionary)Activator.CreateInstance(dictionaryType)!;
        for (int entriesLeft = CheckItemCount(reader.ReadMapHeader()); entriesLeft > 0; entriesLeft--)
        {
            string key = reader.ReadString() ?? "";
            object? value = format.Read(ref reader);
            if (value != null)
                entries[key] = value;
        }
        reader.Depth--;
        return entries;
    }
}
