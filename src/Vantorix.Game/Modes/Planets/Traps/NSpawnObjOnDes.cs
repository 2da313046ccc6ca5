namespace Vantorix.Game;

/// <summary>Reveals hidden objects when its enemy is killed.</summary>
public sealed class NSpawnObjOnDes : Component
{
    /// <summary>Revealed side by side, where the enemy was killed.</summary>
    public GameObject[] spawnObj = [];

    /// <summary>Revealed at their own places.</summary>
    public GameObject[] heathColumn = [];
    public float apart = 1.2f;

    protected override void OnEnable()
    {
        foreach (GameObject hidden in spawnObj.Concat(heathColumn))
            hidden.SetActive(false);
        Get<Enemy>()!.onKilled.Add(Reveal);
    }

    protected override void OnDisable() => Get<Enemy>()!.onKilled.Remove(Reveal);

    void Reveal()
    {
        foreach (GameObject column in heathColumn)
            column.SetActive(true);
        for (int i = 0; i < spawnObj.Length; i++)
        {
            spawnObj[i].Transform.Position =
                Transform.Position + new Vector2(apart * (i - (spawnObj.Length - 1) / 2f), 0);
            spawnObj[i].SetActive(true);
        }
    }
}
