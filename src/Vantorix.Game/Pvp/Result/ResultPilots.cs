namespace Vantorix.Game;

/// <summary>What the pilots who came along have learned.</summary>
public sealed class ResultPilots : Component
{
    public UIPilotAddEXP gains = null!;

    protected override void Start() => gains.Show(UIGameplay.instance?.pilotExpAdd ?? 0);
}
