using System.ComponentModel.DataAnnotations;

namespace Vantorix.Server;

/// <summary>A letter of the operator.</summary>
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

    public Inbox ToInbox() => new() { title = Title, text = Text, itemsType = [.. Goods.Keys], itemsAmount = [.. Goods.Values], linkAttach = Link };
}

/// <summary>One for all players. Who has read that id has read the letter.</summary>
public sealed class Circular : OperatorLetter
{
    [Required]
    public string Id { get; set; } = "";
}

/// <summary>Letters to all players.</summary>
public sealed class Circulars : List<Circular>;
