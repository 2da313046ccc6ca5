namespace Vantorix.Game;

/// <summary>Spawns a pooled object at its own position when it is activated.</summary>
public sealed class SpawnOnEnable : Component
{
    public string Template = "";

    protected override void OnEnable() => Pools.Spawn(Template, Transform.Position);
}
