using System.Globalization;
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>Times of a clan tour. It lasts an hour, and the next one begins an hour after its end.</summary>
/// <param name="Number">Counts the tours, and with them periods of two hours, from the beginning of 1970.</param>
public readonly record struct ClanTourTimes(int Number)
{
    const long Hour = 3_600_000;

    public static ClanTourTimes At(long time) => new((int)(time / (2 * Hour)));

    public long Start => Number * 2 * Hour;
    public long End => Start + Hour;
    public long NextTourStart => Start + 2 * Hour;

    public bool IsRunningAt(long time) => time >= Start && time < End;

    public string Key => "clantour-" + Number.ToString(CultureInfo.InvariantCulture);
}

/// <summary>
/// What real players have achieved in a tour. Results of simulated ones are calculated when they are needed.
/// </summary>
public sealed class ClanTour : ISharedRecord
{
    [JsonPropertyName("number")]
    public int Number;

    [JsonPropertyName("flyers")]
    public Dictionary<string, ClanTourPlayerScore> ScoresByPlayer = [];

    /// <summary>Wins by clan. They stay with the clan for which they were won.</summary>
    [JsonPropertyName("wins")]
    public Dictionary<int, int> WinsByClan = [];

    [JsonPropertyName("prizes")]
    public List<ClanTourPrize> Prizes = [];

    [JsonPropertyName("isPaid")]
    public bool IsPaid;
}

/// <summary>Tours that have not been paid yet, and the last one that was.</summary>
[StoredAs("ClanToursOpen")]
public sealed class UnpaidClanTours : ISharedRecord
{
    [JsonPropertyName("tours")]
    public List<int> TourNumbers = [];

    /// <summary>Its leaderboards are shown until the next one begins.</summary>
    [JsonPropertyName("paid")]
    public int? LastPaidTour;
}
