namespace Vantorix.Server;

/// <summary>A made-up player: always the same one for the same seed and number.</summary>
public sealed partial class Rival
{
    /// <summary>As boards and cards show him.</summary>
    public required UserScore Card { get; init; }

    /// <summary>From 0 to 1: how good, and how often in the game.</summary>
    public required double Skill { get; init; }

    /// <summary>A number of his own, to let him differ from others of his skill.</summary>
    public required int Number { get; init; }

    public string Id => Card.k;
    public string Name => Card.n;

    public static string IdOf(int number) => SocialDoor.MadeUp + number.ToString("000", System.Globalization.CultureInfo.InvariantCulture);

    public static bool IsOne(string id) => id.StartsWith(SocialDoor.MadeUp, StringComparison.Ordinal);

    /// <summary>
    /// His points in a competition: they grow while it runs, at his own hours, and end between almost nothing and
    /// <paramref name="most"/>. The same question always has the same answer.
    /// </summary>
    public long PointsAt(DateTime now, DateTime begin, DateTime end, long most, string competition = "")
    {
        if (now <= begin)
            return 0;
        double passed = Math.Min(1, (now - begin) / (end - begin));
        double form = 0.7 + 0.3 * Chance(competition, 0);
        const int Visits = 24;
        int done = 0;
        for (int visit = 0; visit < Visits; visit++)
        {
            if ((visit + Chance(competition, visit + 1)) / Visits <= passed)
                done++;
        }
        return (long)(most * Math.Pow(Skill, 2) * form * done / Visits);
    }

    /// <summary>From 0 to 1, for good, for everything that is drawn once for him.</summary>
    public double Chance(string what, int turn = 0)
    {
        uint hash = 2166136261;
        foreach (char letter in what)
            hash = (hash ^ letter) * 16777619;
        hash = (hash ^ (uint)Number) * 16777619;
        hash = (hash ^ (uint)turn) * 16777619;
        hash ^= hash >> 15;
        hash *= 2246822519;
        hash ^= hash >> 13;
        return hash / (double)uint.MaxValue;
    }
}
