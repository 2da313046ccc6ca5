namespace Vantorix.Tests;

public class RushBossTests
{
    public static TheoryData<int> Bosses => [.. Enumerable.Range(1, RushBook.Bosses.Count)];

    [Theory]
    [MemberData(nameof(Bosses))]
    public void Every_boss_of_the_boss_rush_has_the_health_of_its_level_and_can_be_defeated(int number)
    {
        int level = number * RushLadder.LevelsOfBoss;
        TestBattle.Begin(
            scene: "BossRush",
            before: () =>
            {
                RushState.BossRushShip = 1;
                RushFight.Prepare(level, isVideo: false);
            }
        );
        for (int frame = 0; frame < 20 * 60 && !BossRushGameManager.BossEnemies.Any(); frame++)
            World.Tick();
        TestShip.Run(1);
        Assert.Equal(BattleOutcome.None, GameManager.Instance.Outcome);
        Assert.InRange(
            BossRushGameManager.BossEnemies.Sum(static foe => foe.maxHp) / RushBook.Health[level - 1],
            0.95f,
            MGBossController.MGBOSS_HP_MULT * 1.05f
        );
        for (int second = 0; second < 60 && GameManager.Instance.Outcome == BattleOutcome.None; second++)
        {
            foreach (Enemy foe in GameObject.FindAll<Enemy>().Where(static foe => foe.IsActiveAndEnabled).ToArray())
            {
                if (foe is MGBaseModule { parentBossController: { } boss })
                    boss.KillCurrentPhase(false);
                else if (foe.IsAlive())
                    foe.TakePureDamage(1_000_000);
            }
            TestShip.Run(1);
        }
        Assert.Equal(BattleOutcome.Won, GameManager.Instance.Outcome);
    }

    [Fact]
    public void Clock_is_audible_in_the_last_fifteen_seconds()
    {
        HashSet<string> heard = [];
        TestBattle.Begin(
            scene: "BossRush",
            before: static () =>
            {
                MGBufferLite.Set_CanDie(false);
                RushState.BossRushShip = 1;
                RushFight.Prepare(1, isVideo: false);
            }
        );
        BossRushGameManager clock = BossRushGameManager.Instance!;
        float end = RushBook.SecondsOf(1);
        while (clock.SecondsPassed < end - 15.5f)
            World.Tick();
        Audio.Listener = (clip, _, _) => heard.Add(clip);
        for (; clock.SecondsPassed < end - 14.5f; World.Tick())
            Audio.Mix(new float[2]);
        Audio.Listener = null;
        Assert.Contains("match-clock", heard);
    }

    /// <summary>One of them leaves the destroyed ship with a delay.</summary>
    [Fact]
    public void Selected_drones_are_back_after_a_quick_revive()
    {
        int[] chosen = [3, 8];
        TestBattle.Begin(
            scene: "BossRush",
            before: () =>
            {
                for (int slot = 0; slot < chosen.Length; slot++)
                    RushState.SetBossRushDrone(slot, chosen[slot]);
                RushState.BossRushShip = 1;
                RushFight.Prepare(1, isVideo: false);
            }
        );
        TestShip.Run(1);
        Player.Instance.ForceDeath();
        TestShip.Run(0.5f);
        GameManager.Instance.Revive();
        TestShip.Run(2);
        Assert.All(
            chosen,
            static drone =>
                Assert.True(
                    Player.Instance.miniShip[drone - 1] is { Active: true } there
                        && there.Get<MiniShipController>()!.timeLife > 1000
                )
        );
    }
}
