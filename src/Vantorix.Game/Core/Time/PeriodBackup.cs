using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Keeps the progress of a finished week or season, so that a wrong clock cannot delete it. If the clock was ahead, the
/// period ended too early. The values that were cleared are therefore kept until the next period starts, and come back
/// if the clock says that the old period is still running.
/// </summary>
static class PeriodBackup
{
    const string Key = "TurnedPage";

    /// <param name="Until">
    /// End of the old period in ticks of the player's local time. 0 if it must never come back.
    /// </param>
    /// <param name="IsBack">Whether the old period is active again.</param>
    /// <param name="Numbers">The inactive period's values by key. Null for a key that it does not have.</param>
    sealed record InactivePeriod(
        long Until,
        bool IsBack,
        Dictionary<string, int?> Numbers,
        Dictionary<string, string?> Texts
    );

    /// <summary>The inactive periods that have been read, and the texts from which they were read.</summary>
    static readonly Dictionary<string, (string Text, InactivePeriod? Period)> InactivePeriodByName = [];

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>
    /// Starts a new period: runs <paramref name="clear"/> and keeps the old values of everything that it changes.
    /// </summary>
    /// <param name="until">End of the old period.</param>
    /// <param name="clear">
    /// Clears the old progress, but nothing that the player was compensated for, because it may come back.
    /// </param>
    public static void StartNewPeriod(string name, DateTime until, Action clear)
    {
        SaveData data = SaveData.OpenStore!;
        Dictionary<string, int> numbers = new(data.IntByKey);
        Dictionary<string, string> texts = new(data.TextByKey);
        clear();
        bool canComeBack = until <= Now;
        StorePeriod(
            name,
            new(
                canComeBack ? until.Ticks : 0,
                IsBack: false,
                FindChangedValues<int, int?>(numbers, data.IntByKey, static value => value),
                FindChangedValues<string, string>(texts, data.TextByKey, static value => value)
            )
        );
    }

    /// <summary>Returns the old value of every key that was changed, and null for every key that was added.</summary>
    /// <param name="toNullable">Returns the value unchanged, but as a type that can be null.</param>
    static Dictionary<string, TKept?> FindChangedValues<T, TKept>(
        Dictionary<string, T> before,
        Dictionary<string, T> after,
        Func<T, TKept?> toNullable
    )
        where T : notnull =>
        after
            .Where(entry => !before.TryGetValue(entry.Key, out T? old) || !old.Equals(entry.Value))
            .ToDictionary(
                static entry => entry.Key,
                entry => before.TryGetValue(entry.Key, out T? old) ? toNullable(old) : default
            );

    /// <summary>
    /// Activates the period that is right by the clock. If that is the inactive one, the two periods swap their places,
    /// and the result is true.
    /// </summary>
    /// <param name="grantRewards">Grants all rewards earned in the active period before it is replaced.</param>
    public static bool ActivateCurrentPeriod(string name, Action grantRewards)
    {
        if (FindInactive(name) is not { } inactive)
            return false;
        bool isOldPeriodRunning = Now.Ticks < inactive.Until;
        if (isOldPeriodRunning == inactive.IsBack)
            return false;
        grantRewards();
        StorePeriod(name, SwapWithSavedValues(inactive));
        return true;
    }

    /// <summary>
    /// Writes the inactive period's values to the save file. Returns the values that were there, as the new inactive
    /// period.
    /// </summary>
    static InactivePeriod SwapWithSavedValues(InactivePeriod inactive)
    {
        Dictionary<string, int?> numbers = [];
        Dictionary<string, string?> texts = [];
        SaveData data = SaveData.OpenStore!;
        foreach ((string key, int? value) in inactive.Numbers)
        {
            numbers[key] = data.IntByKey.TryGetValue(key, out int current) ? current : null;
            if (value == null)
                SaveData.DeleteKey(key);
            else
                SaveData.SetInt(key, value.Value);
        }
        foreach ((string key, string? value) in inactive.Texts)
        {
            texts[key] = data.TextByKey.GetValueOrDefault(key);
            if (value == null)
                SaveData.DeleteKey(key);
            else
                SaveData.SetString(key, value);
        }
        return new(inactive.Until, !inactive.IsBack, numbers, texts);
    }

    static void StorePeriod(string name, InactivePeriod period) =>
        SaveData.SetString(Key + name, JsonSerializer.Serialize(period));

    /// <summary>Cached, because screens call this every frame.</summary>
    static InactivePeriod? FindInactive(string name)
    {
        string text = SaveData.GetString(Key + name);
        bool isCached = InactivePeriodByName.TryGetValue(name, out (string Text, InactivePeriod? Period) cached);
        if (isCached && cached.Text == text)
            return cached.Period;
        InactivePeriod? period = text == "" ? null : JsonSerializer.Deserialize<InactivePeriod>(text);
        InactivePeriodByName[name] = (text, period);
        return period;
    }
}
