using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Who this device is to the servers: an id and a secret, made once. They lie beside the player's folder, not in it, so
/// that a player who deletes the folder is still known and gets the progress back.
/// </summary>
sealed record DeviceIdentity(string Id, string Secret)
{
    const string Ending = ".device";

    /// <summary>No game has run in this place before.</summary>
    public static bool IsNew { get; private set; }

    static DeviceIdentity? current;
    static string? folder;

    /// <summary>Another folder is another player.</summary>
    public static DeviceIdentity Current => current != null && folder == Prefs.Folder ? current : current = Load(folder = Prefs.Folder);

    static DeviceIdentity Load(string folder)
    {
        string file = Path.TrimEndingDirectorySeparator(folder) + Ending;
        IsNew = false;
        try
        {
            if (File.Exists(file) && JsonSerializer.Deserialize<DeviceIdentity>(OwnFile.Read(file)) is { Id.Length: > 0, Secret.Length: > 0 } known)
                return known;
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"{file} cannot be read: this device is a new one now.");
        }
        IsNew = true;
        DeviceIdentity made = new(Guid.NewGuid().ToString("N"), Convert.ToHexString(RandomNumberGenerator.GetBytes(32)));
        try
        {
            Write(made, file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{file} cannot be written: {error.Message}");
        }
        return made;
    }

    static void Write(DeviceIdentity made, string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using FileStream stream = OwnFile.Create(file);
        JsonSerializer.Serialize(stream, made);
    }

    /// <summary>What proves to the servers that this device made that id. It can always be told again, so no lost answer locks a player out.</summary>
    public string PasswordFor(string id) => Convert.ToHexString(HMACSHA256.HashData(Encoding.UTF8.GetBytes(Secret), Encoding.UTF8.GetBytes(id)));
}
