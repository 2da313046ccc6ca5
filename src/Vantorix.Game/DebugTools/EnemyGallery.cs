namespace Vantorix.Game;

/// <summary>
/// Shows all 22 looks of the wave enemies side by side. Keys apply a state to all of them: F ice, S shield, B fire, E
/// electromagnetic pulse, W marks of special enemies, K death.
/// </summary>
public sealed class EnemyGallery : Component
{
    const int Columns = 4;

    readonly List<Enemy> enemies = [];

    public static void Register() =>
        Scenes.Register(
            nameof(EnemyGallery),
            static () =>
            {
                GameObject battle = new(nameof(BattleManager));
                BattleManager manager = battle.Add<BattleManager>();
                battle.Add<BattleScreen>().Enabled = false;
                manager.Enabled = false;
                new GameObject(nameof(EnemyGallery)).Add<EnemyGallery>();
            }
        );

    protected override void Start()
    {
        BattleManager.State = BattleManager.BattleState.Playing;
        for (int kind = 0; kind < EnemyLook.KindCount; kind++)
        {
            Vector2 place = new((kind % Columns - (Columns - 1) / 2f) * 1.6f, 5.4f - kind / Columns * 1.6f);
            Enemy enemy = Pools.Spawn<Enemy>("Enemies/WaveEnemy", place);
            enemy.ApplyWaveData(
                new()
                {
                    Hp = 100,
                    BulletSpeed = 4,
                    Kind = kind,
                }
            );
            enemy.StartInWave(0, 0);
            enemies.Add(enemy);
        }
    }

    protected override void Update()
    {
        if (Input.KeyDown(Key.F))
            FreezeAll();
        if (Input.KeyDown(Key.S))
            enemies.ForEach(static enemy => enemy.TurnShieldOn());
        if (Input.KeyDown(Key.B))
            enemies.ForEach(static enemy => enemy.ApplyBurn(4, 0));
        if (Input.KeyDown(Key.E))
            enemies.ForEach(static enemy => enemy.ApplyEmp(4));
        if (Input.KeyDown(Key.W))
            MarkAll();
        if (Input.KeyDown(Key.K))
            KillAll();
    }

    public void FreezeAll() => enemies.ForEach(static enemy => enemy.Flight!.Freeze(3));

    public void MarkAll()
    {
        foreach (Enemy enemy in enemies)
        {
            enemy.BigAttackMark!.SetActive(enemy.Kind % 3 == 0);
            enemy.DeathShotMark!.SetActive(enemy.Kind % 3 == 1);
            enemy.FrostMark!.SetActive(enemy.Kind % 3 == 2);
        }
    }

    public void KillAll()
    {
        enemies.ForEach(static enemy => enemy.Kill());
        enemies.Clear();
    }
}
