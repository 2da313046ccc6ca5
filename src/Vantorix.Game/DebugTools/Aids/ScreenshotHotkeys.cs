namespace Vantorix.Game;

/// <summary>
/// Hotkeys for staging screenshots of a battle: F3 starts the boss's next phase, F4 removes all enemies.
/// </summary>
public sealed class ScreenshotHotkeys : Component
{
    public static ScreenshotHotkeys? Instance;

    protected override void Wake() => Instance = this;

    protected override void Update()
    {
        if (Input.WasKeyPressed(Key.F3))
            StartNextBossPhase();
        if (Input.WasKeyPressed(Key.F4))
            RemoveAllEnemies();
    }

    public static void StartNextBossPhase()
    {
        if (GameObject.FindFirst<BossController>() is { } boss)
            boss.StartPhase(boss.PhaseIndex + 1);
    }

    public static void RemoveAllEnemies()
    {
        Log.Error("BOMB");
        foreach (Enemy enemy in GameObject.FindAll<Enemy>().ToArray())
        {
            if (enemy.Exists())
                enemy.GameObject.Destroy();
        }
    }
}
