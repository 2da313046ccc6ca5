using System.ComponentModel.DataAnnotations;

namespace Vantorix.Protocol;

/// <summary>News from the operator, such as his website, his next evening of matches, or another game of his.</summary>
public sealed class NewsCard
{
    [Required]
    public string Id { get; set; } = "";

    [Required, StringLength(60)]
    public string Title { get; set; } = "";

    [StringLength(400)]
    public string Text { get; set; } = "";

    /// <summary>Name of a file next to the operator's settings. Games receive a hash of its content instead.</summary>
    public string Picture { get; set; } = "";

    [WebPage]
    public string Page { get; set; } = "";

    /// <summary>First and last day, by the server's clock.</summary>
    public DateOnly? From { get; set; }
    public DateOnly? Until { get; set; }

    /// <summary>
    /// Chance in percent that the card is shown after a battle when it is its turn. With 0 it only appears in the list.
    /// </summary>
    [Range(0, 100)]
    public int Chance { get; set; } = 100;

    /// <summary>How often a player sees the card after battles, per day and in total; 0 for no limit.</summary>
    [Range(0, 1000)]
    public int ADay { get; set; }

    [Range(0, 1000)]
    public int InAll { get; set; }

    /// <summary>Whether the card is in the list that opens from the home screen.</summary>
    public bool InList { get; set; } = true;

    public NewsCard With(string picture)
    {
        NewsCard other = (NewsCard)MemberwiseClone();
        other.Picture = picture;
        return other;
    }

    public bool IsOn(DateOnly day) => day >= (From ?? day) && day <= (Until ?? day);
}

/// <summary>News cards in the order in which they take turns.</summary>
public sealed class NewsCards : List<NewsCard>;
