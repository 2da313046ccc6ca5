namespace Vantorix.Game;

/// <summary>Where its enemy falls, others come out that were hidden until then.</summary>
public sealed class NSpawnObjOnDes : Component
{
    /// <summary>They appear where it fell, side by side.</summary>
    public GameObject[] spawnObj = [];

    /// <summary>They appear where they are.</summary>
    public GameObject[] heathColumn = [];
    public float apart = 1.2f;

    protected override void OnEnable()
    {
        foreach (GameObject thing in spawnObj.Concat(heathColumn))
            thing.SetActive(false);
        Get<Enemy>()!.onKilled.Add(Reveal);
    }

    protected override void OnDisable() => Get<Enemy>()!.onKilled.Remove(Reveal);

    void Reveal()
    {
        foreach (GameObject thing in heathColumn)
            thing.SetActive(true);
        for (int i = 0; i < spawnObj.Length; i++)
        {
            spawnObj[i].Transform.Position = Transform.Position + new Vector2(apart * (i - (spawnObj.Length - 1) / 2f), 0);
            spawnObj[i].SetActive(true);
        }
    }
}
