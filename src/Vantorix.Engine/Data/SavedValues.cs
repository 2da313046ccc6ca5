using System.Globalization;

namespace Vantorix.Engine;

/// <summary>Result of reading a player's file.</summary>
public enum SaveReadResult
{
    /// <summary>The newest save is intact, or there is none yet.</summary>
    Intact,

    /// <summary>Only the save before the newest one is readable.</summary>
    PreviousSave,

    /// <summary>Neither of the two saves is readable.</summary>
    Unreadable,
}

/// <summary>
/// Small values that are kept between runs, in one file in the profile folder. If the process is killed, either the old
/// or the new file remains, never half of one.
/// </summary>
public static class SavedValues
{
    static Dictionary<string, string>? values;

    /// <summary>Whether a value has changed since the last save.</summary>
    static volatile bool isChanged;

    /// <summary>Done when the last save is on the disk.</summary>
    static Task lastWrite = Task.CompletedTask;

    /// <summary>The newest values, while they wait for an earlier save to be written.</summary>
    static Snapshot? waitingSnapshot;
    static string? folder;

    /// <summary>The content of the file at one moment.</summary>
    sealed record Snapshot(string Folder, byte[] Content);

    /// <summary>Folder of the player's files. Setting it drops the values loaded from another folder.</summary>
    public static string Folder
    {
        get =>
            folder ??= Path.Combine(
                Environment.GetFolderPath(
                    Environment.SpecialFolder.LocalApplicationData,
                    Environment.SpecialFolderOption.DoNotVerify
                ),
                "Vantorix"
            );
        set
        {
            lastWrite.Wait();
            folder = value;
            values = null;
            isChanged = false;
            ReadResult = SaveReadResult.Intact;
            CannotSave = false;
        }
    }

    /// <summary>Whether nothing is saved, such as when another process uses the same folder.</summary>
    public static bool IsReadOnly { get; set; }

    public static SaveReadResult ReadResult { get; private set; }

    /// <summary>Whether the last save failed, as on a full disk or without write permission.</summary>
    public static bool CannotSave { get; private set; }

    /// <summary>Whether the last save is still being written to the disk.</summary>
    public static bool IsWriting => !lastWrite.IsCompleted;

    static Dictionary<string, string> Values => values ??= Load();

    public static int GetInt(string key, int fallback = 0) =>
        Values.TryGetValue(key, out string? text)
        && int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int value)
            ? value
            : fallback;

    public static float GetFloat(string key, float fallback = 0) =>
        Values.TryGetValue(key, out string? text)
        && float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float value)
            ? value
            : fallback;

    public static string GetString(string key, string fallback = "") => Values.GetValueOrDefault(key, fallback);

    public static void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public static void SetFloat(string key, float value) =>
        SetString(key, value.ToString("R", CultureInfo.InvariantCulture));

    public static void SetString(string key, string value)
    {
        isChanged |= !Values.TryGetValue(key, out string? previous) || previous != value;
        Values[key] = value;
    }

    public static bool Has(string key) => Values.ContainsKey(key);

    public static void Delete(string key) => isChanged |= Values.Remove(key);

    public static void DeleteAll()
    {
        isChanged |= Values.Count > 0;
        Values.Clear();
    }

    /// <summary>
    /// Saves, and returns when the file is on the disk. If that fails, the game goes on with everything in memory, and
    /// <see cref="CannotSave"/> is set.
    /// </summary>
    public static void Save()
    {
        SaveInBackground();
        lastWrite.Wait();
    }

    /// <summary>
    /// Saves the current values in the background, because the disk may be slow. While an earlier save is being
    /// written, only the newest values wait for their turn.
    /// </summary>
    public static void SaveInBackground()
    {
        if (!isChanged || IsReadOnly)
            return;
        isChanged = false;
        Snapshot newest = new(Folder, SavedValuesFile.Serialize(Values));
        // If a snapshot was waiting, its write is already queued. It now writes the new one instead.
        bool isWriteQueued = Interlocked.Exchange(ref waitingSnapshot, newest) != null;
        if (!isWriteQueued)
            lastWrite = lastWrite.ContinueWith(static _ => WriteWaitingSnapshot(), TaskScheduler.Default);
    }

    static void WriteWaitingSnapshot()
    {
        Snapshot snapshot = Interlocked.Exchange(ref waitingSnapshot, null)!;
        try
        {
            SavedValuesFile.Write(snapshot.Folder, snapshot.Content);
            CannotSave = false;
        }
        catch (Exception error)
        {
            isChanged = true;
            if (!CannotSave)
                World.RunOnMainThread(() =>
                    Log.Error(
                        $"Cannot write the save file in {snapshot.Folder}: {error.Message} The game tries again with the next save."
                    )
                );
            CannotSave = true;
        }
    }

    /// <summary>Returns a value from the previous save, for when the current one is unreadable.</summary>
    public static string GetFromPreviousSave(string key) =>
        SavedValuesFile.ReadPreviousSave(Folder)?.GetValueOrDefault(key) ?? "";

    /// <summary>Reads the file, and remembers in <see cref="ReadResult"/> how intact it was.</summary>
    static Dictionary<string, string> Load()
    {
        lastWrite.Wait();
        (Dictionary<string, string> loaded, SaveReadResult result) = SavedValuesFile.Read(
            Folder,
            mayChangeFiles: !IsReadOnly
        );
        ReadResult = result;
        // An older save that stands in for a lost one has to be written again.
        isChanged = result == SaveReadResult.PreviousSave;
        return loaded;
    }
}
