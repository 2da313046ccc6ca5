using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Vantorix.Engine;

/// <summary>
/// The file behind <see cref="SavedValues"/>. Each save keeps the file before it, so that a damaged one costs the
/// player only the last moments.
/// </summary>
static class SavedValuesFile
{
    const string Name = "preferences.json";
    const string PreviousSaveName = "preferences.earlier.json";
    const int ChecksumLength = 32;

    public static byte[] Serialize(Dictionary<string, string> values) => JsonSerializer.SerializeToUtf8Bytes(values);

    public static void Write(string folder, byte[] content)
    {
        Directory.CreateDirectory(folder);
        string file = Path.Combine(folder, Name);
        string unfinished = $"{file}.{Environment.ProcessId}.new";
        try
        {
            using (FileStream stream = PrivateFile.Create(unfinished))
            {
                stream.Write(content);
                stream.Write(ComputeChecksum(content));
                stream.Flush(flushToDisk: true);
            }
            ReplaceSave(unfinished, file, Path.Combine(folder, PreviousSaveName));
        }
        catch
        {
            File.Delete(unfinished);
            throw;
        }
    }

    /// <summary>
    /// Retries on Windows, which cannot replace a file while another program reads it, as virus scanners do with every
    /// new file. Nor can it replace a read-only file.
    /// </summary>
    static void ReplaceSave(string unfinished, string file, string previous) =>
        PrivateFile.Retry(
            () =>
            {
                if (!File.Exists(file))
                {
                    File.Move(unfinished, file);
                    return;
                }
                if (OperatingSystem.IsWindows())
                    File.SetAttributes(file, FileAttributes.Normal);
                File.Replace(unfinished, file, previous, ignoreMetadataErrors: true);
            },
            static error => OperatingSystem.IsWindows() && error is IOException or UnauthorizedAccessException
        );

    /// <summary>
    /// Reads the newest save, or else the one before it. Keeps an unreadable file under another name, because it may be
    /// all that the player has.
    /// </summary>
    public static (Dictionary<string, string> Values, SaveReadResult Result) Read(string folder, bool mayChangeFiles)
    {
        string file = Path.Combine(folder, Name);
        if (mayChangeFiles)
            DeleteHalfWritten(folder);
        bool exists = File.Exists(file);
        if (exists)
        {
            if (TryRead(file, out string problem) is { } values)
                return (values, SaveReadResult.Intact);
            Log.Error($"Cannot read the save file {file}: {problem} The previous save is used, if there is one.");
            if (mayChangeFiles)
                RenameUnreadable(file);
        }
        // Look for the previous save even if there is no file: the game may have been killed after it had renamed one.
        if (ReadPreviousSave(folder) is { } previous)
            return (previous, SaveReadResult.PreviousSave);
        return ([], exists ? SaveReadResult.Unreadable : SaveReadResult.Intact);
    }

    public static Dictionary<string, string>? ReadPreviousSave(string folder) =>
        TryRead(Path.Combine(folder, PreviousSaveName), out _);

    /// <summary>Deletes files that earlier runs were writing when they were killed.</summary>
    static void DeleteHalfWritten(string folder)
    {
        if (!Directory.Exists(folder))
            return;
        try
        {
            foreach (string unfinished in Directory.GetFiles(folder, Name + ".*.new"))
                File.Delete(unfinished);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Cannot delete unfinished save files in {folder}: {error.Message}");
        }
    }

    static void RenameUnreadable(string file)
    {
        try
        {
            string newPath = $"{file}.unreadable-{DateTime.UtcNow:yyyyMMddHHmmssfff}";
            File.Move(file, newPath);
            Log.Error($"The unreadable save file was renamed to {Path.GetFileName(newPath)}.");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Cannot rename the unreadable save file {file}: {error.Message}");
        }
    }

    /// <summary>Returns null and the problem if the file is missing or unreadable.</summary>
    static Dictionary<string, string>? TryRead(string file, out string problem)
    {
        problem = "";
        try
        {
            byte[] bytes = PrivateFile.Read(file);
            ReadOnlySpan<byte> content = bytes.AsSpan().TrimEnd(" \t"u8);
            ReadOnlySpan<byte> checksum = bytes.AsSpan(content.Length);
            bool hasChecksum = checksum.Length == ChecksumLength;
            if (hasChecksum && !checksum.SequenceEqual(ComputeChecksum(content)))
                problem = "It is damaged.";
            else if (JsonSerializer.Deserialize<Dictionary<string, string?>>(bytes) is { } values)
                return values.Where(static v => v.Value != null).ToDictionary(static v => v.Key, static v => v.Value!);
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            problem = error.Message;
        }
        return null;
    }

    /// <summary>
    /// Returns a checksum of spaces and tabs to append to the content. Every JSON reader accepts the file, and one that
    /// was rewritten by other tools is valid without it.
    /// </summary>
    static byte[] ComputeChecksum(ReadOnlySpan<byte> content)
    {
        uint sum = BitConverter.ToUInt32(SHA256.HashData(content));
        return Encoding.ASCII.GetBytes([
            .. Enumerable.Range(0, ChecksumLength).Select(bit => (sum >> bit & 1) == 0 ? ' ' : '\t'),
        ]);
    }
}
