using System.Collections;
using System.Globalization;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Remote settings of the report server, which also receives the statistics. Until it answers, its settings from the
/// last run apply. They come in the answer to <see cref="ReadSourceAndSettingsRequest"/>, together with what the server
/// knows about the installation of the game.
/// </summary>
public sealed class ReportServerSettings : PersistentSingleton<ReportServerSettings>
{
    const string StoredValuesKey = "remoteData";

    // Keys of the installation's country, time and id.
    internal const string CountryKey = "afcc";
    internal const string InstallTimeKey = "afit";
    internal const string InstallIdKey = "afid";

    public static Dictionary<string, object> Values { get; private set; } = [];

    static ReportServerSettings() => World.OnReset(static () => Values = []);

    protected override void Start()
    {
        if (ServerLink.IsOpen)
            StartRoutine(RequestValues());
    }

    IEnumerator RequestValues()
    {
        // The server may still be starting.
        yield return Wait.Until(static () => ServerLink.IsUp);
        ReportRequests.Send<ReadSourceAndSettingsResponse>(
            new ReadSourceAndSettingsRequest
            {
                DeviceId = ServerIdentity.GetDeviceId(),
                VipLevel = ProtectedData.Get(SaveKeys.VipLevel),
                CombatPower = new CombatPowerCalculator().CalculateTotal(),
                CampaignLevel = ProtectedData.Get(SaveKeys.CampaignLevel),
            },
            ApplyResponse
        );
    }

    void ApplyResponse(ReadSourceAndSettingsResponse? reply)
    {
        if (reply == null)
        {
            CallLater(() => StartRoutine(RequestValues()), ServerLink.RetrySeconds, unscaled: true);
            return;
        }
        if (reply.Status != ReplyStatus.Ok)
            return;
        if (reply.Source is { } source)
            StoreInstallSource(source);
        SaveData.SetString(StoredValuesKey, reply.RemoteSettingsJson);
        LoadStoredValues();
        StartupRequests.ApplyRemoteSettings();
    }

    static void StoreInstallSource(InstallSource source)
    {
        SaveData.SetString(CountryKey, source.CountryCode);
        SaveData.SetString(InstallTimeKey, source.InstallTime.ToString(CultureInfo.InvariantCulture));
        SaveData.SetString(InstallIdKey, source.InstallId);
    }

    /// <summary>Loads the settings from the last response.</summary>
    public void LoadStoredValues()
    {
        if (RemoteValues.Parse(SaveData.GetString(StoredValuesKey)) is { } values)
            Values = values;
    }
}

/// <summary>Reads remote settings from JSON.</summary>
static class RemoteValues
{
    /// <summary>Returns null if the text is not a JSON object. Whole numbers become int, all others float.</summary>
    public static Dictionary<string, object>? Parse(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return null;
        try
        {
            using JsonDocument json = JsonDocument.Parse(text);
            return json.RootElement.EnumerateObject().ToDictionary(static p => p.Name, static p => ReadValue(p.Value));
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            return null;
        }
    }

    static object ReadValue(JsonElement value) =>
        value.ValueKind switch
        {
            JsonValueKind.True => true,
            JsonValueKind.False => false,
            JsonValueKind.Number => value.TryGetInt32(out int whole) ? (object)whole : value.GetSingle(),
            _ => value.ToString(),
        };
}
