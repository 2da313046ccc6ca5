namespace Vantorix.Game;

/// <summary>
/// A group of enemies with fixed positions. When all of them are gone, it removes itself and starts the next wave of
/// its map.
/// </summary>
public sealed class PlacedWave : Component
{
    /// <summary>
    /// Creates a group. Health in data/Hell is given in multiples of the health of an ordinary enemy.
    /// </summary>
    public static GameObject Create(string group, float strength)
    {
        GameObject wave = Templates.Create("Hell/" + group, active: false);
        foreach (Enemy enemy in wave.GetAllInChildren<Enemy>(inactive: true))
            enemy.SetFullHealth(enemy.Health * strength);
        if (wave.Get<HellLord>() is { } lord)
            lord.HealthMultiple *= strength;
        return wave;
    }

    /// <summary>Hides the enemies with fixed positions until their wave starts.</summary>
    public void Hide()
    {
        foreach (Transform enemy in Transform.Children)
            enemy.GameObject.Get<TeleportArrival>()?.Hide();
    }

    public void SendEnemies()
    {
        foreach (Transform enemy in Transform.Children.ToArray())
        {
            enemy.GameObject.SetActive(true);
            enemy.GameObject.Get<TeleportArrival>()?.Arrive();
        }
    }

    protected override void Update()
    {
        if (Transform.ChildCount > 0)
            return;
        HellMap.StartNextWaveIn(Transform.Parent);
        GameObject.Destroy();
    }
}
