using System.ComponentModel.DataAnnotations;
using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Places in the game that can link to help from the operator.</summary>
public enum GuidePlace
{
    Level,
    Endless,
    Clan,
    ClanBattle,
}

/// <summary>A web page, often with a video, on which the operator explains something.</summary>
public sealed class GuidePage
{
    [Required]
    public GuidePlace? Place { get; set; }

    /// <summary>Campaign level; 0 for all other places.</summary>
    [JsonPropertyName("Level")]
    [Range(0, CampaignLevels.Count)]
    public int CampaignLevel { get; set; }

    [JsonPropertyName("Page")]
    [Required, WebPage]
    public string Url { get; set; } = "";
}

public sealed class GuidePages : List<GuidePage>
{
    /// <summary>Returns the page for a place; empty if there is none.</summary>
    public string FindUrl(GuidePlace place, int level = 0) =>
        Find(page => page.Place == place && page.CampaignLevel == level)?.Url ?? "";
}
