namespace Vantorix.Game;

/// <summary>
/// Where features reach their requests. Each has a property of its own in its feature's folder:
/// <c>public static DonateClan mDonateClan => Sender&lt;DonateClan&gt;();</c>
/// </summary>
public partial class GameRequests : TSingleton<GameRequests>
{
    const float FirstPing = 30, NextPing = 180;
    const float FirstPingOfDeveloper = 2, NextPingOfDeveloper = 12;

    int countPing = 1;

    /// <summary>The component is made when it is first needed.</summary>
    static T Sender<T>() where T : Component, new() => Instance.GameObject.GetOrAdd<T>();

    public static Ping mPing => Sender<Ping>();

    protected override void Start()
    {
        Ping();
        bool isDeveloper = MGDebugHotkey.instance.IsAlive();
        InvokeRepeating(nameof(Ping), isDeveloper ? FirstPingOfDeveloper : FirstPing, isDeveloper ? NextPingOfDeveloper : NextPing);
    }

    public void Ping() => mPing.Request(countPing++);
}
