/*
 * Plays battles of the boss rush in its real scene and checks health, clock and drones. Each test
 * stores the ship and the boss in BossRushState and BossRushFight before TestBattle.Begin, because
 * the scene starts with these choices.
 */
namespace Vantorix.Tests;

public class RushBossTests : GameTest
{
    public static TheoryData<int> Bosses => [.. Enumerable.Range(1, BossRushCatalog.Bosses.Count)];

    [Theory]
    [MemberData(nameof(Bosses))]
    public void Every_boss_of_the_boss_rush_meets_the_chosen_ship_and_has_the_health_of_its_level(int number)
    {
        int level = number * BossRushRules.LevelsPerBoss;
        ProtectedData.Set(Ships.GetOwnedKey(2), 1);
        BossRushState.ShipNumber = 2;
        BossRushFight.ChooseBoss(level, isFreeReward: false);
        TestBattle.Begin(scene: "BossRush");
        Assert.Equal(2, PlayerController.Instance.CurrentShip);
        RunUntil(static () => BossRushTimer.BossEnemies.Any());
        Run(1);
        Assert.Equal(BattleOutcome.None, BattleManager.Instance.Outcome);
        // Compares the health of all parts together with the calculated one. The range allows 5%
        // below it, and 5% above the default factor for bosses.
        Assert.InRange(
            BossRushTimer.BossEnemies.Sum(static foe => foe.MaxHealth) / BossRushCatalog.CalculateHealth(level),
            0.95f,
            BossController.DefaultHealthFactor * 1.05f
        );
        // Strikes once a second for up to a minute, since a boss can have several phases and later
        // parts are not there at first.
        for (int second = 0; second < 60 && BattleManager.Instance.Outcome == BattleOutcome.None; second++)
        {
            foreach (Enemy foe in GameObject.FindAll<Enemy>().Where(static foe => foe.IsActiveAndEnabled).ToArray())
            {
                // Parts of a boss are killed through their owner, phase by phase. Other enemies
                // may already be gone because of an earlier kill in the same round, hence the
                // check.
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
    public void Clock_is_audible_in_the_last_fifteen_seconds()
    {
        HashSet<string> heard = [];
        DeathSwitch.SetCanDie(false);
        BossRushState.ShipNumber = 1;
        BossRushFight.ChooseBoss(1, isFreeReward: false);
        TestBattle.Begin(scene: "BossRush");
        BossRushTimer clock = BossRushTimer.Instance!;
        float end = BossRushCatalog.GetTimeLimit(1);
        while (clock.SecondsPassed < end - 15.5f)
        {
            Assert.False(BattleManager.Instance.IsWon, "The boss was destroyed too early, which stops the clock.");
            World.RunFrame();
        }
        // Listens only from 15.5 to 14.5 seconds before the end, so a clock that was heard earlier
        // does not count.
        Audio.Listener = (clip, _, _) => heard.Add(clip);
        for (; clock.SecondsPassed < end - 14.5f; World.RunFrame())
            Audio.Mix(new float[2]);
        // The listener is static and would otherwise stay for later tests.
        Audio.Listener = null;
        Assert.Contains("match-clock", heard);
    }

    /// <summary>One of them leaves the destroyed ship with a delay.</summary>
    [Fact]
    public void Selected_drones_are_back_after_a_quick_revive()
    {
        int[] chosen = [3, 8];
        // Slots count from 1, so drone 3 goes to slot 1 and drone 8 to slot 2.
        for (int i = 0; i < chosen.Length; i++)
            BossRushState.SetDrone(slot: i + 1, chosen[i]);
        BossRushState.ShipNumber = 1;
        BossRushFight.ChooseBoss(1, isFreeReward: false);
        TestBattle.Begin(scene: "BossRush");
        Run(1);
        PlayerShip.Instance.Kill();
        Run(0.5f);
        BattleManager.Instance.Revive();
        Run(2);
        // The long time left tells the selected drones from ones that stay only for a while.
        Assert.All(
            chosen,
            static drone =>
                Assert.True(
                    PlayerShip.Instance.FindDrone(drone) is { IsActive: true } there
                        && there.Get<DroneController>()!.SecondsLeft > 1000
                )
        );
    }
}
