using System.ComponentModel.DataAnnotations;
using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>What the operator sells for some days. What he leaves out runs by itself.</summary>
public sealed class OperatorOffers
{
    public GreatSale? Sale { get; set; }
    public SkinOffer? Skin { get; set; }
    public LentShip? Lent { get; set; }
}

/// <summary>Days by the server's clock, and whoever is in one of the countries; without any it is for everybody.</summary>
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
        utcNow >= Begins && utcNow < Ends && (Countries.Length == 0 || Countries.Contains(country, StringComparer.OrdinalIgnoreCase));
}

/// <summary>The packs of the great sale, by the numbers that games know.</summary>
public enum SaleKind { Crystals = 1, Chests = 2, Tickets = 3, Stones = 5, Coins = 6, Pieces = 15 }

public sealed class GreatSale : TimedOffer
{
    [Required]
    public SaleKind? Kind { get; set; }
}

/// <summary>The skin of the week: of which ship, which of its skins, and for how many crystals.</summary>
public sealed class SkinOffer : TimedOffer
{
    [Range(2, 14)]
    public int Ship { get; set; }

    [Range(1, 4)]
    public int Skin { get; set; } = 1;

    [Range(0, 10_000)]
    public int Crystals { get; set; } = 50;
}

/// <summary>A ship to try, and what an hour and a day of it cost in crystals.</summary>
public sealed class LentShip : TimedOffer
{
    [Range(4, 10)]
    public int Ship { get; set; }

    [Range(0, 10_000)]
    public int Hour { get; set; } = 10;

    [Range(0, 10_000)]
    public int Day { get; set; } = 60;
}
