using System.Xml;

namespace Vantorix.Engine;

/// <summary>An XML element of a template or a record. Knows its file and line for error messages.</summary>
sealed class TemplateNode(string file, int line, string name)
{
    static readonly XmlReaderSettings Settings = new()
    {
        IgnoreComments = true,
        IgnoreWhitespace = true,
        IgnoreProcessingInstructions = true,
        DtdProcessing = DtdProcessing.Prohibit,
        XmlResolver = null,
    };

    public string Name { get; } = name;
    public List<(string Name, string Value)> Attributes { get; } = [];
    public List<TemplateNode> Children { get; } = [];

    /// <summary>Returns the value of an attribute, or null if it is missing.</summary>
    public string? this[string attribute]
    {
        get
        {
            foreach ((string name, string value) in Attributes)
            {
                if (name == attribute)
                    return value;
            }
            return null;
        }
    }

    /// <summary>Returns null if the file does not exist or is not valid XML.</summary>
    public static TemplateNode? Load(string path)
    {
        string file = path + ".xml";
        using Stream? stream = Assets.Open(file);
        if (stream == null)
            return null;
        try
        {
            using XmlReader reader = XmlReader.Create(stream, Settings);
            reader.MoveToContent();
            return Read(reader, file);
        }
        catch (XmlException error)
        {
            DataErrors.Add($"{file}:{error.LineNumber}: {error.Message}");
            return null;
        }
    }

    static TemplateNode Read(XmlReader reader, string file)
    {
        TemplateNode node = new(file, ((IXmlLineInfo)reader).LineNumber, reader.LocalName);
        bool isEmpty = reader.IsEmptyElement;
        while (reader.MoveToNextAttribute())
            node.Attributes.Add((reader.LocalName, reader.Value));
        if (isEmpty)
            return node;
        while (reader.Read() && reader.NodeType != XmlNodeType.EndElement)
        {
            if (reader.NodeType == XmlNodeType.Element)
                node.Children.Add(Read(reader, file));
            else
                node.ReportError($"unexpected text: \"{reader.Value.Trim()}\"");
        }
        return node;
    }

    public void ReportError(string message) => DataErrors.Add($"{file}:{line}: {message}");
}

/// <summary>An attribute of an XML element, or a single value from an attribute that contains several.</summary>
readonly record struct TemplateAttribute(TemplateNode Node, string Name, string Text)
{
    public void ReportError(string message) => Node.ReportError($"{Name}=\"{Text}\": {message}");
}
