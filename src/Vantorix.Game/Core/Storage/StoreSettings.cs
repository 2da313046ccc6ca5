using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Encryption key of the save file and encoding of its numbers. Builds that read the same saves need the same settings.
/// </summary>
sealed record StoreSettings(byte[] Key, byte[] Vector, long Multiplier, long Addend)
{
    static StoreSettings? current;

    public static StoreSettings Current => current ??= Load();

    static StoreSettings Load()
    {
        string text =
            Assets.ReadText("Settings/Store")
            ?? throw new FileNotFoundException(
                "Cannot find data/Settings/Store.json. Restore it, because it holds the key of all save files."
            );
        return JsonSerializer.Deserialize<StoreSettings>(text, JsonSerializerOptions.Web)!;
    }
}
