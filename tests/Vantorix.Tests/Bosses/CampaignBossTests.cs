/*
 * Checks rules that the campaign's bosses have to keep, mainly by creating each one and inspecting
 * its animation states, parts, health and shots. Several tests go through the shared list of boss
 * numbers, while others pick a single boss whose shots show the rule. Little time is simulated,
 * since the values under test are there as soon as a boss has been created or has run a frame.
 */
namespace Vantorix.Tests;

public class CampaignBossTests : GameTest
{
    /// <summary>
    /// Built from the boss count, so a boss that is added is tested without any change here.
    /// </summary>
    static readonly int[] Bosses = [.. Enumerable.Range(1, GameNumbers.BossCount)];

    /// <summary>Otherwise, the boss would stay idle for ever.</summary>
    [Fact]
    public void Every_shot_of_a_boss_leads_back_to_its_main_one()
    {
        TestShip.CreateIdle();
        // Collects all faulty states before asserting, so that one run names every one of them.
        List<string> wrong = [];
        foreach (int number in Bosses)
        {
            BossController boss = TestBattle.CreateBoss<BossController>(number);
            for (int phase = 0; phase < boss.Phases.Count; phase++)
            {
                string main = $"P{phase}_S0";
                for (int shot = 0; shot < boss.Phases[phase].AttackCount; shot++)
                {
                    string name = $"P{phase}_S{shot}";
                    AnimationState? state = boss.BodyAnimator!.Data!.States.GetValueOrDefault(name);
                    // Shot 0 must loop and raise OnAttackFinished, which lets the next attack be
                    // chosen. Any other shot must name the main one as its successor: P1_S2 needs
                    // P1_S0 as Next. A missing state fails in both cases.
                    bool doesReturn =
                        shot == 0
                            ? state is { Loops: true }
                                && state.Events.Exists(static e =>
                                    e.Method == nameof(BossEventReceiver.OnAttackFinished)
                                )
                            : state?.Next == main;
                    if (!doesReturn)
                        wrong.Add($"boss {number}: {name}");
                }
            }
        }
        Assert.Empty(wrong);
    }

    [Fact]
    public void Parts_of_a_boss_have_all_of_its_health_together() =>
        Assert.All(
            Bosses,
            static number =>
            {
                TestShip.CreateIdle();
                BossController boss = TestBattle.CreateBoss<BossController>(number);
                World.RunFrame();
                Assert.All(boss.Phases, static phase => Assert.NotEmpty(phase.Parts));
                // The shares are fractions of the boss's health over all phases. The tolerance
                // allows for rounded shares.
                Assert.Equal(1, boss.ChildParts.Sum(static part => part.HealthShare), 0.02f);
            }
        );

    [Fact]
    public void Every_boss_has_more_health_on_each_higher_difficulty() =>
        Assert.All(
            Bosses,
            static number =>
            {
                float[] healths =
                [
                    .. Enumerable
                        .Range(Difficulties.Normal, Difficulties.Count)
                        .Select(difficulty => TestBoss.Meet(number, difficulty: difficulty).MaxHealth),
                ];
                // Removing duplicates and sorting changes nothing only if the values rise
                // strictly: 100, 100, 150 would become 100, 150 and fail.
                Assert.Equal(healths.Distinct().Order(), healths);
            }
        );

    /// <summary>Without its limit for crystals, the boss of a level that is added would never appear.</summary>
    [Fact]
    public void Boss_after_the_last_one_pays_as_much_as_that()
    {
        static (int, (RewardType, int)) Pay(int boss) =>
            (GameNumbers.GetMaxCrystals(boss), BossRewardPanel.GetReward(boss));
        // The number after the last boss has no entry of its own and must fall back to the last
        // one's limit and reward.
        Assert.Equal(Pay(GameNumbers.BossCount), Pay(GameNumbers.BossCount + 1));
    }

    /// <summary>
    /// The battle may raise a boss's health after creating it, and then applies the difficulty again.
    /// </summary>
    [Fact]
    public void Applying_a_difficulty_twice_adds_its_bullets_only_once_and_keeps_the_gaps_between_them()
    {
        _ = new TestShip();
        BossVariant plain = Templates.Create(BossCatalog.GetWavePath(1, 1)).Get<BossVariant>()!;
        BossVariant hard = Templates.Create(BossCatalog.GetWavePath(1, Difficulties.Count)).Get<BossVariant>()!;
        // Counted after creation has applied the difficulty once; the next call applies it again.
        int[] once = Bullets(hard);
        hard.CreateOrUpdateBoss();
        Assert.Equal(once, Bullets(hard));
        Assert.True(once.Sum() > Bullets(plain).Sum());
        Assert.Equal(Drift(plain), Drift(hard), 0.01f);

        static int[] Bullets(BossVariant wave) =>
            [.. wave.GetAllInChildren<BaseShot>(inactive: true).Select(static shot => shot.BulletCount)];
        // Total angle by which a fan drifts: 12 bullets in 3 ways form 4 lines with 3 gaps, so a
        // shift of 2 degrees makes 6. Additional lines must not widen this total.
        static float Drift(BossVariant wave) =>
            wave.GetAllInChildren<OvertakingFanShot>(inactive: true)
                .Sum(static fans => fans.DegreesShiftedPerLine * (fans.BulletCount / fans.WayCount - 1));
    }

    [Fact]
    public void Extra_bullets_of_a_fan_that_is_fired_at_once_get_their_own_directions()
    {
        SwayingFanBurstShot normal = FindFan(Difficulties.Normal);
        SwayingFanBurstShot hard = FindFan(Difficulties.Hard);
        Assert.True(hard.BulletCount > normal.BulletCount);
        // As many ways as bullets means that no two bullets share a direction. If only the bullet
        // count grew, the extra ones would fly on top of others.
        Assert.Equal(hard.BulletCount, hard.WayCount);

        static SwayingFanBurstShot FindFan(int difficulty) =>
            TestBoss.Meet(6, difficulty: difficulty).GetInChildren<SwayingFanBurstShot>(inactive: true)!;
    }
}
