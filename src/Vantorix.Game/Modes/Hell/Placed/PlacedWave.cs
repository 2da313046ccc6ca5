namespace Vantorix.Game;

/// <summary>A group that goes when nobody is left in it, and tells its map.</summary>
public sealed class PlacedWave : Component
{
    protected override void Update()
    {
        if (Transform.ChildCount > 0)
            return;
        if (GameManager.Instance is { isHellMode: true })
            LoadWaveHellMode.StartNext(Transform.Parent);
        GameObject.Destroy();
    }
}
