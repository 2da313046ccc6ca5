/*
 * Keeps string pairs in a dictionary that is read from a JSON file on first access and written
 * back only by Save. The typed getters and setters convert to and from text with the invariant
 * culture, so a file reads the same under any regional setting. Setters and deletions touch memory
 * only and raise a shared flag, without which Save does nothing.
 */
using System.Globalization;
using System.Text.Json;

namespace Vantorix.Engine;

/// <summary>Small values that outlive the run, in one file of the profile folder. A kill leaves the old or the new file, never half of one.</summary>
public static class Prefs
{
    const string FileName = "preferences.json";
    static Dictionary<string, string>? values;
    static bool isChanged;
    static string? folder;

    /// <summary>Where this player's files lie. Setting it forgets what was loaded from another folder.</summary>
    public static string Folder
    {
        get => folder ??= Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Vantorix");
        // Drops unsaved changes too, so call Save first to keep them.
        set => (folder, values, isChanged) = (value, null, false);
    }

    static Dictionary<string, string> Values => values ??= Load();

    /// <summary>
    /// A value that does not parse counts as missing: a stored "1.5" gives def here, but 1.5 from
    /// GetFloat.
    /// </summary>
    public static int GetInt(string key, int def = 0) =>
        Values.TryGetValue(key, out string? text) && int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : def;

    public static float GetFloat(string key, float def = 0) =>
        Values.TryGetValue(key, out string? text) && float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float value) ? value : def;

    public static string GetString(string key, string def = "") => Values.GetValueOrDefault(key, def);

    public static void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));
    public static void SetFloat(string key, float value) => SetString(key, value.ToString("R", CultureInfo.InvariantCulture));

    public static void SetString(string key, string value)
    {
        // Compared before the write below. The flag stays set once raised, so going from "1" to
        // "2" and back still causes a write.
        isChanged |= !Values.TryGetValue(key, out string? before) || before != value;
        Values[key] = value;
    }

    public static bool Has(string key) => Values.ContainsKey(key);
    public static void Delete(string key) => isChanged |= Values.Remove(key);

    public static void DeleteAll()
    {
        isChanged |= Values.Count > 0;
        Values.Clear();
    }

    public static void Save()
    {
        if (!isChanged)
            return;
        Directory.CreateDirectory(Folder);
        string file = Path.Combine(Folder, FileName);
        string fresh = file + ".new";
        using (FileStream stream = new(fresh, FileMode.Create, FileAccess.Write))
        {
            JsonSerializer.Serialize(stream, Values);
            // The content must reach the disk before the rename, or a power cut could leave the
            // final name on an incomplete file.
            stream.Flush(flushToDisk: true);
        }
        File.Move(fresh, file, overwrite: true);
        // Reached only on success, so after an exception the next Save tries again.
        isChanged = false;
    }

    static Dictionary<string, string> Load()
    {
        string file = Path.Combine(Folder, FileName);
        if (!File.Exists(file))
            return [];
        try
        {
            using FileStream stream = File.OpenRead(file);
            // A file that holds just the JSON word null gives an empty dictionary.
            return JsonSerializer.Deserialize<Dictionary<string, string>>(stream) ?? [];
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            string aside = $"{file}.unreadable-{DateTime.UtcNow:yyyyMMddHHmmssfff}";
            // The stream is already closed here. Moving the file keeps the next Save from
            // overwriting it.
            File.Move(file, aside);
            Log.Error($"The preferences could not be read and are kept as {Path.GetFileName(aside)}: {error.Message}");
            return [];
        }
    }
}
