using System.ComponentModel.DataAnnotations;
using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Offers that the operator has scheduled. Those that he leaves out follow the usual calendar.</summary>
public sealed class OperatorOffers
{
    public GreatSale? Sale { get; set; }
    public SkinOffer? Skin { get; set; }
    public LentShip? Lent { get; set; }
}

/// <summary>
/// An offer for some days by the server's clock, and for players in the listed countries. Without a list it is for
/// everybody.
/// </summary>
public abstract class TimedOffer
{
    [Required]
    public DateOnly? From { get; set; }

    [Range(1, 60)]
    public int Days { get; set; } = 7;

    [Countries]
    public string[] Countries { get; set; } = [];

    [JsonIgnore]
    public DateTime Begins => From!.Value.ToDateTime(default, DateTimeKind.Utc);

    [JsonIgnore]
    public DateTime Ends => Begins.AddDays(Days);

    public bool IsFor(string country, DateTime utcNow) =>
        utcNow >= Begins
        && utcNow < Ends
        && (Countries.Length == 0 || Countries.Contains(country, StringComparer.OrdinalIgnoreCase));
}

/// <summary>Goods of the big sale. The numeric values are part of the protocol.</summary>
public enum SaleKind
{
    Crystals = 1,
    Chests = 2,
    Tickets = 3,
    Stones = 5,
    Coins = 6,
    Pieces = 15,
}

public sealed class GreatSale : TimedOffer
{
    [Required]
    public SaleKind? Kind { get; set; }
}

/// <summary>Skin of the week: the ship, the number of its skin, and the price in crystals.</summary>
public sealed class SkinOffer : TimedOffer
{
    [Range(2, 14)]
    public int Ship { get; set; }

    [Range(1, 4)]
    public int Skin { get; set; } = 1;

    [Range(0, 10_000)]
    public int Crystals { get; set; } = 50;
}

/// <summary>A ship for rent, with the price in crystals for an hour and for a day.</summary>
public sealed class LentShip : TimedOffer
{
    [Range(4, 10)]
    public int Ship { get; set; }

    [Range(0, 10_000)]
    public int Hour { get; set; } = 10;

    [Range(0, 10_000)]
    public int Day { get; set; } = 60;
}
