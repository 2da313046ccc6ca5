/*
 * Plays boss rush fights in a simulated battle and checks bosses, clock, drones and rewards. A
 * fight needs the ship and any drones to be set first, then the boss to be chosen by level, and
 * only then the battle scene to begin. The reward tests skip the battle and report a percentage of
 * damage directly.
 */
namespace Vantorix.Tests;

public class BossRushBattleTests : GameTest
{
    public static TheoryData<int> Bosses => [.. Enumerable.Range(1, BossRushCatalog.Bosses.Count)];

    [Theory]
    [MemberData(nameof(Bosses))]
    public void Every_boss_of_the_boss_rush_meets_the_chosen_ship_and_has_the_health_of_its_level(int number)
    {
        // A multiple of the levels per boss, so each number leads to a different boss.
        int level = number * BossRushRules.LevelsPerBoss;
        ProtectedData.Set(Ships.GetOwnedKey(2), 1);
        BossRushState.ShipNumber = 2;
        BossRushFight.ChooseBoss(level, isFreeReward: false);
        TestBattle.Begin(scene: "BossRush");
        Assert.Equal(2, PlayerController.Instance.CurrentShip);
        RunUntil(static () => BossRushTimer.BossEnemies.Any());
        Run(1);
        // The boss must still be alive, or the health below would be measured after the fight.
        Assert.Equal(BattleOutcome.None, BattleManager.Instance.Outcome);
        // Adds up all bosses of the fight. The factor is allowed but not required, with a
        // tolerance of 5 percent at both ends.
        Assert.InRange(
            BossRushTimer.BossEnemies.Sum(static foe => foe.MaxHealth) / BossRushCatalog.CalculateHealth(level),
            0.95f,
            BossController.DefaultHealthFactor * 1.05f
        );
        // Repeats the blows each second, because a boss may go through several phases. After 60
        // seconds it gives up, and the last assertion fails.
        for (int second = 0; second < 60 && BattleManager.Instance.Outcome == BattleOutcome.None; second++)
        {
            // Works on a copy, as destroying one enemy can remove others. That is also why each
            // one is checked for existence before it is hit.
            foreach (Enemy foe in GameObject.FindAll<Enemy>().Where(static foe => foe.IsActiveAndEnabled).ToArray())
            {
                if (foe is BossPart { OwningBoss: { } boss })
                    boss.KillCurrentPhaseParts(false);
                else if (foe.Exists())
                    foe.TakePureDamage(1_000_000);
            }
            Run(1);
        }
        Assert.Equal(BattleOutcome.Won, BattleManager.Instance.Outcome);
    }

    [Fact]
    public void Clock_is_audible_only_in_the_last_fifteen_seconds()
    {
        // The ship has to survive until the clock starts, which takes nearly the whole time limit.
        DeathSwitch.SetCanDie(false);
        BossRushState.ShipNumber = 1;
        BossRushFight.ChooseBoss(1, isFreeReward: false);
        TestBattle.Begin(scene: "BossRush");
        bool isTicking = false;
        Audio.Listener = (clip, _, _) => isTicking |= clip == "match-clock";
        RunUntil(() =>
        {
            Assert.False(BattleManager.Instance.IsWon, "The boss was destroyed too early, which stops the clock.");
            Audio.Mix(new float[2]);
            return isTicking;
        });
        Audio.Listener = null;
        // The run stops at the first tick heard, so the time left at that moment is the start of
        // the ticking.
        Assert.Equal(15, BossRushCatalog.GetTimeLimit(1) - BossRushTimer.Instance!.SecondsPassed, 0.1f);
    }

    /// <summary>One of them leaves the destroyed ship with a delay.</summary>
    [Fact]
    public void Selected_drones_are_back_after_a_quick_revive()
    {
        int[] chosen = [3, 8];
        // Slots count from 1, so drone 3 goes into slot 1 and drone 8 into slot 2.
        for (int i = 0; i < chosen.Length; i++)
            BossRushState.SetDrone(slot: i + 1, chosen[i]);
        BossRushState.ShipNumber = 1;
        BossRushFight.ChooseBoss(1, isFreeReward: false);
        TestBattle.Begin(scene: "BossRush");
        Run(1);
        PlayerShip.Instance.Kill();
        // Short enough for the revive to come while a drone may still be leaving.
        Run(0.5f);
        BattleManager.Instance.Revive();
        Run(2);
        // Being present is not enough: more than 1000 seconds must remain, which rules out a drone
        // that is about to leave.
        Assert.All(
            chosen,
            static drone =>
                Assert.True(
                    PlayerShip.Instance.FindDrone(drone) is { IsActive: true } there
                        && there.Get<DroneController>()!.SecondsLeft > 1000
                )
        );
    }

    [Fact]
    public void Every_fight_pays_coins_in_proportion_to_the_damage()
    {
        _ = new TestShip();
        ServerAnnouncements.BossRushSeason = new() { League = 2, UnlockedLevel = 40 };
        BossRushState.Level = 40;
        // Three results at the same level, with 100, 50 and 0 percent damage, are paid in this
        // order as the array is filled.
        int[] paid = [.. new[] { 100, 50, 0 }.Select(BossRushFight.GrantAndReportResult)];
        Assert.True(paid[0] > 0);
        Assert.Equal([paid[0] / 2, 0], paid[1..]);
        // The coins are expected to start at 0, so the balance equals the three payments.
        Assert.Equal(paid.Sum(), BossRushState.GetCoins());
    }

    [Fact]
    public void Every_boss_of_the_boss_rush_gives_medals_for_the_boss_event()
    {
        _ = new TestShip();
        TestEvents.Start(days: 3, MiniEvent.Bosses);
        for (int boss = 1; boss <= BossRushCatalog.Bosses.Count; boss++)
        {
            // Medals add up over the rounds, so each boss is measured against the balance just
            // before it.
            int before = CampaignRecords.GetBossMedals();
            BossRushState.Level = boss * BossRushRules.LevelsPerBoss;
            BossRushFight.GrantAndReportResult(100);
            Assert.True(CampaignRecords.GetBossMedals() > before, $"Boss {boss} gave no medals.");
        }
    }
}
