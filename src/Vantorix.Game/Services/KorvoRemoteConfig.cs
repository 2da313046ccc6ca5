/*
 * Asks the report server for settings once the link is up, keeps the reply's JSON text in
 * MGEncryptedData, and parses it into the static Values, which FBRemoteConfigManager consults
 * before its other sources. Start leads to RequestValues and then ApplyResponse, which stores the
 * text before Init reads it back. Init itself needs no server, so it can also load what an earlier
 * run stored.
 */
using System.Collections;
using System.Globalization;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>Remote settings of the report server. Until it answers, those of the last run apply.</summary>
public sealed class KorvoRemoteConfig : PersistentSingleton<KorvoRemoteConfig>
{
    const string StoredKey = "remoteData";
    internal const string CountryKey = "afcc";
    internal const string InstallTimeKey = "afit";
    internal const string InstallIdKey = "afid";

    sealed class Reader : ARRequestBehaviour<ReadAppsflyerUserInfoRequest, ReadAppsflyerUserInfoResponse>
    {
        public void Send(Action<ReadAppsflyerUserInfoResponse?> answered) =>
            SendRequest(
                new()
                {
                    cusUId = SyncUtils.GetDeviceId(),
                    vip = DecodeData.Get(SaveKeys.VIP),
                    cp = new CombatPowerManager().CalculateTotalCP(),
                    level = DecodeData.Get(SaveKeys.LEVEL),
                },
                answered
            );
    }

    public static Dictionary<string, object> Values { get; private set; } = [];

    /// <summary>
    /// Values is static, so without this its settings would outlive a world reset.
    /// </summary>
    static KorvoRemoteConfig() => World.OnReset(static () => Values = []);

    protected override void Start()
    {
        if (ServerLink.IsOpen)
            StartRoutine(RequestValues());
    }

    /// <summary>The server may still be starting.</summary>
    IEnumerator RequestValues()
    {
        yield return Wait.Until(static () => ServerLink.IsUp);
        GameObject.GetOrAdd<Reader>().Send(ApplyResponse);
    }

    void ApplyResponse(ReadAppsflyerUserInfoResponse? reply)
    {
        // Null schedules the whole wait and request again. A reply with a status other than Ok is
        // not retried here, and neither case touches the stored text.
        if (reply == null)
            Invoke(() => StartRoutine(RequestValues()), ServerLink.RetrySeconds, unscaled: true);
        // If the server cannot be reached, the stored settings stay valid.
        if (reply is not { status: ReplyStatus.Ok })
            return;
        if (reply.info is { } info)
        {
            MGEncryptedData.SetString(CountryKey, info.country_code);
            MGEncryptedData.SetString(InstallTimeKey, info.install_time.ToString(CultureInfo.InvariantCulture));
            MGEncryptedData.SetString(InstallIdKey, info.appsflyer_device_id);
        }
        MGEncryptedData.SetString(StoredKey, reply.remoteCfg);
        Init();
        ServerStartup.ApplyRemoteConfig();
    }

    /// <summary>Loads the settings from the last response.</summary>
    public void Init()
    {
        // Text that is missing or not a JSON object leaves Values as they were.
        if (RemoteValues.Parse(MGEncryptedData.GetString(StoredKey)) is { } values)
            Values = values;
    }
}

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
            // ToDictionary converts the values before the document is disposed. A root such as [1]
            // throws InvalidOperationException and ends as null.
            return json.RootElement.EnumerateObject().ToDictionary(static p => p.Name, static p => ValueOf(p.Value));
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            return null;
        }
    }

    /// <summary>
    /// The type matters, because FBRemoteConfigManager takes a value from Values only if it matches
    /// exactly. 5 becomes an int and 5.5 a float; without the cast to object, both would be floats.
    /// Arrays and objects become their JSON text.
    /// </summary>
    static object ValueOf(JsonElement value) =>
        value.ValueKind switch
        {
            JsonValueKind.True => true,
            JsonValueKind.False => false,
            JsonValueKind.Number => value.TryGetInt32(out int whole) ? (object)whole : value.GetSingle(),
            _ => value.ToString(),
        };
}
