namespace Vantorix.Game;

/// <summary>
/// A small test scene for the engine: the ship, a ring of pattern bullets, a target, and a dialog that pauses the game.
/// </summary>
public sealed class TestField : Component
{
    const string PauseOwner = nameof(TestField);

    public static void Register() =>
        Scenes.Register(
            nameof(TestField),
            static () =>
            {
                // The ship needs a battle to exist, but this one does not run.
                GameObject battle = new("Battle");
                BattleManager manager = battle.Add<BattleManager>();
                BattleScreen screen = battle.Add<BattleScreen>();
                screen.Enabled = false;
                manager.Enabled = false;
                BattleManager.State = BattleState.Playing;
                new GameObject("Background").Add<StarField>();
                new GameObject(nameof(TestField)).Add<TestField>();
            }
        );

    // For the test script tests/drive/window/field.txt.
    public int AnswerCount { get; private set; }
    public static float ShipX => PlayerController.Instance.Transform.Position.X;

    protected override void Start()
    {
        Templates.Create(PlayerShipTemplate.Name, PlayerShipTemplate.StartPosition);
        Templates.Create("Patterns/Gallery/Ring");
        Enemy target = Pools.Spawn<Enemy>("Enemies/WaveEnemy", new Vector2(0, 4.6f));
        target.ApplyWaveData(new() { Health = 100_000, Kind = 9 });
        target.StartInWave();
        Transform canvas = new GameObject("Canvas").Add<Canvas>().Transform;
        canvas.AddButton("Stop", new Vector2(270, 590), new Vector2(140, 76), AskQuestion, "ui/button-secondary");
    }

    /// <summary>Makes the ship invulnerable, as an active shield would.</summary>
    protected override void Update() => CurrentBattle.IsShieldOrBombActive = true;

    protected override void OnDestroy() => CurrentBattle.IsShieldOrBombActive = false;

    void AskQuestion()
    {
        GameSpeed.Request(PauseOwner, 0);
        ConfirmPopup.Instance.Show("The test field is paused. Continue?", Resume, Resume, "Stopped");
    }

    void Resume()
    {
        AnswerCount++;
        GameSpeed.Release(PauseOwner);
    }
}
