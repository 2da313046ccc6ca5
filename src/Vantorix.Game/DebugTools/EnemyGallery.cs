namespace Vantorix.Game;

/// <summary>
/// Shows all kinds of wave enemies side by side. Each key does something to all of them: F freezes them, B burns them,
/// E stops their guns with an electromagnetic pulse, S raises their shields, W gives them the marks of special enemies,
/// and K destroys them.
/// </summary>
public sealed class EnemyGallery : Component
{
    const int Columns = 4;
    const float Spacing = 1.6f;
    const float TopRowY = 5.4f;

    const float FreezeSeconds = 3;
    const float BurnSeconds = 4;
    const float PulseSeconds = 4;

    readonly List<Enemy> enemies = [];

    public static void Register() =>
        Scenes.Register(
            nameof(EnemyGallery),
            static () =>
            {
                // Enemies need a battle to exist, but this one does not run.
                GameObject battle = new(nameof(BattleManager));
                BattleManager manager = battle.Add<BattleManager>();
                battle.Add<BattleScreen>().Enabled = false;
                manager.Enabled = false;
                new GameObject(nameof(EnemyGallery)).Add<EnemyGallery>();
            }
        );

    protected override void Start()
    {
        BattleManager.State = BattleState.Playing;
        for (int kind = 0; kind < EnemyLook.KindCount; kind++)
        {
            float columnFromCenter = kind % Columns - (Columns - 1) / 2f;
            int row = kind / Columns;
            Vector2 position = new(columnFromCenter * Spacing, TopRowY - row * Spacing);
            Enemy enemy = Pools.Spawn<Enemy>("Enemies/WaveEnemy", position);
            enemy.ApplyWaveData(
                new()
                {
                    Health = 100,
                    BulletSpeed = 4,
                    Kind = kind,
                }
            );
            enemy.StartInWave();
            enemies.Add(enemy);
        }
    }

    protected override void Update()
    {
        if (Input.WasKeyPressed(Key.F))
            FreezeAll();
        if (Input.WasKeyPressed(Key.S))
            enemies.ForEach(static enemy => enemy.Shield.TurnOn());
        if (Input.WasKeyPressed(Key.B))
            enemies.ForEach(static enemy => enemy.Status.ApplyBurn(BurnSeconds));
        if (Input.WasKeyPressed(Key.E))
            enemies.ForEach(static enemy => enemy.Guns.ApplyEmp(PulseSeconds));
        if (Input.WasKeyPressed(Key.W))
            MarkAll();
        if (Input.WasKeyPressed(Key.K))
            KillAll();
    }

    public void FreezeAll() => enemies.ForEach(static enemy => enemy.Flight!.Freeze(FreezeSeconds));

    /// <summary>Gives each enemy one of the three marks, in turn.</summary>
    public void MarkAll()
    {
        foreach (Enemy enemy in enemies)
        {
            enemy.LargeAttack!.Mark.SetActive(enemy.Kind % 3 == 0);
            enemy.DeathShot!.Mark.SetActive(enemy.Kind % 3 == 1);
            enemy.FrostMark!.SetActive(enemy.Kind % 3 == 2);
        }
    }

    public void KillAll()
    {
        enemies.ForEach(static enemy => enemy.Kill());
        enemies.Clear();
    }
}
