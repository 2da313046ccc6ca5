namespace Vantorix.Tests;

public class CampaignTests : GameTest
{
    const int MaxFrames = 8 * 60 * 60;

    /// <summary>Steers an invulnerable ship towards the nearest target.</summary>
    static void Steer()
    {
        if (!PlayerController.HasInstance || PlayerShip.Instance.IsDead)
            return;
        PlayerController ship = PlayerController.Instance;
        PlayerShip.Instance.CanDie = PlayerShip.CanPickUpShips = false;
        ship.Damage.TeamFactor = 60;
        Vector2 at = ship.Transform.Position;
        Vector2? target = Battlefield
            .Enemies.Where(e => e.IsInsideScreen)
            .Select(e => (Vector2?)e.Transform.Position)
            .Concat(Battlefield.Rocks.Where(s => s.IsInsideScreen).Select(s => (Vector2?)s.Transform.Position))
            .OrderBy(p => MathF.Abs(p!.Value.X - at.X))
            .FirstOrDefault();
        if (target is { } to && BattleManager.Instance.FlightPhase == FlightPhase.InPlay)
            ship.Transform.Position = new Vector2(at.X + Math.Clamp(to.X - at.X, -0.14f, 0.14f), at.Y);
    }

    static string Play(int level, out float seconds)
    {
        TestProfile.CreatePlayer();
        CurrentBattle.Level = level;
        CurrentBattle.CampaignDifficulty = Difficulties.Normal;
        GameRandom.Seed(level);
        Scenes.Load("Campaign");
        List<int> waves = [];
        string early = "";
        int frame = 0;
        for (; frame < MaxFrames && BattleManager.State != BattleState.Survived; frame++)
        {
            World.RunFrame();
            Steer();
            if (!LevelManager.HasInstance || LevelManager.Instance.WaveNumber is 0)
                continue;
            int wave = LevelManager.Instance.WaveNumber;
            if (waves.Count > 0 && waves[^1] == wave)
                continue;
            waves.Add(wave);
            int left = Battlefield.Enemies.Count(enemy => WaveTracker.Has(enemy));
            if (left > 0)
                early += $" wave {wave} began while {left} enemies were left;";
        }
        PlayerShip.CanPickUpShips = true;
        seconds = frame / 60f;
        int length = LevelManager.Instance.WaveCount;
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
                .Select(e => $"{e.Transform.Position} kind {e.Kind} hp {e.Health}")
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
        for (int level = 1; level <= GameNumbers.CampaignLevelCount; level++)
        {
            string problem = Play(level, out float seconds);
            Console.WriteLine($"level {level}: {seconds:0} s {problem}");
            if (problem != "")
                wrong.Add(problem);
        }
        Assert.Empty(wrong);
    }
}
