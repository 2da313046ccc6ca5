using System.Text;
using System.Text.Json;

namespace Vantorix.Server;

/// <summary>A value in one of the operator's files, with everything inside.</summary>
/// <param name="Name">Name before the value, or an empty text in a list.</param>
/// <param name="Line">The line in the file, for error messages.</param>
/// <param name="Text">The text, or the number as it was written.</param>
/// <param name="Children">The values in a list or object.</param>
sealed record SettingsNode(string Name, int Line, JsonTokenType Kind, string Text, List<SettingsNode> Children)
{
    static readonly JsonReaderOptions Lenient = new()
    {
        AllowTrailingCommas = true,
        CommentHandling = JsonCommentHandling.Skip,
    };

    /// <exception cref="SettingsError">The text is not valid JSON.</exception>
    public static SettingsNode Parse(string text)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(text);
        Utf8JsonReader json = new(bytes, Lenient);
        try
        {
            json.Read();
            SettingsNode root = ParseNode("", ref json, bytes);
            // Fails if anything follows.
            json.Read();
            return root;
        }
        catch (JsonException error)
        {
            int line = (int)(error.LineNumber ?? 0) + 1;
            // The message ends with a line number of its own, which counts from 0.
            string message = error.Message.Split(" LineNumber")[0];
            throw new SettingsError(line, message);
        }
    }

    /// <summary>Parses the value at which the reader stands, with everything inside.</summary>
    static SettingsNode ParseNode(string name, ref Utf8JsonReader json, byte[] bytes)
    {
        int line = 1 + bytes.AsSpan(0, (int)json.TokenStartIndex).Count((byte)'\n');
        string text = json.TokenType switch
        {
            JsonTokenType.String => json.GetString()!,
            JsonTokenType.Number => Encoding.ASCII.GetString(json.ValueSpan),
            _ => "",
        };
        SettingsNode node = new(name, line, json.TokenType, text, []);
        if (node.Kind is not (JsonTokenType.StartObject or JsonTokenType.StartArray))
            return node;
        while (json.Read() && json.TokenType is not (JsonTokenType.EndObject or JsonTokenType.EndArray))
        {
            string childName = "";
            if (json.TokenType == JsonTokenType.PropertyName)
            {
                childName = json.GetString()!.Trim();
                json.Read();
            }
            node.Children.Add(ParseNode(childName, ref json, bytes));
        }
        return node;
    }
}
