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

    public void Keep(T report) => Kept = [.. Kept, Convert.ToBase64String(Messages.Pack(report))];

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
        send(Messages.Unpack<T>(Convert.FromBase64String(first)), isHeard =>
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
