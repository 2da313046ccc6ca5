namespace Vantorix.Game;

/// <summary>Leaves something from the pool where it appears.</summary>
public sealed class LeavesBehind : Component
{
    public string template = "";

    protected override void OnEnable() => Pools.Spawn(template, Transform.Position);
}
