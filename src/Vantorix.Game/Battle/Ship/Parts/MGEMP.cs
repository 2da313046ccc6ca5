namespace Vantorix.Game;

/// <summary>Stuns every living enemy for as long as the ship's evolve lasts.</summary>
public class MGEMP : Component
{
    public float duration = 5;
    public float damage;
    public bool activateOnEanble = true;

    protected override void OnEnable()
    {
        if (activateOnEanble)
            Activate();
    }

    public void Activate()
    {
        foreach (Enemy enemy in GameManager.aliveEnemies)
            enemy.GotHitByEMP(Player.Instance.evolve_totalActiveTime);
    }
}
