using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// A week or a season begins on a new page, whatever the old one still lacked. A clock that was ahead has turned it too early, one that
/// was set back stands before it again: so the other page is kept until the next turn, and the clock decides which of the two lies open.
/// </summary>
static class TurnedPage
{
    const string Key = "TurnedPage";

    /// <param name="Until">The old page is right before this moment of the player's time.</param>
    /// <param name="IsBack">The old page lies open.</param>
    /// <param name="Numbers">Of the page that does not lie open; none where it has no such value.</param>
    sealed record Other(long Until, bool IsBack, Dictionary<string, int?> Numbers, Dictionary<string, string?> Texts);

    static readonly Dictionary<string, (string Text, Other? Page)> Read = [];

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>Clears, and remembers what was there.</summary>
    /// <param name="until">When the old page was over.</param>
    /// <param name="clear">Only what nobody was paid for.</param>
    public static void Turn(string name, DateTime until, Action clear)
    {
        MGEncryptedData data = MGEncryptedData.encData!;
        Dictionary<string, int> numbers = new(data.ints);
        Dictionary<string, string> texts = new(data.strings);
        clear();
        Keep(name, new(until > Now ? 0 : until.Ticks, IsBack: false, Changed<int, int?>(numbers, data.ints, static value => value), Changed<string, string>(texts, data.strings, static value => value)));
    }

    static Dictionary<string, TKept?> Changed<T, TKept>(Dictionary<string, T> before, Dictionary<string, T> after, Func<T, TKept?> keep) where T : notnull => after
        .Where(now => !before.TryGetValue(now.Key, out T? old) || !old.Equals(now.Value))
        .ToDictionary(static now => now.Key, now => before.TryGetValue(now.Key, out T? old) ? keep(old) : default);

    /// <summary>Opens the page that is right now. True when that was the other one.</summary>
    /// <param name="pay">Whatever was reached on a page is the player's before it is closed.</param>
    public static bool Look(string name, Action pay)
    {
        if (Find(name) is not { } other || Now.Ticks < other.Until == other.IsBack)
            return false;
        pay();
        Dictionary<string, int?> numbers = [];
        Dictionary<string, string?> texts = [];
        MGEncryptedData data = MGEncryptedData.encData!;
        foreach ((string key, int? value) in other.Numbers)
        {
            numbers[key] = data.ints.TryGetValue(key, out int open) ? open : null;
            Write(key, value, static (key, value) => MGEncryptedData.SetInt(key, value!.Value));
        }
        foreach ((string key, string? value) in other.Texts)
        {
            texts[key] = data.strings.GetValueOrDefault(key);
            Write(key, value, static (key, value) => MGEncryptedData.SetString(key, value));
        }
        Keep(name, new(other.Until, !other.IsBack, numbers, texts));
        return true;
    }

    static void Write<T>(string key, T value, Action<string, T> write)
    {
        if (value == null)
            MGEncryptedData.DeleteKey(key);
        else
            write(key, value);
    }

    static void Keep(string name, Other page) => MGEncryptedData.SetString(Key + name, JsonSerializer.Serialize(page));

    /// <summary>Screens ask with every frame.</summary>
    static Other? Find(string name)
    {
        string text = MGEncryptedData.GetString(Key + name);
        if (!Read.TryGetValue(name, out (string Text, Other? Page) known) || known.Text != text)
            Read[name] = known = (text, text == "" ? null : JsonSerializer.Deserialize<Other>(text));
        return known.Page;
    }
}
