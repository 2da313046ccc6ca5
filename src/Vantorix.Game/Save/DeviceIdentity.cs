using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Identifies this device to the servers by an id and a secret, which are created once. They are stored next to the
/// player's folder, not in it, so that players who delete the folder are still recognised and get their progress back.
/// </summary>
sealed record DeviceIdentity(string Id, string Secret)
{
    const string FileExtension = ".device";

    /// <summary>
    /// Whether the current identity was created in this run, because there was none for the folder, or an unreadable
    /// one.
    /// </summary>
    public static bool IsNew { get; private set; }

    static DeviceIdentity? current;
    static string? folder;

    public static DeviceIdentity Current
    {
        get
        {
            // Another folder belongs to another player and has its own identity.
            if (current == null || folder != SavedValues.Folder)
            {
                folder = SavedValues.Folder;
                current = Load(folder);
            }
            return current;
        }
    }

    static DeviceIdentity Load(string folder)
    {
        string file = Path.TrimEndingDirectorySeparator(folder) + FileExtension;
        IsNew = false;
        try
        {
            if (
                File.Exists(file)
                && JsonSerializer.Deserialize<DeviceIdentity>(PrivateFile.Read(file))
                    is { Id.Length: > 0, Secret.Length: > 0 } stored
            )
                return stored;
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"Cannot read {file}. Servers will treat this device as a new one.");
        }
        IsNew = true;
        DeviceIdentity created = new(
            Guid.NewGuid().ToString("N"),
            Convert.ToHexString(RandomNumberGenerator.GetBytes(32))
        );
        try
        {
            Write(created, file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Cannot write {file}: {error.Message}");
        }
        return created;
    }

    static void Write(DeviceIdentity created, string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using FileStream stream = PrivateFile.Create(file);
        JsonSerializer.Serialize(stream, created);
    }

    /// <summary>
    /// Returns the device password for an id that this device has created. It can be calculated again at any time, so a
    /// lost response never locks a player out.
    /// </summary>
    public string CreatePassword(string id) =>
        Convert.ToHexString(HMACSHA256.HashData(Encoding.UTF8.GetBytes(Secret), Encoding.UTF8.GetBytes(id)));
}
