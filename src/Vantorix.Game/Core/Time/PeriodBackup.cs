using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>
/// Keeps the progress of a finished week or season, so that a wrong clock cannot delete it.
/// <para>
/// Example: on a Friday, the clock wrongly shows the next Monday. A new week starts, and the quests of the old week are
/// cleared, but kept here. As soon as the clock is right, the old week returns with its quests, and those of the new
/// week are kept instead. On the real Monday, the new week returns and goes on.
/// </para>
/// </summary>
static class PeriodBackup
{
    const string KeyPrefix = "TurnedPage";

    /// <summary>The values of the period that is not active: usually the old one.</summary>
    /// <param name="OldPeriodEnd">
    /// End of the old period in ticks of the player's local time. 0 if the old period must never return.
    /// </param>
    /// <param name="IsOldPeriodActive">
    /// Whether the old period has returned. The values here are those of the new period then.
    /// </param>
    /// <param name="Numbers">By key. Null for a key that did not exist in this period.</param>
    sealed record InactivePeriod(
        [property: JsonPropertyName("Until")] long OldPeriodEnd,
        [property: JsonPropertyName("IsBack")] bool IsOldPeriodActive,
        Dictionary<string, int?> Numbers,
        Dictionary<string, string?> Texts
    );

    /// <summary>The inactive periods that have been read, and the texts from which they were read.</summary>
    static readonly Dictionary<string, (string Text, InactivePeriod? Period)> InactivePeriodByName = [];

    static PeriodBackup() => World.OnReset(InactivePeriodByName.Clear);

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
        Dictionary<string, int> oldNumbers = new(data.IntByKey);
        Dictionary<string, string> oldTexts = new(data.TextByKey);
        clear();
        bool canReturn = until <= Now;
        StorePeriod(
            name,
            new(
                canReturn ? until.Ticks : 0,
                IsOldPeriodActive: false,
                FindChangedKeys(oldNumbers, data.IntByKey)
                    .ToDictionary(static key => key, key => FindNumber(oldNumbers, key)),
                FindChangedKeys(oldTexts, data.TextByKey)
                    .ToDictionary(static key => key, key => oldTexts.GetValueOrDefault(key))
            )
        );
    }

    /// <summary>Returns all keys that were added or have another value now.</summary>
    static IEnumerable<string> FindChangedKeys<T>(Dictionary<string, T> before, Dictionary<string, T> after)
        where T : notnull =>
        after
            .Where(entry => !before.TryGetValue(entry.Key, out T? old) || !old.Equals(entry.Value))
            .Select(static entry => entry.Key);

    static int? FindNumber(Dictionary<string, int> numbers, string key) =>
        numbers.TryGetValue(key, out int value) ? value : null;

    /// <summary>
    /// Activates the period that is right by the clock. If that is the inactive one, the two periods swap their places,
    /// and the result is true.
    /// </summary>
    /// <param name="grantRewards">Grants all rewards earned in the active period before it is replaced.</param>
    public static bool ActivateCurrentPeriod(string name, Action grantRewards)
    {
        if (FindInactive(name) is not { } inactive)
            return false;
        bool shouldOldPeriodBeActive = Now.Ticks < inactive.OldPeriodEnd;
        if (shouldOldPeriodBeActive == inactive.IsOldPeriodActive)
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
            numbers[key] = FindNumber(data.IntByKey, key);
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
        return new(inactive.OldPeriodEnd, !inactive.IsOldPeriodActive, numbers, texts);
    }

    static void StorePeriod(string name, InactivePeriod period) =>
        SaveData.SetString(KeyPrefix + name, JsonSerializer.Serialize(period));

    /// <summary>Cached, because screens call this every frame.</summary>
    static InactivePeriod? FindInactive(string name)
    {
        string text = SaveData.GetString(KeyPrefix + name);
        bool isCached = InactivePeriodByName.TryGetValue(name, out (string Text, InactivePeriod? Period) cached);
        if (isCached && cached.Text == text)
            return cached.Period;
        InactivePeriod? period = text == "" ? null : JsonSerializer.Deserialize<InactivePeriod>(text);
        InactivePeriodByName[name] = (text, period);
        return period;
    }
}
