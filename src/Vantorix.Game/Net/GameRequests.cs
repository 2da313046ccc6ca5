namespace Vantorix.Game;

/// <summary>
/// Gives features access to their requests. Each request has a property in the folder of its feature: <c>public static
/// DonateClan mDonateClan => Sender&lt;DonateClan&gt;();</c>
/// </summary>
public partial class GameRequests : PersistentSingleton<GameRequests>
{
    const float FirstPingSeconds = 30;
    const float PingInterval = 180;
    const float DeveloperFirstPingSeconds = 2;
    const float DeveloperPingInterval = 12;

    int countPing = 1;

    /// <summary>Creates the component on first use.</summary>
    static T Sender<T>()
        where T : Component, new() => Instance.GameObject.GetOrAdd<T>();

    public static Ping mPing => Sender<Ping>();

    protected override void Start()
    {
        Ping();
        bool isDeveloper = MGDebugHotkey.instance.IsAlive();
        InvokeRepeating(
            nameof(Ping),
            isDeveloper ? DeveloperFirstPingSeconds : FirstPingSeconds,
            isDeveloper ? DeveloperPingInterval : PingInterval
        );
    }

    public void Ping() => mPing.Request(countPing++);
}
