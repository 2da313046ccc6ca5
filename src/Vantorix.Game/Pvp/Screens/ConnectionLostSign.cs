namespace Vantorix.Game;

/// <summary>
/// Warns during a match or race that the connection is lost. Nothing in the battle may hide the warning, because only
/// seconds are left to reconnect.
/// </summary>
public sealed class ConnectionLostSign : Component
{
    public GameObject Sign = null!;

    protected override void Start() => Update();

    protected override void Update() =>
        Sign.SetActive(
            MatchFlow.Current is { IsConnectionLost: true } || SurvivalRace.Current is { IsConnectionInterrupted: true }
        );
}
