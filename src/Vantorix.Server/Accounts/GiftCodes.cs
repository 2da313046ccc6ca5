using System.ComponentModel.DataAnnotations;
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>Contents of a gift code: a title, and amounts by item.</summary>
public sealed class Gift
{
    [Required]
    public string Title { get; set; } = "";

    [JsonPropertyName("Goods")]
    [Amounts, Givable]
    public Dictionary<RewardType, int> Items { get; set; } = [];

    /// <summary>Whether only the first player who enters the code receives it.</summary>
    [JsonPropertyName("Once")]
    public bool IsSingleUse { get; set; }

    /// <summary>Last day on which the code is valid.</summary>
    [JsonPropertyName("Until")]
    public DateOnly? LastDay { get; set; }
}

/// <summary>Gift codes from the operator's file. Case is ignored.</summary>
public sealed class GiftCodes() : Dictionary<string, Gift>(StringComparer.OrdinalIgnoreCase);
