namespace Vantorix.Game;

/// <summary>A group that goes with the last of its members, and is whole again when it comes back.</summary>
public class BulletAutoRelease : Component
{
    /// <summary>Who counts; all children when empty.</summary>
    public GameObject[] coreObjects = [];

    protected override void OnEnable()
    {
        foreach (Transform child in Transform.Children)
            child.GameObject.SetActive(true);
    }

    protected override void Update()
    {
        bool isLeft = coreObjects.Length > 0 ? Array.Exists(coreObjects, static one => one.Active) : Transform.Children.Any(static child => child.GameObject.Active);
        if (!isLeft && !PoolUtils.Despawn(Transform))
            GameObject.SetActive(false);
    }
}
