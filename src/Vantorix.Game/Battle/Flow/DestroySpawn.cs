namespace Vantorix.Game;

/// <summary>Goes as soon as a bomb has been picked up.</summary>
public sealed class DestroySpawn : Component
{
    protected override void Update()
    {
        if (UIGameplay.instance is { isDestroySpawn: true })
            GameObject.Destroy();
    }
}
