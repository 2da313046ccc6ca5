using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Engine;

/// <summary>
/// Reads records, such as settings and tables, from the data folder. They are in XML, where the root element names the
/// class, or in JSON.
/// </summary>
static class DataRecords
{
    static readonly JsonSerializerOptions Json = new()
    {
        IncludeFields = true,
        PropertyNameCaseInsensitive = true,
        AllowTrailingCommas = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
    };
    static readonly JsonSerializerOptions StrictJson = new(Json)
    {
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    };

    /// <summary>The records that all callers share, by their path.</summary>
    static readonly Dictionary<string, object?> Loaded = [];

    /// <summary>
    /// Whether unknown members in a JSON file are errors, as in the data check. The game itself ignores them.
    /// </summary>
    public static bool IsStrict { get; set; }

    static DataRecords() => Assets.DataFolderChanged += Loaded.Clear;

    /// <summary>
    /// Returns the instance that all callers share. Changes to it last for the run and are never written to the file.
    /// </summary>
    public static object? LoadShared(string path, Type type)
    {
        if (!Loaded.TryGetValue(path, out object? record))
        {
            record = LoadCopy(path, type);
            Loaded[path] = record;
        }
        return type.IsInstanceOfType(record) ? record : null;
    }

    /// <summary>Reads the file anew each time. Returns null if there is none.</summary>
    public static object? LoadCopy(string path, Type type)
    {
        if (Assets.Exists(path + ".xml"))
            return TemplateNode.Load(path) is { } node ? FromElement(node, type) : null;
        return Assets.ReadText(path + ".json") is { } text ? FromJson(text, path, type) : null;
    }

    public static object? FromElement(TemplateNode node, Type type)
    {
        // Records use the same format as components in templates, but do not belong to an object.
        if (TemplateTypes.Find(node.Name, type) is { } recordType)
            return new ValueReader(owner: null).ReadRecord(recordType, node, skip: null)?.Make(parts: default);
        node.ReportError($"{node.Name} is not a known type of {type.Name}");
        return null;
    }

    static object? FromJson(string text, string path, Type type)
    {
        try
        {
            return JsonSerializer.Deserialize(text, type, IsStrict ? StrictJson : Json);
        }
        catch (JsonException error)
        {
            DataErrors.Add(
                $"{path}.json:{error.LineNumber + 1}: cannot read {error.Path} of {type.Name}: {error.Message.Split(" Path:")[0]}"
            );
            return null;
        }
    }
}
