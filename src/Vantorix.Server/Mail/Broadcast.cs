using System.ComponentModel.DataAnnotations;
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>A mail message from the server's operator.</summary>
public class OperatorMail
{
    [Required, StringLength(MailMessage.MaxTitleLength)]
    public string Title { get; set; } = "";

    [Required, StringLength(MailMessage.MaxTextLength)]
    public string Text { get; set; } = "";

    [JsonPropertyName("Goods")]
    [Amounts(CanBeEmpty = true), Givable]
    public Dictionary<MailItem, int> Items { get; set; } = [];

    [WebPage]
    public string Link { get; set; } = "";

    public MailMessage ToMailMessage() =>
        new()
        {
            Title = Title,
            Text = Text,
            Items = [.. Items.Keys],
            ItemAmounts = [.. Items.Values],
            Link = Link,
        };
}

/// <summary>
/// A message to all players. Its id marks it as read for each of them, so a new message needs a new id.
/// </summary>
public sealed class Broadcast : OperatorMail
{
    [Required]
    public string Id { get; set; } = "";
}

/// <summary>Messages from the operator to all players.</summary>
public sealed class Broadcasts : List<Broadcast>;
