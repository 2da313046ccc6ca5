using System.ComponentModel.DataAnnotations;
using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Offers that the operator has scheduled. Those that he leaves out follow the usual calendar.</summary>
public sealed class OperatorOffers
{
    [JsonPropertyName("Sale")]
    public BigSale? BigSale { get; set; }

    [JsonPropertyName("Skin")]
    public SkinOffer? SkinOffer { get; set; }

    [JsonPropertyName("Lent")]
    public ShipRental? ShipRental { get; set; }
}

/// <summary>
/// An offer for some days by the server's clock, and for players in the listed countries. Without a list it is for
/// everybody.
/// </summary>
public abstract class TimedOffer
{
    [JsonPropertyName("From")]
    [Required]
    public DateOnly? FirstDay { get; set; }

    [JsonPropertyName("Days")]
    [Range(1, 60)]
    public int DayCount { get; set; } = 7;

    [Countries]
    public string[] Countries { get; set; } = [];

    [JsonIgnore]
    public DateTime Start => FirstDay!.Value.ToDateTime(default, DateTimeKind.Utc);

    [JsonIgnore]
    public DateTime End => Start.AddDays(DayCount);

    public bool IsFor(string country, DateTime utcNow) =>
        utcNow >= Start
        && utcNow < End
        && (Countries.Length == 0 || Countries.Contains(country, StringComparer.OrdinalIgnoreCase));
}

/// <summary>Goods of the big sale. The numeric values are part of the protocol.</summary>
public enum SaleGoods
{
    Crystals = 1,

    [JsonStringEnumMemberName("Chests")]
    MythicalChests = 2,

    [JsonStringEnumMemberName("Tickets")]
    DroneTickets = 3,

    [JsonStringEnumMemberName("Stones")]
    EvolveStones = 5,

    [JsonStringEnumMemberName("Coins")]
    EventCoins = 6,

    [JsonStringEnumMemberName("Pieces")]
    ShipPieces = 15,
}

public sealed class BigSale : TimedOffer
{
    [JsonPropertyName("Kind")]
    [Required]
    public SaleGoods? Goods { get; set; }
}

/// <summary>The skin of the week.</summary>
public sealed class SkinOffer : TimedOffer
{
    [Range(2, 14)]
    public int Ship { get; set; }

    [Range(1, 4)]
    public int Skin { get; set; } = 1;

    [JsonPropertyName("Crystals")]
    [Range(0, 10_000)]
    public int CrystalPrice { get; set; } = 50;
}

/// <summary>A ship for rent, by the hour or by the day.</summary>
public sealed class ShipRental : TimedOffer
{
    [Range(4, 10)]
    public int Ship { get; set; }

    [JsonPropertyName("Hour")]
    [Range(0, 10_000)]
    public int CrystalsPerHour { get; set; } = 10;

    [JsonPropertyName("Day")]
    [Range(0, 10_000)]
    public int CrystalsPerDay { get; set; } = 60;
}
