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
                GameObject battle = new(nameof(GameManager));
                battle.Add<GameManager>().Enabled = battle.Add<UIGameplay>().Enabled = false;
                new GameObject(nameof(EnemyGallery)).Add<EnemyGallery>();
            }
        );

    protected override void Start()
    {
        GameManager.state = GameManager.State.Playing;
        for (int kind = 0; kind < EnemyLook.KindCount; kind++)
        {
            Vector2 place = new((kind % Columns - (Columns - 1) / 2f) * 1.6f, 5.4f - kind / Columns * 1.6f);
            Enemy enemy = Pools.Spawn<Enemy>("EnemyNew", place);
            enemy.SetInfo(
                new()
                {
                    hp = 100,
                    speedBullet = 4,
                    typeEnemy = kind,
                }
            );
            enemy.StartNew(0, 0);
            enemies.Add(enemy);
        }
    }

    protected override void Update()
    {
        if (Input.KeyDown(Key.F))
            Freeze();
        if (Input.KeyDown(Key.S))
            enemies.ForEach(static enemy => enemy.enableShield());
        if (Input.KeyDown(Key.B))
            enemies.ForEach(static enemy => enemy.ApplyBurned(4, 0));
        if (Input.KeyDown(Key.E))
            enemies.ForEach(static enemy => enemy.GotHitByEMP(4));
        if (Input.KeyDown(Key.W))
            Mark();
        if (Input.KeyDown(Key.K))
            Kill();
    }

    public void Freeze() => enemies.ForEach(static enemy => enemy.eFly!.BeFrozen(3));

    public void Mark()
    {
        foreach (Enemy enemy in enemies)
        {
            enemy.effectBigEnemy!.SetActive(enemy.typeEnemy % 3 == 0);
            enemy.fxFire!.SetActive(enemy.typeEnemy % 3 == 1);
            enemy.fxFrozenAtt!.SetActive(enemy.typeEnemy % 3 == 2);
        }
    }

    public void Kill()
    {
        enemies.ForEach(static enemy => enemy.Kill());
        enemies.Clear();
    }
}
