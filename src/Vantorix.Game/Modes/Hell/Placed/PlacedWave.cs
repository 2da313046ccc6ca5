namespace Vantorix.Game;

/// <summary>A group that goes when nobody is left in it, and tells its map.</summary>
public sealed class PlacedWave : Component
{
    /// <summary>Health in data/Hell is counted in enemies of the wave.</summary>
    public static GameObject Make(string group, float strength)
    {
        GameObject made = Templates.Create("Hell/" + group, active: false);
        foreach (Enemy enemy in made.GetAllInChildren<Enemy>(inactive: true))
            enemy.SetHp(enemy.hp * strength);
        if (made.Get<HellLord>() is { } lord)
            lord.health *= strength;
        return made;
    }

    /// <summary>Who has a place waits unseen until his wave begins.</summary>
    public void Hide()
    {
        foreach (Transform enemy in Transform.Children)
            enemy.GameObject.Get<HeroModeEnemyFly>()?.Hide();
    }

    public void Begin()
    {
        foreach (Transform enemy in Transform.Children.ToArray())
        {
            enemy.GameObject.SetActive(true);
            enemy.GameObject.Get<HeroModeEnemyFly>()?.StartInit();
        }
    }

    protected override void Update()
    {
        if (Transform.ChildCount > 0)
            return;
        if (GameManager.Instance is { isHellMode: true })
            LoadWaveHellMode.StartNext(Transform.Parent);
        GameObject.Destroy();
    }
}
