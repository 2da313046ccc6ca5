using System.ComponentModel.DataAnnotations;

namespace Vantorix.Server;

/// <summary>What a code brings: a title, and amounts by name.</summary>
public sealed class Gift
{
    [Required]
    public string Title { get; set; } = "";

    [Amounts, Givable]
    public Dictionary<TypeRewardAll, int> Goods { get; set; } = [];

    /// <summary>Only the first who enters it has it.</summary>
    public bool Once { get; set; }

    /// <summary>The last day on which it works.</summary>
    public DateOnly? Until { get; set; }
}

/// <summary>The codes in the operator's file. Small and capital letters are the same.</summary>
public sealed class GiftCodes() : Dictionary<string, Gift>(StringComparer.OrdinalIgnoreCase);
