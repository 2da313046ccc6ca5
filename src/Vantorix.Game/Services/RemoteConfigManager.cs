using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The game's remote settings. Values from the report server take precedence over those in the operator's settings, and
/// both over the defaults. Values of the wrong type or out of range are ignored.
/// </summary>
public partial class RemoteConfigManager : PersistentSingleton<RemoteConfigManager>
{
    /// <summary>Values from the operator's settings by key; empty until the server has answered.</summary>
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
        ServerLink.Read(
            Doors.Settings + "Remote",
            this,
            answer =>
            {
                foreach ((string key, object value) in RemoteValues.Parse(answer) ?? [])
                    Fetched[key] = value;
                OnFetchCompleted?.Invoke();
            }
        );
    }

    public int GetIntValue(RemoteConfigKey key) =>
        Read(key, static v => Convert.ToInt32(v, CultureInfo.InvariantCulture));

    public float GetFloatValue(RemoteConfigKey key) =>
        Read(key, static v => Convert.ToSingle(v, CultureInfo.InvariantCulture));

    public bool GetBoolValue(RemoteConfigKey key) =>
        Read(key, static v => Convert.ToBoolean(v, CultureInfo.InvariantCulture));

    public string GetStringValue(RemoteConfigKey key) =>
        Read(key, static v => Convert.ToString(v, CultureInfo.InvariantCulture)!);

    T Read<T>(RemoteConfigKey key, Func<object, T> convert)
        where T : notnull
    {
        string name = key.ToString();
        object?[] sources = [KorvoRemoteConfig.Values.GetValueOrDefault(name), Fetched.GetValueOrDefault(name)];
        foreach (object? source in sources)
        {
            try
            {
                if (source == null)
                    continue;
                T value = convert(source);
                if (TunedValue.All[key].MistakeIn(value) == null)
                    return value;
            }
            catch (Exception error) when (error is FormatException or InvalidCastException or OverflowException)
            {
                // Try the next source.
            }
        }
        return convert(RemoteConfigDefaults.Of(key));
    }
}
