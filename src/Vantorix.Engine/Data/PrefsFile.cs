using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Vantorix.Engine;

/// <summary>
/// The file behind <see cref="Prefs"/> and its predecessor. Each save keeps the previous file, so that a damaged one
/// costs the player only the last moments.
/// </summary>
static class PrefsFile
{
    const string Name = "preferences.json";
    const string EarlierName = "preferences.earlier.json";
    const int ChecksumLength = 32;

    public static byte[] Pack(Dictionary<string, string> values) => JsonSerializer.SerializeToUtf8Bytes(values);

    public static void Write(string folder, byte[] text)
    {
        Directory.CreateDirectory(folder);
        string file = Path.Combine(folder, Name);
        string fresh = $"{file}.{Environment.ProcessId}.new";
        try
        {
            using (FileStream stream = PrivateFile.Create(fresh))
            {
                stream.Write(text);
                stream.Write(ChecksumOf(text));
                stream.Flush(flushToDisk: true);
            }
            PutInPlace(fresh, file, Path.Combine(folder, EarlierName));
        }
        catch
        {
            File.Delete(fresh);
            throw;
        }
    }

    /// <summary>
    /// Retries on Windows, which cannot replace a file while another program reads it, as virus scanners do with every
    /// new file. Nor can it replace a read-only file.
    /// </summary>
    static void PutInPlace(string fresh, string file, string earlier) =>
        PrivateFile.Retry(
            () =>
            {
                if (!File.Exists(file))
                {
                    File.Move(fresh, file);
                    return;
                }
                if (OperatingSystem.IsWindows())
                    File.SetAttributes(file, FileAttributes.Normal);
                File.Replace(fresh, file, earlier, ignoreMetadataErrors: true);
            },
            static error => OperatingSystem.IsWindows() && error is IOException or UnauthorizedAccessException
        );

    /// <summary>
    /// Keeps an unreadable file under another name, because it may be all that the player has. If the game ended right
    /// after that, only the previous save is left.
    /// </summary>
    public static (Dictionary<string, string> Values, PrefsReadResult Found) Read(string folder, bool mayMove)
    {
        string file = Path.Combine(folder, Name);
        if (mayMove)
            DeleteHalfWritten(folder);
        if (!File.Exists(file))
            return ReadEarlier(folder) is { } left ? (left, PrefsReadResult.Earlier) : ([], PrefsReadResult.Sound);
        if (TryRead(file, out string wrong) is { } values)
            return (values, PrefsReadResult.Sound);
        Log.Error($"Cannot read the save file {file}: {wrong} The last backup is used, if there is one.");
        if (mayMove)
            MoveAside(file);
        return ReadEarlier(folder) is { } earlier ? (earlier, PrefsReadResult.Earlier) : ([], PrefsReadResult.Nothing);
    }

    public static Dictionary<string, string>? ReadEarlier(string folder) =>
        TryRead(Path.Combine(folder, EarlierName), out _);

    /// <summary>Deletes files that earlier runs were writing when they were killed.</summary>
    static void DeleteHalfWritten(string folder)
    {
        try
        {
            foreach (string half in Directory.Exists(folder) ? Directory.GetFiles(folder, Name + ".*.new") : [])
                File.Delete(half);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Cannot delete unfinished save files in {folder}: {error.Message}");
        }
    }

    static void MoveAside(string file)
    {
        try
        {
            string aside = $"{file}.unreadable-{DateTime.UtcNow:yyyyMMddHHmmssfff}";
            File.Move(file, aside);
            Log.Error($"The unreadable save file was renamed to {Path.GetFileName(aside)}.");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Cannot rename the unreadable save file {file}: {error.Message}");
        }
    }

    static Dictionary<string, string>? TryRead(string file, out string wrong)
    {
        wrong = "";
        try
        {
            byte[] all = PrivateFile.Read(file);
            int end = all.AsSpan().TrimEnd(" \t"u8).Length;
            if (
                all.Length - end == ChecksumLength
                && !ChecksumOf(all.AsSpan(0, end)).AsSpan().SequenceEqual(all.AsSpan(end))
            )
                wrong = "It is damaged.";
            else if (JsonSerializer.Deserialize<Dictionary<string, string?>>(all) is { } values)
                return values.Where(static v => v.Value != null).ToDictionary(static v => v.Key, static v => v.Value!);
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            wrong = error.Message;
        }
        return null;
    }

    /// <summary>
    /// Returns a checksum of spaces and tabs to append to the text. Every JSON reader accepts the file, and one that
    /// was rewritten by other tools is valid without it.
    /// </summary>
    static byte[] ChecksumOf(ReadOnlySpan<byte> text)
    {
        uint sum = BitConverter.ToUInt32(SHA256.HashData(text));
        return Encoding.ASCII.GetBytes([
            .. Enumerable.Range(0, ChecksumLength).Select(bit => (sum >> bit & 1) == 0 ? ' ' : '\t'),
        ]);
    }
}
