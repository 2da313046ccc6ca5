using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>The techs of the tech tree. The stored names are part of save keys.</summary>
public enum TechId
{
    [JsonStringEnumMemberName("SHIP_DAMAGE")]
    ShipDamage = 0,

    [JsonStringEnumMemberName("DRONE_DAMAGE")]
    DroneDamage = 1,

    [JsonStringEnumMemberName("MAX_ENERGY")]
    MaxEnergy = 2,

    /// <summary>The twin power of ships acts more often.</summary>
    [JsonStringEnumMemberName("POWER_OF_REVIVAL")]
    TwinPower = 3,

    /// <summary>Hits crack the armour of enemies more often.</summary>
    [JsonStringEnumMemberName("CRITICAL_RATE")]
    CriticalRate = 4,

    /// <summary>Enemies with cracked armour take more damage.</summary>
    [JsonStringEnumMemberName("CRITICAL_DAMAGE")]
    CriticalDamage = 5,

    /// <summary>Some hits on the ship do nothing.</summary>
    [JsonStringEnumMemberName("REFLECTION")]
    Deflection = 6,

    /// <summary>The captain's skills are stronger.</summary>
    [JsonStringEnumMemberName("EXP_BUFFER")]
    CaptainsSchool = 7,

    /// <summary>Merged ships drop more often.</summary>
    [JsonStringEnumMemberName("CALL_OF_CAPTAIN")]
    CaptainsCall = 8,

    /// <summary>The ship sometimes keeps its firepower when it loses a life.</summary>
    [JsonStringEnumMemberName("MAINTAIN_ATTACK")]
    LastingAttack = 9,
}
