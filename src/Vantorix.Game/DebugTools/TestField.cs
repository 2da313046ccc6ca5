namespace Vantorix.Game;

/// <summary>
/// A small test scene for the engine: the ship, a ring of pattern bullets, a target, and a dialog that pauses the game.
/// </summary>
public sealed class TestField : Component
{
    const string Pause = nameof(TestField);

    public static void Register() =>
        Scenes.Register(
            nameof(TestField),
            static () =>
            {
                GameObject battle = new("Battle");
                battle.Add<GameManager>().Enabled = battle.Add<UIGameplay>().Enabled = false;
                GameManager.state = GameManager.State.Playing;
                new GameObject("Background").Add<StarField>();
                new GameObject(nameof(TestField)).Add<TestField>();
            }
        );

    public int Answers { get; private set; }

    /// <summary>For the test script tests/drive/window/field.txt.</summary>
    public static float ShipX => PlayerController.Instance.Transform.Position.X;

    protected override void Start()
    {
        Templates.Create(PlayerShip.Template, PlayerShip.StartPosition);
        Templates.Create("Patterns/Gallery/Ring");
        Enemy target = Pools.Spawn<Enemy>("EnemyNew", new Vector2(0, 4.6f));
        target.SetInfo(new() { hp = 100_000, typeEnemy = 9 });
        target.StartNew(0, 0);
        Transform canvas = new GameObject("Canvas").Add<Canvas>().Transform;
        canvas.AddButton("Stop", new Vector2(270, 590), new Vector2(140, 76), Ask, "ui/button-secondary");
    }

    /// <summary>Keeps the ship invincible.</summary>
    protected override void Update() => ItemManager.isInvi = true;

    protected override void OnDestroy() => ItemManager.isInvi = false;

    void Ask()
    {
        TimeScale.Request(Pause, 0);
        DialogConfirm.Instance.Show("The test field is paused. Continue?", Resume, Resume, "Stopped");
    }

    void Resume()
    {
        Answers++;
        TimeScale.Release(Pause);
    }
}
