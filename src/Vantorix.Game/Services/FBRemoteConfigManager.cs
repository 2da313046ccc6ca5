using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The game's tunable values. The maker's own values win over those of the cloud, and these over the built-in ones;
/// a value of the wrong kind reads as nothing.
/// </summary>
public partial class FBRemoteConfigManager : TSingleton<FBRemoteConfigManager>
{
    const string NoAdsHandler = "ninnin";

    /// <summary>Fetched values by key; empty while no service has answered.</summary>
    public readonly Dictionary<string, object> Fetched = [];

    public Action? OnFetchCompleted;

    /// <summary>Calls back when the cloud has answered or could not be reached.</summary>
    public void InitRemoteConfig(int reloadCycleInDay, Action? onFetchCompleted)
    {
        OnFetchCompleted = onFetchCompleted;
        if (!ServerLink.IsOpen)
        {
            OnFetchCompleted?.Invoke();
            return;
        }
        ServerLink.Read(Doors.Settings + "Remote", this, answer =>
        {
            foreach ((string key, object value) in RemoteValues.Parse(answer) ?? [])
                Fetched[key] = value;
            OnFetchCompleted?.Invoke();
        });
    }

    public int GetIntValue(RemoteConfigKey key) => Read(key, static v => Convert.ToInt32(v, CultureInfo.InvariantCulture));
    public float GetFloatValue(RemoteConfigKey key) => Read(key, static v => Convert.ToSingle(v, CultureInfo.InvariantCulture));
    public bool GetBoolValue(RemoteConfigKey key) => Read(key, static v => Convert.ToBoolean(v, CultureInfo.InvariantCulture));
    public string GetStringValue(RemoteConfigKey key) => Read(key, static v => Convert.ToString(v, CultureInfo.InvariantCulture)) ?? "";

    T? Read<T>(RemoteConfigKey key, Func<object, T> convert)
    {
        if (KorvoRemoteConfig.Values.TryGetValue(key.ToString(), out object? own))
            return own is T exact ? exact : default;
        try
        {
            return convert(Fetched.GetValueOrDefault(key.ToString()) ?? RemoteConfigDefaults.Values[key]);
        }
        catch (Exception error) when (error is FormatException or InvalidCastException or OverflowException)
        {
            return default;
        }
    }

    public bool IsPredictSpendUser() => GetIntValue(RemoteConfigKey.spend_user) == 1;
    public bool IsPredictNotSpendUser() => GetIntValue(RemoteConfigKey.not_spend_user) == 1;
    public bool IsSpendUserGroup() => GetStringValue(RemoteConfigKey.spend_users_show_ads_handler) != NoAdsHandler;
    public bool IsLocalSpendUser() => DecodeData.Get(GAMESTATE.VIP) != 0;
}
