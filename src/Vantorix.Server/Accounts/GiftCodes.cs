using System.ComponentModel.DataAnnotations;

namespace Vantorix.Server;

/// <summary>Contents of a gift code: a title, and amounts by item.</summary>
public sealed class Gift
{
    [Required]
    public string Title { get; set; } = "";

    [Amounts, Givable]
    public Dictionary<TypeRewardAll, int> Goods { get; set; } = [];

    /// <summary>Whether only the first player who enters the code receives it.</summary>
    public bool Once { get; set; }

    /// <summary>Last day on which the code is valid.</summary>
    public DateOnly? Until { get; set; }
}

/// <summary>Gift codes from the operator's file. Case is ignored.</summary>
public sealed class GiftCodes() : Dictionary<string, Gift>(StringComparer.OrdinalIgnoreCase);
