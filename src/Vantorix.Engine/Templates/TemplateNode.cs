using System.Xml;
using System.Xml.Linq;

namespace Vantorix.Engine;

/// <summary>An element of a template file, with the place where it stands.</summary>
sealed class TemplateNode
{
    public required string Name { get; init; }
    public required int Line { get; init; }
    public required List<(string Name, string Value)> Attributes { get; init; }
    public required List<TemplateNode> Children { get; init; }

    public string? this[string attribute] => Attributes.Find(a => a.Name == attribute).Value;

    /// <summary>What a field was turned into the last time, so that it is read once.</summary>
    public Dictionary<string, object?> Constants { get; } = [];

    public static TemplateNode? Load(string path)
    {
        using Stream? stream = Assets.Open(path + ".xml");
        if (stream == null)
            return null;
        try
        {
            return From(XDocument.Load(stream, LoadOptions.SetLineInfo).Root!);
        }
        catch (XmlException error)
        {
            TemplateErrors.Add($"{path}.xml:{error.LineNumber}: {error.Message}");
            return null;
        }
    }

    static TemplateNode From(XElement element) => new()
    {
        Name = element.Name.LocalName,
        Line = ((IXmlLineInfo)element).LineNumber,
        Attributes = [.. element.Attributes().Select(a => (a.Name.LocalName, a.Value))],
        Children = [.. element.Elements().Select(From)],
    };
}

/// <summary>Each mistake in a template is said once; the rest of the file still loads.</summary>
public static class TemplateErrors
{
    static readonly HashSet<string> Said = [];

    public static IReadOnlyCollection<string> All => Said;

    internal static void Add(string line)
    {
        if (Said.Add(line))
            Log.Error(line);
    }
}
