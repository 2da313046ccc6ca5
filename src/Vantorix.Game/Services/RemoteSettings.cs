using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The remote settings: values that can be changed on the server. Each is looked up in three places: the settings that
/// come with the responses to reports, those of the server's operator, and the defaults. Values of the wrong type, or
/// out of range, are skipped.
/// </summary>
public partial class RemoteSettings : PersistentSingleton<RemoteSettings>
{
    /// <summary>Values from the operator's settings by key; empty until the server has answered.</summary>
    public readonly Dictionary<string, object> OperatorValues = [];

    /// <param name="onDone">Called when the server has answered or could not be reached.</param>
    public void RequestOperatorValues(Action onDone)
    {
        if (!ServerLink.IsOpen)
        {
            onDone();
            return;
        }
        ServerLink.RequestText(
            ServerEndpoints.Settings + "Remote",
            this,
            answer =>
            {
                foreach ((string key, object value) in RemoteValues.Parse(answer) ?? [])
                    OperatorValues[key] = value;
                onDone();
            }
        );
    }

    public int GetInt(RemoteSettingKey key) =>
        GetFirstValidValue(key, static v => Convert.ToInt32(v, CultureInfo.InvariantCulture));

    public float GetFloat(RemoteSettingKey key) =>
        GetFirstValidValue(key, static v => Convert.ToSingle(v, CultureInfo.InvariantCulture));

    public bool GetBool(RemoteSettingKey key) =>
        GetFirstValidValue(key, static v => Convert.ToBoolean(v, CultureInfo.InvariantCulture));

    public string GetString(RemoteSettingKey key) =>
        GetFirstValidValue(key, static v => Convert.ToString(v, CultureInfo.InvariantCulture)!);

    T GetFirstValidValue<T>(RemoteSettingKey key, Func<object, T> convert)
        where T : notnull
    {
        string name = key.ToString();
        object?[] sources =
        [
            ReportServerSettings.Values.GetValueOrDefault(name),
            OperatorValues.GetValueOrDefault(name),
        ];
        foreach (object source in sources.OfType<object>())
        {
            T value;
            try
            {
                value = convert(source);
            }
            catch (Exception error) when (error is FormatException or InvalidCastException or OverflowException)
            {
                // The value has the wrong type. Try the next source.
                continue;
            }
            if (SettingRule.RulesByKey[key].FindMistake(value) == null)
                return value;
        }
        return convert(RemoteSettingDefaults.GetValue(key));
    }
}
