using System.Globalization;

namespace Vantorix.Server;

/// <summary>Times of a clan tour. It lasts an hour, and the next one begins an hour after its end.</summary>
public readonly record struct TourHours(int Number)
{
    const long Hour = 3_600_000;

    public static TourHours At(long time) => new((int)(time / (2 * Hour)));

    public long Begin => Number * 2 * Hour;
    public long End => Begin + Hour;
    public long Next => Begin + 2 * Hour;

    public bool IsOn(long time) => time >= Begin && time < End;

    public string Key => "clantour-" + Number.ToString(CultureInfo.InvariantCulture);
}

/// <summary>
/// What real players have achieved in a tour. Results of simulated ones are calculated when they are needed.
/// </summary>
public sealed class ClanTour : IShared
{
    public int number;
    public Dictionary<string, ClanTourRecordUser> flyers = [];

    /// <summary>Wins by clan. They stay with the clan for which they were won.</summary>
    public Dictionary<int, int> wins = [];

    public List<ClanTourHistoryUser> prizes = [];
    public bool isPaid;
}

/// <summary>Tours that have not been paid yet.</summary>
public sealed class ClanToursOpen : IShared
{
    public List<int> tours = [];

    /// <summary>The last tour that was paid. Its leaderboards are shown until the next one begins.</summary>
    public int? paid;
}

/// <summary>
/// Links a player to his tour, so that <see cref="Store.Move"/> also replaces his id there when he creates an account.
/// </summary>
public sealed class ClanTourist
{
    public string tour = "";
}
