namespace Vantorix.Game;

/// <summary>
/// Gives features access to their requests. Each type of request has a property like <see cref="Ping"/> in the folder
/// of its feature. The class also pings the server at regular intervals.
/// </summary>
public partial class GameRequests : PersistentSingleton<GameRequests>
{
    const float FirstPingSeconds = 30;
    const float PingInterval = 180;

    // Developers see sooner whether the server answers.
    const float DeveloperFirstPingSeconds = 2;
    const float DeveloperPingInterval = 12;

    int nextPingNumber = 1;

    /// <summary>Returns the component that sends a type of request. It is created on first use.</summary>
    static T GetOrAddBehaviour<T>()
        where T : Component, new() => Instance.GameObject.GetOrAdd<T>();

    public static PingBehaviour Ping => GetOrAddBehaviour<PingBehaviour>();

    protected override void Start()
    {
        SendPing();
        bool isDeveloper = DevPanel.Instance.Exists();
        CallRepeatedly(
            nameof(SendPing),
            isDeveloper ? DeveloperFirstPingSeconds : FirstPingSeconds,
            isDeveloper ? DeveloperPingInterval : PingInterval
        );
    }

    public void SendPing()
    {
        Ping.SendPing(nextPingNumber);
        nextPingNumber++;
    }
}
