using System.ComponentModel.DataAnnotations;

namespace Vantorix.Protocol;

/// <summary>Where a game has a way to the operator's help.</summary>
public enum GuidePlace { Level, Endless, Clan, ClanBattle }

/// <summary>A page, often with a film, on which the operator shows how something is done.</summary>
public sealed class GuidePage
{
    [Required]
    public GuidePlace? Place { get; set; }

    /// <summary>Of the campaign; 0 in all other places.</summary>
    [Range(0, 180)]
    public int Level { get; set; }

    [Required, WebPage]
    public string Page { get; set; } = "";
}

public sealed class GuidePages : List<GuidePage>
{
    /// <summary>Empty where there is none.</summary>
    public string Of(GuidePlace place, int level = 0) => Find(one => one.Place == place && one.Level == level)?.Page ?? "";
}
