namespace Vantorix.Game;

/// <summary>
/// Hotkeys for staging screenshots of a battle: F3 starts the boss's next phase, F4 removes all enemies.
/// </summary>
public sealed class MGScreenshotManager : Component
{
    public static MGScreenshotManager? instance;

    protected override void Wake() => instance = this;

    protected override void Update()
    {
        if (Input.KeyDown(Key.F3))
            ChangePhase();
        if (Input.KeyDown(Key.F4))
            DropBomb();
    }

    public static void ChangePhase()
    {
        if (GameObject.FindFirst<MGBossController>() is { } boss)
            boss.ChangePhase(boss.currentPhase + 1);
    }

    public static void DropBomb()
    {
        Log.Error("BOMB");
        foreach (Enemy enemy in GameObject.FindAll<Enemy>().ToArray())
        {
            if (enemy.IsAlive())
                enemy.GameObject.Destroy();
        }
    }
}
