/*
 * Lets a bot play whole campaign levels to prove that they can be finished and that their waves
 * come in order. Play runs the battle frame by frame, notes each new wave number and returns a
 * description of what went wrong, or an empty string on success. The tests compare that string
 * with "", so a failure message names the level, the wave and the enemies left.
 */
namespace Vantorix.Tests;

public class CampaignTests : GameTest
{
    /// <summary>
    /// The limit is 28,800 frames, or eight minutes at 60 frames a second, after which a level
    /// counts as stuck.
    /// </summary>
    const int MaxFrames = 8 * 60 * 60;

    /// <summary>Lets the bot play a level with a strong ship that never dies. Returns what goes wrong.</summary>
    static string Play(int level)
    {
        TestProfile.CreatePlayer();
        // The level number is the seed, so a failing level can be played again with the same
        // random numbers.
        GameRandom.Seed(level);
        TestBattle.Begin(level);
        PlayerBot.SetEnabled(true);
        List<int> waves = [];
        string early = "";
        for (int frame = 0; BattleManager.State != BattleState.Survived; frame++)
        {
            if (frame == MaxFrames)
                return $"level {level} is stuck in wave {waves.LastOrDefault()}: {DescribeRemainingEnemies()}";
            // Both values are set again before every frame, so nothing that happens in the battle
            // can change them for long.
            PlayerShip.Instance.CanDie = false;
            PlayerController.Instance.Damage.TeamFactor = 60;
            World.RunFrame();
            int wave = LevelManager.Instance.WaveNumber;
            // An empty list yields 0 here, so a wave number of 0 before the first wave is not
            // recorded.
            if (wave == waves.LastOrDefault())
                continue;
            waves.Add(wave);
            int left = Battlefield.Enemies.Count(static enemy => WaveTracker.Has(enemy));
            if (left > 0)
                early += $" wave {wave} began while {left} enemies were left;";
        }
        int count = LevelManager.Instance.WaveCount;
        // The numbers must be exactly 1 to count: for three waves, 1,3 fails because one was
        // skipped, and so does 1,2 because the level ended early.
        return waves.SequenceEqual(Enumerable.Range(1, count))
            ? early
            : $"level {level} had the waves {string.Join(',', waves)} of {count};{early}";
    }

    static string DescribeRemainingEnemies() =>
        string.Join(
            "; ",
            Battlefield
                .Enemies.Where(static enemy => WaveTracker.Has(enemy))
                .Select(static enemy => $"{enemy.Transform.Position} kind {enemy.Kind} health {enemy.Health}")
        );

    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    [InlineData(57)]
    public void Level_plays_all_its_waves_and_ends_with_a_victory(int level) => Assert.Equal("", Play(level));

    /// <summary>
    /// Assert.All goes on after a failure and reports the failures together, so one run lists every
    /// level that cannot be completed.
    /// </summary>
    [Fact, Trait("Category", "Slow")]
    public void All_campaign_levels_can_be_completed() =>
        Assert.All(Enumerable.Range(1, GameNumbers.CampaignLevelCount), static level => Assert.Equal("", Play(level)));
}
