/*
 * Lets the bot fly real battles and staged dangers. Play runs a whole seeded battle and returns
 * its BotRun, from which the tests read result and deaths. The evasion tests place one danger in a
 * TestBattle and run it with and without the bot: the ship has to die without it, or its survival
 * would prove nothing.
 */
namespace Vantorix.Tests;

public class BotTests : GameTest
{
    /// <summary>
    /// 57,600 frames, or 16 minutes at 60 a second, so that a battle without an end cannot hang the
    /// test.
    /// </summary>
    const int MaxFrames = 16 * 60 * 60;

    /// <summary>
    /// Seeds the random numbers just before the start, so the battle depends on level and seed. If
    /// the frames run out, the run comes back with no result.
    /// </summary>
    static BotRun Play(int level, int seed, bool usesSafeZones = false)
    {
        TestProfile.CreatePlayer();
        GameRandom.Seed(seed);
        new DevBattle { Level = level, HasBot = true }.Start();
        BotRun? run = null;
        for (int frame = 0; frame < MaxFrames && run?.Result == null; frame++)
        {
            World.RunFrame();
            // The run appears only some frames after the start. Once it is found the first
            // condition skips the rest, so the bot is set up just once, in the frame of the
            // discovery.
            if (run != null || (run = GameObject.FindFirst<BotRun>()) == null || !usesSafeZones)
                continue;
            // The bot is switched off and on again around the choice of safe zones. The chained
            // assignment sets Enabled first.
            PlayerBot bot = PlayerBot.SetEnabled(false);
            bot.ShouldUseSafeZones = bot.Enabled = true;
        }
        return run!;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Bot_wins_the_first_level_without_dying_by_both_ways_to_find_a_safe_place(bool usesSafeZones)
    {
        BotRun run = Play(1, seed: 1, usesSafeZones);
        Assert.Equal((BotRunResult.Won, 0), (run.Result, run.DeathCount));
    }

    /// <summary>This makes bugs reproducible. The boss of this level opens its holes in random order.</summary>
    [Fact]
    public void Same_seed_replays_the_same_battle_including_its_boss()
    {
        // The next random number is compared too. It differs if one battle drew more numbers than
        // the other, even when the deaths are equal.
        static (int, float) Fly() => (Play(12, seed: 1).DeathCount, GameRandom.Fraction);
        Assert.Equal(Fly(), Fly());
    }

    /// <summary>
    /// The last death ends the battle, so there is one more death than revives: int.MaxValue is cut
    /// to the two on offer, which makes 3.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 2)]
    [InlineData(int.MaxValue, 3)] // The battle offers two revives.
    public void Bot_counts_every_death_of_a_lost_battle_once(int maxRevives, int deaths)
    {
        TestBattle.Begin();
        BotRun run = new GameObject("BotRun").Add<BotRun>();
        run.IsPartOfSession = true;
        run.MaxRevives = maxRevives;
        for (int second = 0; second < 60 && run.Result == null; second++)
        {
            // Kills the ship only while it lives, then gives it a second to be revived, so each
            // death is caused once.
            if (!PlayerShip.Instance.IsDead)
                PlayerShip.Instance.Die(forced: true);
            Run(1);
        }
        Assert.Equal((BotRunResult.Lost, deaths), (run.Result, run.DeathCount));
    }

    /// <summary>Otherwise the bot would measure battles that no player could fly.</summary>
    [Fact]
    public void Bot_moves_no_further_to_the_side_than_a_player_can()
    {
        TestBattle.Begin();
        // Without evasion only the pickup decides where the bot flies.
        PlayerBot.SetEnabled(true).CanEvade = false;
        Pools.Spawn<Pickup>("Pickup", new Vector2(4.6f, -3)).SetType(Pickup.PowerUp);
        float furthest = 0;
        for (int frame = 0; frame < 180; frame++)
        {
            World.RunFrame();
            furthest = Math.Max(furthest, PlayerShip.Instance.Transform.Position.X);
        }
        // Checks both directions: the bot must reach the limit while chasing the pickup, and must
        // not pass it.
        Assert.Equal(PlayerShip.MaxX, furthest, 0.05f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Bot_evades_shots_after_slow_motion_that_would_otherwise_hit_the_ship(bool hasBot)
    {
        TestBattle.Begin();
        Run(1);
        PlayerBot.SetEnabled(hasBot).Skill = new BotSkill(
            "late",
            MaxNoticedDangers: 8,
            NoticeDelaySeconds: 0.08f,
            SecondsBetweenLookingAway: 0,
            LookAwaySeconds: 0,
            IsGreedy: false
        );
        // Slow motion is over before the gun fires; what is tested is that the bot's reactions
        // work normally again.
        GameSpeed.Request("test", 0.1f);
        Run(2);
        GameSpeed.Release("test");
        FanLockOnShot gun = new GameObject("Gun").Add<FanLockOnShot>();
        gun.Transform.Position = new Vector2(0, 2);
        gun.BulletTemplate = "orb@pink";
        gun.BulletCount = 30;
        gun.WayCount = 1;
        gun.DegreesBetweenWays = 0;
        // With one bullet in each line, 30 bullets take 29 * 0.3 = 8.7 seconds, which fits into
        // the 9 seconds below.
        gun.SecondsBetweenLines = 0.3f;
        gun.BulletSpeed = 6;
        gun.FireShot();
        Run(9);
        Assert.Equal(hasBot, !PlayerShip.Instance.IsDead);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Bot_leaves_a_place_before_a_strike_that_would_otherwise_hit_the_ship(bool hasBot)
    {
        TestBattle.Begin();
        Run(3);
        PlayerBot.SetEnabled(hasBot).Skill = BotSkill.Careful;
        // Aims at where the ship is now, so staying there is deadly.
        Pools.Spawn<FlashGunStrike>("FlashGunStrike", Vector2.Zero).Fire(PlayerShip.Instance.Transform.Position);
        Run(2.5f);
        Assert.Equal(hasBot, !PlayerShip.Instance.IsDead);
    }

    /// <summary>
    /// The choice is an index into the available skills. In the first case 1 and 8 are held, and 0,
    /// at index 1, completes [1, 8, 0]. In the last, 2 would still leave 3 missing, so the answer
    /// is -1.
    /// </summary>
    [Theory]
    [InlineData(new[] { 1, 8 }, new[] { 2, 0, 8 }, 1)]
    [InlineData(new[] { 1, 2 }, new[] { 9, 2 }, 1)]
    [InlineData(new[] { 1, 7 }, new[] { 2 }, -1)]
    public void Bot_prefers_a_new_skill_that_completes_a_combo(int[] current, int[] available, int choice)
    {
        List<int[]> combinations =
        [
            [1, 2, 3],
            [1, 8, 0],
        ];
        Assert.Equal(choice, SkillCombinations.FindBestSkill(combinations, current, available));
    }

    /// <summary>Uses the ship of a new player and no more than the two revives that are offered.</summary>
    [Fact, Trait("Category", "Slow")]
    public void Bot_wins_each_of_the_first_ten_levels_in_30_to_300_seconds()
    {
        List<string> wrong = [];
        for (int level = 1; level <= 10; level++)
        {
            BotRun run = Play(level, seed: level);
            // The time is read before the next Play starts another battle. Exactly 30 and 300
            // seconds still pass.
            if (run.Result != BotRunResult.Won || BattleManager.Instance.SecondsPlayed is < 30 or > 300)
                wrong.Add(run.Summary);
        }
        Assert.Empty(wrong);
    }
}
