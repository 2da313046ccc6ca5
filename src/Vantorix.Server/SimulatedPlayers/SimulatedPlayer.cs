namespace Vantorix.Server;

/// <summary>A simulated player. The same seed and number always produce the same one.</summary>
public sealed partial class SimulatedPlayer
{
    /// <summary>His card, as leaderboards and profiles show it.</summary>
    public required PlayerCard Card { get; init; }

    /// <summary>From 0 to 1. Decides how good he is and how often he plays.</summary>
    public required double Skill { get; init; }

    /// <summary>Unique number, which makes him differ from others of similar skill.</summary>
    public required int Number { get; init; }

    public string Id => Card.Id;
    public string Name => Card.Name;

    public static string CreateId(int number) =>
        SocialProtocol.SimulatedPlayerPrefix
        + number.ToString("000", System.Globalization.CultureInfo.InvariantCulture);

    public static bool IsSimulated(string id) =>
        id.StartsWith(SocialProtocol.SimulatedPlayerPrefix, StringComparison.Ordinal);

    /// <summary>
    /// Returns his points in a competition. They grow while it runs, and end between almost nothing and
    /// <paramref name="maxPoints"/>, in proportion to the square of his skill. The same arguments always give the same
    /// result.
    /// </summary>
    public long CalculatePoints(DateTime now, DateTime start, DateTime end, long maxPoints, string competition = "")
    {
        const int Visits = 24;
        if (now <= start)
            return 0;
        double passedPart = Math.Min(1, (now - start) / (end - start));
        double form = 0.7 + 0.3 * GetStableRandom(competition, 0);
        // He wins the points in visits that are spread over the competition.
        int visitsDone = 0;
        for (int visit = 0; visit < Visits; visit++)
        {
            double time = (visit + GetStableRandom(competition, visit + 1)) / Visits;
            if (time <= passedPart)
                visitsDone++;
        }
        return (long)(maxPoints * Math.Pow(Skill, 2) * form * visitsDone / Visits);
    }

    /// <summary>
    /// Does the same for a competition in which skill does not matter, because all players in it are about equally
    /// good.
    /// </summary>
    public long CalculatePointsAmongEquals(
        DateTime now,
        DateTime start,
        DateTime end,
        double maxPoints,
        string competition
    )
    {
        // CalculatePoints multiplies by the square of the skill, so divide by it first.
        long maxPointsBeforeSkill = (long)(maxPoints / Math.Pow(Skill, 2));
        return CalculatePoints(now, start, end, maxPointsBeforeSkill, competition);
    }

    /// <summary>
    /// Returns a number from 0 to 1 that seems random, but is always the same for this player and these arguments.
    /// </summary>
    /// <param name="index">Gives different numbers for the same seed.</param>
    public double GetStableRandom(string seed, int index = 0)
    {
        // An FNV-1a hash, mixed once more so that similar texts give very different numbers.
        uint hash = 2166136261;
        foreach (char character in seed)
            hash = (hash ^ character) * 16777619;
        hash = (hash ^ (uint)Number) * 16777619;
        hash = (hash ^ (uint)index) * 16777619;
        hash ^= hash >> 15;
        hash *= 2246822519;
        hash ^= hash >> 13;
        return hash / (double)uint.MaxValue;
    }
}
