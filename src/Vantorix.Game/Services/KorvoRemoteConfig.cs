namespace Vantorix.Game;

/// <summary>The maker's own remote values, kept from the last answer of the report server.</summary>
[Unbuilt("the request to the report server: there are no values of the maker yet")]
public partial class KorvoRemoteConfig : Singleton<KorvoRemoteConfig>
{
    public static Dictionary<string, object> Values { get; private set; } = [];

    public static bool ContainKey(RemoteConfigKey key) => Values.ContainsKey(key.ToString());

    public static object? GetValue(RemoteConfigKey key) => Values.GetValueOrDefault(key.ToString());

    /// <summary>Takes up the values of the last answer.</summary>
    public void Init() { }
}
