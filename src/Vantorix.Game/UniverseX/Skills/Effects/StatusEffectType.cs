using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>The status effects that skills can leave on enemies. See <see cref="StatusEffect"/>.</summary>
public enum StatusEffectType
{
    [JsonStringEnumMemberName("FREEZE")]
    Freeze,

    [JsonStringEnumMemberName("WIND")]
    Wind,

    [JsonStringEnumMemberName("BURN")]
    Burn,

    [JsonStringEnumMemberName("ZAP")]
    Zap,

    [JsonStringEnumMemberName("WOUND")]
    Wound,

    /// <summary>Not used any more: enemies ignore it.</summary>
    [JsonStringEnumMemberName("WEAKEN")]
    Weaken,

    [JsonStringEnumMemberName("POISON")]
    Poison,
}
