using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// What the server's operator has decided about this player: which of his values the server can correct, which cards
/// and chats are closed, how strong his weapons are, and how his changes are logged.
/// </summary>
public static class OperatorRules
{
    const string StorageKey = "UPB_CacheConfig";

    static readonly JsonSerializerOptions JsonOptions = new() { IncludeFields = true };

    /// <summary>Used until the save is open.</summary>
    static readonly PlayerRules Defaults = new();
    static PlayerRules? loaded;

    static OperatorRules() => World.OnReset(static () => loaded = null);

    /// <summary>Until the server has answered, the rules of the last run apply.</summary>
    public static PlayerRules Current
    {
        get
        {
            if (loaded != null)
                return loaded;
            if (SaveData.OpenStore is not { } store)
                return Defaults;
            loaded = Parse(store.TextByKey.GetValueOrDefault(StorageKey)) ?? new PlayerRules();
            return loaded;
        }
    }

    /// <summary>Returns null if the text cannot be read.</summary>
    static PlayerRules? Parse(string? text)
    {
        try
        {
            return string.IsNullOrEmpty(text) ? null : JsonSerializer.Deserialize<PlayerRules>(text, JsonOptions);
        }
        catch (JsonException error)
        {
            Log.Error("Cannot read the operator's rules: " + error.Message);
            return null;
        }
    }

    /// <param name="owner">If it is destroyed, the response is ignored.</param>
    public static void Download(Component owner, Action onReceived) =>
        ServerLink.RequestText(
            $"{ServerEndpoints.Settings}ProfileLog?id={CurrentPlayer.PlayerId}",
            owner,
            text =>
            {
                if (Parse(text) is not { } received)
                    return;
                loaded = received;
                SaveData.SetString(StorageKey, text);
                onReceived();
            }
        );
}
