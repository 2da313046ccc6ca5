namespace Vantorix.Game;

/// <summary>Reveals hidden objects when its enemy is killed.</summary>
public sealed class HiddenObjectsRevealer : Component
{
    /// <summary>Revealed side by side, where the enemy was killed.</summary>
    public GameObject[] ObjectsSideBySide = [];

    /// <summary>Revealed at their own places.</summary>
    public GameObject[] ObjectsInPlace = [];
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
        foreach (GameObject column in ObjectsInPlace)
            column.SetActive(true);
        for (int i = 0; i < ObjectsSideBySide.Length; i++)
        {
            ObjectsSideBySide[i].Transform.Position =
                Transform.Position + new Vector2(Spacing * (i - (ObjectsSideBySide.Length - 1) / 2f), 0);
            ObjectsSideBySide[i].SetActive(true);
        }
    }
}
