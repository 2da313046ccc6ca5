namespace Vantorix.Game;

/// <summary>Experience that the pilots aboard have gained.</summary>
public sealed class ResultPilots : Component
{
    public UIPilotAddEXP gains = null!;

    protected override void Start() => gains.Show(UIGameplay.instance?.pilotExpAdd ?? 0);
}
