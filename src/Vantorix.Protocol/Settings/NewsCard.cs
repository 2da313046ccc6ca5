using System.ComponentModel.DataAnnotations;

namespace Vantorix.Protocol;

/// <summary>Something that the operator has to show: his page, his next evening of matches, another game of his.</summary>
public sealed class NewsCard
{
    [Required]
    public string Id { get; set; } = "";

    [Required, StringLength(60)]
    public string Title { get; set; } = "";

    [StringLength(400)]
    public string Text { get; set; } = "";

    /// <summary>A file beside the operator's settings. Games know it by its content.</summary>
    public string Picture { get; set; } = "";

    [WebPage]
    public string Page { get; set; } = "";

    /// <summary>The first and the last day, by the server's clock.</summary>
    public DateOnly? From { get; set; }
    public DateOnly? Until { get; set; }

    /// <summary>After a battle where it has its turn it comes so often, in percent. 0 leaves it to the list.</summary>
    [Range(0, 100)]
    public int Chance { get; set; } = 100;

    /// <summary>How often one player sees it after battles, each day and in all; 0 is without end.</summary>
    [Range(0, 1000)]
    public int ADay { get; set; }

    [Range(0, 1000)]
    public int InAll { get; set; }

    /// <summary>It stands in the list that the home screen leads to.</summary>
    public bool InList { get; set; } = true;

    public NewsCard With(string picture)
    {
        NewsCard other = (NewsCard)MemberwiseClone();
        other.Picture = picture;
        return other;
    }

    public bool IsOn(DateOnly day) => day >= (From ?? day) && day <= (Until ?? day);
}

/// <summary>In the order in which they have their turn.</summary>
public sealed class NewsCards : List<NewsCard>;
