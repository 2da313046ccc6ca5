namespace Vantorix.Game;

/// <summary>
/// Queue of reports that must reach the server. They are stored until it has confirmed them, even if the connection
/// fails or the game restarts. The server must ignore duplicates.
/// </summary>
/// <param name="key">The key under which the reports are stored.</param>
/// <param name="send">Sends a report, and calls back with whether the server has received it.</param>
sealed class ReportQueue<T>(string key, Action<T, Action<bool>> send)
    where T : class
{
    /// <summary>The encoded reports, oldest first.</summary>
    string[] StoredReports
    {
        get => SaveData.GetString(key).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        set
        {
            SaveData.SetString(key, string.Join(' ', value));
            SaveData.Save();
        }
    }

    public int Count => StoredReports.Length;

    /// <summary>Adds a report and sends all that are waiting.</summary>
    public void Add(T report)
    {
        Enqueue(report);
        SendAll(static () => { });
    }

    /// <summary>Adds a report, which waits for the next call of <see cref="SendAll"/>.</summary>
    public void Enqueue(T report) => StoredReports = [.. StoredReports, Encode(report)];

    /// <summary>
    /// Merges a report with a waiting one, or else adds it. This is for frequent reports, which would pile up while the
    /// server cannot be reached. When there are too many, the oldest is dropped.
    /// </summary>
    /// <param name="tryMerge">
    /// Receives a waiting report. If the new one belongs to it, the function adds the new values to it and returns
    /// true.
    /// </param>
    public void MergeOrEnqueue(T report, Predicate<T> tryMerge)
    {
        const int MaxReports = 60;
        string[] stored = StoredReports;
        // Skip the first report, because the server may already have it, and only the response was lost.
        for (int i = 1; i < stored.Length; i++)
        {
            T waiting = Decode(stored[i]);
            if (!tryMerge(waiting))
                continue;
            stored[i] = Encode(waiting);
            StoredReports = stored;
            return;
        }
        StoredReports = [.. stored.TakeLast(MaxReports - 1), Encode(report)];
    }

    /// <summary>Sends the reports one after the other. If one fails, the rest keeps waiting.</summary>
    public void SendAll(Action onDone)
    {
        if (StoredReports is not [var first, ..])
        {
            onDone();
            return;
        }
        send(
            Decode(first),
            isReceived =>
            {
                if (!isReceived)
                {
                    onDone();
                    return;
                }
                StoredReports = [.. StoredReports.Where(report => report != first)];
                SendAll(onDone);
            }
        );
    }

    static string Encode(T report) => Convert.ToBase64String(MessageFormat.Pack(report));

    static T Decode(string stored) => MessageFormat.Unpack<T>(Convert.FromBase64String(stored));
}
