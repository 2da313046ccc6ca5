using System.Globalization;

namespace Vantorix.Server;

/// <summary>A tour lasts an hour, and the next one begins an hour later.</summary>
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

/// <summary>What real players have done in a tour. Made-up ones are added whenever somebody asks.</summary>
public sealed class ClanTour : IShared
{
    public int number;
    public Dictionary<string, ClanTourRecordUser> flyers = [];

    /// <summary>Wins stay with the clan for which they were flown.</summary>
    public Dictionary<int, int> wins = [];

    public List<ClanTourHistoryUser> prizes = [];
    public bool isPaid;
}

/// <summary>The tours that are not paid yet.</summary>
public sealed class ClanToursOpen : IShared
{
    public List<int> tours = [];

    /// <summary>The last one that was paid: its boards are shown until the next begins.</summary>
    public int? paid;
}

/// <summary>By this a tour knows its flyer again when he makes an account.</summary>
public sealed class ClanTourist
{
    public string tour = "";
}
