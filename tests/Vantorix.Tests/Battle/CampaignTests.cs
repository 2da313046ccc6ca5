namespace Vantorix.Tests;

public class CampaignTests
{
    const int MaxFrames = 8 * 60 * 60;

    /// <summary>Steers an invulnerable ship towards the nearest target.</summary>
    static void Steer()
    {
        if (!PlayerController.instanceExists || Player.Instance.isDead)
            return;
        PlayerController ship = PlayerController.Instance;
        Player.Instance.canDie = Player.canTakeShip = false;
        ship.damageMult = 60;
        Vector2 at = ship.Transform.Position;
        Vector2? target = GameManager
            .aliveEnemies.Where(e => e.isInsideScreen)
            .Select(e => (Vector2?)e.Transform.Position)
            .Concat(GameManager.aliveStones.Where(s => s.isInsideScreen).Select(s => (Vector2?)s.Transform.Position))
            .OrderBy(p => MathF.Abs(p!.Value.X - at.X))
            .FirstOrDefault();
        if (target is { } to && GameManager.Instance.countMove == ShipPhase.InPlay)
            ship.Transform.Position = new Vector2(at.X + Math.Clamp(to.X - at.X, -0.14f, 0.14f), at.Y);
    }

    static string Play(int level, out float seconds)
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        GameManager.levelScene = level;
        GameManager.difficultLevelCampaign = 0;
        Rng.Seed(level);
        Scenes.Load("Level");
        List<int> waves = [];
        string early = "";
        int frame = 0;
        for (; frame < MaxFrames && GameManager.state != GameManager.State.Win; frame++)
        {
            World.Tick();
            Steer();
            if (!LevelManager.instanceExists || LevelManager.Instance.countWave is 0)
                continue;
            int wave = LevelManager.Instance.countWave;
            if (waves.Count > 0 && waves[^1] == wave)
                continue;
            waves.Add(wave);
            int left = GameManager.aliveEnemies.Count(enemy => WaveTracker.Has(enemy));
            if (left > 0)
                early += $" wave {wave} began while {left} enemies were left;";
        }
        Player.canTakeShip = true;
        seconds = frame / 60f;
        int length = LevelManager.Instance.waveLength;
        if (frame == MaxFrames)
            return $"level {level} is stuck in wave {waves.LastOrDefault()} of {length}, because {WaveTracker.Count} enemies are left: {RemainingEnemies}";
        return waves.SequenceEqual(Enumerable.Range(1, length))
            ? early
            : $"level {level} had the waves {string.Join(',', waves)} of {length};{early}";
    }

    static string RemainingEnemies =>
        string.Join(
            "; ",
            GameObject
                .FindAll<Enemy>()
                .Where(e => WaveTracker.Has(e))
                .Select(e => $"{e.Transform.Position} kind {e.typeEnemy} hp {e.hp}")
        );

    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    [InlineData(57)]
    public void Level_plays_all_its_waves_and_ends_with_a_victory(int level) => Assert.Equal("", Play(level, out _));

    [Fact, Trait("Category", "Slow")]
    public void All_campaign_levels_can_be_completed()
    {
        List<string> wrong = [];
        for (int level = 1; level <= GameNumbers.MAX_LEVEL; level++)
        {
            string problem = Play(level, out float seconds);
            Console.WriteLine($"level {level}: {seconds:0} s {problem}");
            if (problem != "")
                wrong.Add(problem);
        }
        Assert.Empty(wrong);
    }
}
