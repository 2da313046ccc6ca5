namespace Vantorix.Game;

/// <summary>What a server has to hear for good: kept until it has, through a cut line and a restart. It must count each report once.</summary>
/// <param name="send">Says whether it was heard.</param>
sealed class UntoldReports<T>(string key, Action<T, Action<bool>> send) where T : class
{
    string[] Kept
    {
        get => MGEncryptedData.GetString(key).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        set
        {
            MGEncryptedData.SetString(key, string.Join(' ', value));
            MGEncryptedData.Save(false);
        }
    }

    public int Count => Kept.Length;

    public void Keep(T report) => Kept = [.. Kept, Write(report)];

    static string Write(T report) => Convert.ToBase64String(Messages.Pack(report));

    static T Read(string kept) => Messages.Unpack<T>(Convert.FromBase64String(kept));

    /// <summary>For what goes on for as long as the server is away: it is summed up, and in the end the oldest is given up.</summary>
    /// <param name="join">Adds it to one that waits, if they belong together.</param>
    public void Sum(T report, Predicate<T> join)
    {
        const int Most = 60;
        string[] kept = Kept;
        // The first may have been heard already, without an answer.
        for (int i = 1; i < kept.Length; i++)
        {
            T waiting = Read(kept[i]);
            if (!join(waiting))
                continue;
            kept[i] = Write(waiting);
            Kept = kept;
            return;
        }
        Kept = [.. kept.TakeLast(Most - 1), Write(report)];
    }

    public void Add(T report)
    {
        Keep(report);
        Tell(static () => { });
    }

    /// <summary>One after the other; what cannot be told now waits.</summary>
    public void Tell(Action done)
    {
        if (Kept is not [var first, ..])
        {
            done();
            return;
        }
        send(Read(first), isHeard =>
        {
            if (!isHeard)
            {
                done();
                return;
            }
            Kept = [.. Kept.Where(report => report != first)];
            Tell(done);
        });
    }
}
