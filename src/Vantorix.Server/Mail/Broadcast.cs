using System.ComponentModel.DataAnnotations;

namespace Vantorix.Server;

/// <summary>A mail message from the server's operator.</summary>
public class OperatorLetter
{
    [Required, StringLength(Inbox.LongestTitle)]
    public string Title { get; set; } = "";

    [Required, StringLength(Inbox.LongestText)]
    public string Text { get; set; } = "";

    [Amounts(MayBeNone = true), Givable]
    public Dictionary<InboxItem, int> Goods { get; set; } = [];

    [WebPage]
    public string Link { get; set; } = "";

    public Inbox ToInbox() =>
        new()
        {
            title = Title,
            text = Text,
            itemsType = [.. Goods.Keys],
            itemsAmount = [.. Goods.Values],
            linkAttach = Link,
        };
}

/// <summary>
/// A message to all players. Its id marks it as read for each of them, so a new message needs a new id.
/// </summary>
public sealed class Broadcast : OperatorLetter
{
    [Required]
    public string Id { get; set; } = "";
}

/// <summary>Messages from the operator to all players.</summary>
public sealed class Circulars : List<Broadcast>;
