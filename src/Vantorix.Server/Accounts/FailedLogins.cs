namespace Vantorix.Server;

/// <summary>
/// Counts wrong passwords. After too many, further logins are refused for some minutes. They are counted for each login
/// and network address, so that a stranger who guesses passwords does not lock out the owner of the account.
/// </summary>
sealed class FailedLogins
{
    const int MaxFailures = 10;
    static readonly TimeSpan LockoutPeriod = TimeSpan.FromMinutes(5);

    /// <summary>From this number of entries on, old ones are removed.</summary>
    const int CleanupThreshold = 10_000;

    readonly Dictionary<(string Login, string Address), (int Count, DateTime Since)> failures = [];

    public bool AreTooMany(string login, string address) => FindRecent((login, address)).Count >= MaxFailures;

    public void Add(string login, string address)
    {
        if (failures.Count >= CleanupThreshold)
            RemoveOld();
        (int count, DateTime since) = FindRecent((login, address));
        failures[(login, address)] = (count + 1, count == 0 ? Machine.UtcNow : since);
    }

    public void Forget(string login, string address) => failures.Remove((login, address));

    /// <summary>Forgets the failures from all addresses.</summary>
    public void ForgetAll(string login)
    {
        foreach ((string Login, string Address) key in failures.Keys.Where(key => key.Login == login).ToArray())
            failures.Remove(key);
    }

    /// <summary>Returns a count of 0 if the lockout period is over.</summary>
    (int Count, DateTime Since) FindRecent((string Login, string Address) key)
    {
        (int Count, DateTime Since) entry = failures.GetValueOrDefault(key);
        return IsOld(entry.Since) ? default : entry;
    }

    /// <summary>Also true for a time in the future, from before the machine's clock was corrected.</summary>
    static bool IsOld(DateTime since) => (Machine.UtcNow - since).Duration() > LockoutPeriod;

    void RemoveOld()
    {
        foreach (((string, string) key, (_, DateTime since)) in failures.ToArray())
        {
            if (IsOld(since))
                failures.Remove(key);
        }
    }
}
