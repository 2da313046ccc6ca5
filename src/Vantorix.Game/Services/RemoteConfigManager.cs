using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The game's tunable values. What the server told in its report wins over what its settings say, and both over the built-in
/// ones; a value of the wrong kind, or beyond its bounds, counts as not told.
/// </summary>
public partial class RemoteConfigManager : TSingleton<RemoteConfigManager>
{
    /// <summary>Fetched values by key; empty while no service has answered.</summary>
    public readonly Dictionary<string, object> Fetched = [];

    public Action? OnFetchCompleted;

    /// <summary>Calls back when the server has answered or could not be reached.</summary>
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
    public string GetStringValue(RemoteConfigKey key) => Read(key, static v => Convert.ToString(v, CultureInfo.InvariantCulture)!);

    T Read<T>(RemoteConfigKey key, Func<object, T> convert) where T : notnull
    {
        string name = key.ToString();
        foreach (object? told in new[] { KorvoRemoteConfig.Values.GetValueOrDefault(name), Fetched.GetValueOrDefault(name) })
        {
            try
            {
                if (told != null && convert(told) is var value && TunedValue.All[key].MistakeIn(value) == null)
                    return value;
            }
            catch (Exception error) when (error is FormatException or InvalidCastException or OverflowException)
            {
                // The next source may know better.
            }
        }
        return convert(RemoteConfigDefaults.Of(key));
    }
}
