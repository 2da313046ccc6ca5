namespace Vantorix.Game;

/// <summary>
/// Warns during a match or race that the connection is lost. Nothing in the battle may hide the warning, because only
/// seconds are left to reconnect.
/// </summary>
public sealed class NoLineSign : Component
{
    public GameObject sign = null!;

    protected override void Start() => Update();

    protected override void Update() =>
        sign.SetActive(
            MatchFlow.Current is { IsConnectionLost: true }
                || SurvivalManager.Current is { IsConnectionInterrupted: true }
        );
}
