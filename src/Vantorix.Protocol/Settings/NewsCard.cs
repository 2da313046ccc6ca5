using System.ComponentModel.DataAnnotations;
using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>
/// News from the operator, who runs the server, such as his website, his next evening of matches, or another game of
/// his. He writes the cards in a file, where some properties have shorter names.
/// </summary>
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

    [JsonPropertyName("Page")]
    [WebPage]
    public string Url { get; set; } = "";

    /// <summary>The first day on which the card is shown, by the server's clock.</summary>
    [JsonPropertyName("From")]
    public DateOnly? FirstDay { get; set; }

    /// <summary>The last day on which the card is shown, by the server's clock.</summary>
    [JsonPropertyName("Until")]
    public DateOnly? LastDay { get; set; }

    /// <summary>
    /// Chance in percent that the card is shown after a battle when it is its turn. With 0 it only appears in the list.
    /// </summary>
    [JsonPropertyName("Chance")]
    [Range(0, 100)]
    public int ChancePercent { get; set; } = 100;

    /// <summary>How often a player sees the card after battles on one day; 0 for no limit.</summary>
    [JsonPropertyName("ADay")]
    [Range(0, 1000)]
    public int MaxShownPerDay { get; set; }

    /// <summary>How often a player sees the card after battles in total; 0 for no limit.</summary>
    [JsonPropertyName("InAll")]
    [Range(0, 1000)]
    public int MaxShownInTotal { get; set; }

    /// <summary>Whether the card is in the list that opens from the home screen.</summary>
    [JsonPropertyName("InList")]
    public bool IsInList { get; set; } = true;

    public NewsCard WithPicture(string picture)
    {
        NewsCard copy = (NewsCard)MemberwiseClone();
        copy.Picture = picture;
        return copy;
    }

    public bool IsShownOn(DateOnly day)
    {
        bool hasBegun = FirstDay == null || day >= FirstDay;
        bool hasEnded = LastDay != null && day > LastDay;
        return hasBegun && !hasEnded;
    }
}

/// <summary>News cards in the order in which they take turns.</summary>
public sealed class NewsCards : List<NewsCard>;
