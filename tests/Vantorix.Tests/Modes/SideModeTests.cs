/*
 * Flies side battles and world bosses with a bot and compares one line per flight with the record
 * named "levels". Both tests go through the lower Fly method, which sets up a profile and a seed,
 * starts the battle, lets the bot play and adds the line. The callers decide how to start, which
 * seed to use and whether to try again.
 */
using System.Globalization;

namespace Vantorix.Tests;

/// <summary>A bot flies every level outside the campaign. How each battle ends is compared with a record.</summary>
[Trait("Category", "Recorded")]
public sealed class SideModeTests : GameTest
{
    const string WorldBosses = "World bosses";
    const int PlayerLevel = 100;

    /// <summary>
    /// Endless modes are left out, as they have no last level to win.
    /// </summary>
    public static TheoryData<string> Names =>
        [.. SideMode.All.Where(static row => !row.IsEndless).Select(static row => row.Name)];

    /// <summary>
    /// Each with the fleet of a player who has just unlocked it, in three tries at most. No level may hang or be too
    /// hard.
    /// </summary>
    [Theory, MemberData(nameof(Names))]
    public void Bot_wins_every_level_outside_the_campaign(string name)
    {
        SideMode levels = SideMode.FindByName(name);
        List<string> lines = [];
        List<string> wrong = [];
        for (int level = 1; level <= levels.LevelCount; level++)
        {
            BotRun run = Fly(levels, level, seed: level, lines);
            // Only a defeat is tried again; any other result but a win fails at once. Level 7 uses
            // the seeds 7, 1007 and 2007, and each try adds its own line.
            for (int again = 1; again < 3 && run.Result == BotRunResult.Lost; again++)
                run = Fly(levels, level, seed: level + 1000 * again, lines);
            if (run.Result != BotRunResult.Won)
                wrong.Add($"{level}: {run.Summary}");
        }
        // Wins are demanded on every machine. The exact lines are compared only while recording or
        // where the arithmetic is the same.
        Assert.True(wrong.Count == 0, string.Join("\n", wrong));
        if (!Record.IsRecording && !SameMathTheoryAttribute.IsSameMachine)
            return;
        Record record = new("levels");
        record.Add(name, lines);
        // World bosses have their entry in the same record, so their name is added to the ones
        // that may be there.
        record.CheckLeftovers(
            SideMode.All.Where(static row => !row.IsEndless).Select(static row => row.Name).Append(WorldBosses)
        );
        record.AssertUnchanged();
    }

    /// <summary>
    /// Other players have already damaged each of them. The bot fights them with a ship that can be lost, and then until
    /// the time is up.
    /// </summary>
    [SameMathTheory, InlineData(WorldBosses)]
    public void Bot_damages_world_bosses_as_recorded(string name)
    {
        const int BossCount = 4;
        const int TimeLimit = 600;
        const long Health = 20_000_000;
        List<string> lines = [];
        for (int fight = 0; fight < 2 * BossCount; fight++)
        {
            // Fights 0 to 3 meet the four bosses with a ship that can be lost, fights 4 to 7 meet
            // them again with an invulnerable one.
            bool canBeLost = fight < BossCount;
            int boss = fight % BossCount;
            Fly(() => StartFight(boss, canBeLost), $"{fight + 1}", seed: fight, lines);
            // Extends the line that Fly has just added.
            lines[^1] += $"{Record.Separator}{BattleEarnings.Gold} damage to the boss";
        }
        Record record = new("levels");
        record.Add(name, lines);
        record.AssertUnchanged();

        static void StartFight(int boss, bool canBeLost)
        {
            TypicalPlayers.SetUpPlayer(PlayerLevel);
            // The health left falls with the number of the boss: 20, 15, 10 and 5 million.
            WorldBossStatus.Boss = new()
            {
                Id = 1,
                BossNumber = boss,
                StartHealth = Health,
                CurrentHealth = Health * (BossCount - boss) / BossCount,
            };
            Scenes.Load(BattleMode.WorldBoss.Scene);
            // The ship exists only after the scene has loaded, so its protection has to wait until
            // here.
            Run(2);
            if (!canBeLost)
                PlayerShip.Instance.Protection.ExtendInvulnerability(TimeLimit);
        }
    }

    static BotRun Fly(SideMode levels, int level, int seed, List<string> lines) =>
        Fly(() => levels.StartLevel(level), $"{level}", seed, lines);

    static BotRun Fly(Action start, string name, int seed, List<string> lines)
    {
        const float ResultSeconds = 5;
        TestProfile.Begin(static () => Record.Noon);
        GameRandom.Seed(seed);
        start();
        RunUntil(static () => SideMode.HasBattleBegun);
        // The totals are static, so they are cleared once the battle has begun and count this
        // flight alone.
        Battlefield.TotalKills = 0;
        Battlefield.TotalDamage = 0;
        int[] owned = OwnedItems.Count();
        BotRun run = BotFlight.Fly();
        // These values are taken as soon as the bot stops. What the player owns is compared only
        // after five more seconds, when the result has had time to pay its rewards.
        string[] values =
        [
            name,
            $"{run.Result}",
            $@"{TimeSpan.FromSeconds(BattleManager.Instance.SecondsPlayed):m\:ss}",
            $"{run.DeathCount} deaths",
            $"{Battlefield.TotalKills} kills",
            string.Create(CultureInfo.InvariantCulture, $"{Battlefield.TotalDamage:0} damage"),
        ];
        Run(ResultSeconds);
        lines.Add(string.Join(Record.Separator, values) + OwnedItems.DescribeChange(owned));
        return run;
    }
}
