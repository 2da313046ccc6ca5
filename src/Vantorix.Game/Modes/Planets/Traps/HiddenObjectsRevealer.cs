namespace Vantorix.Game;

/// <summary>Reveals hidden objects when its enemy is killed.</summary>
public sealed class HiddenObjectsRevealer : Component
{
    /// <summary>Revealed side by side, where the enemy was killed.</summary>
    public GameObject[] ObjectsSideBySide = [];

    /// <summary>Revealed at their own places.</summary>
    public GameObject[] ObjectsInPlace = [];

    /// <summary>Distance between the objects that are revealed side by side.</summary>
    public float Spacing = 1.2f;

    protected override void OnEnable()
    {
        foreach (GameObject hidden in ObjectsSideBySide.Concat(ObjectsInPlace))
            hidden.SetActive(false);
        Get<Enemy>()!.Killed.Add(Reveal);
    }

    protected override void OnDisable() => Get<Enemy>()!.Killed.Remove(Reveal);

    void Reveal()
    {
        foreach (GameObject hidden in ObjectsInPlace)
            hidden.SetActive(true);
        float middle = (ObjectsSideBySide.Length - 1) / 2f;
        for (int i = 0; i < ObjectsSideBySide.Length; i++)
        {
            ObjectsSideBySide[i].Transform.Position = Transform.Position + new Vector2(Spacing * (i - middle), 0);
            ObjectsSideBySide[i].SetActive(true);
        }
    }
}
