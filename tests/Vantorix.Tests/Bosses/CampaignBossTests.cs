namespace Vantorix.Tests;

public class CampaignBossTests : GameTest
{
    /// <summary>
    /// Finds errors in a boss's clips. Everything they refer to must exist, and each shot must lead back to the main
    /// one, or the boss would stay idle for ever.
    /// </summary>
    static IEnumerable<string> Mistakes(BossController boss)
    {
        AnimationData clips = boss.BodyAnimator!.Data!;
        for (int phase = 0; phase < boss.Phases.Count; phase++)
        {
            if (boss.Phases[phase].Parts.Count == 0)
                yield return $"phase {phase} has no parts";
            for (int shot = 0; shot < boss.Phases[phase].AttackCount; shot++)
            {
                string main = $"P{phase}_S0";
                string name = $"P{phase}_S{shot}";
                if (!clips.States.TryGetValue(name, out AnimationState? state))
                    yield return $"{name} is missing";
                else if (
                    shot == 0
                        ? !state.Loops
                            || !state.Events.Exists(static e => e.Method == nameof(BossEventReceiver.OnAttackFinished))
                        : state.Next != main
                )
                    yield return $"{name} does not lead back to {main}";
            }
        }
        foreach (
            (string state, AnimationEvent said) in clips.States.Values.SelectMany(static state =>
                state.Events.Select(e => (state.Name, e))
            )
        )
        {
            if (!boss.BodyAnimator.GetAll<Component>().Any(part => NamedCalls.Exists(part.GetType(), said.Method)))
                yield return $"{state} calls the missing method {said.Method}";
            if (
                said.Method == nameof(BossEventReceiver.OnFire)
                && !boss.EventReceiver!.ShotsByName.ContainsKey(said.Argument!)
            )
                yield return $"{state} fires the missing shot {said.Argument}";
        }
    }

    [Fact]
    public void Every_campaign_boss_has_valid_clips_and_gains_health_with_each_difficulty()
    {
        List<string> wrong = [];
        for (int number = 1; number <= GameNumbers.CampaignLevelCount / 4; number++)
        {
            _ = new TestShip();
            List<float> healths = [];
            for (int tier = 1; tier <= Difficulties.Count; tier++)
            {
                GameObject wave = Templates.Create(BossCatalog.GetWavePath(number, tier));
                BossController boss = wave.GetInChildren<BossController>(inactive: true)!;
                wrong.AddRange(Mistakes(boss).Select(mistake => $"boss {number}: {mistake}"));
                World.RunFrame();
                if (MathF.Abs(boss.ChildParts.Sum(static part => part.HealthShare) - 1) > 0.02f)
                    wrong.Add($"boss {number}: the health shares of its parts do not add up to 1");
                healths.Add(boss.MaxHealth);
            }
            if (!healths.SequenceEqual(healths.Order()) || healths.Distinct().Count() != Difficulties.Count)
                wrong.Add($"boss {number}: health {string.Join(" ", healths)}");
        }
        Assert.Empty(wrong.Distinct());
    }

    /// <summary>Without its limit for crystals, the boss of a level that is added would never appear.</summary>
    [Fact]
    public void Boss_after_the_last_one_pays_as_much_as_that()
    {
        static (int, (RewardType, int)) Pay(int boss) =>
            (GameNumbers.GetMaxCrystals(boss), BossRewardPanel.GetReward(boss));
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
        int[] once = Bullets(hard);
        hard.CreateOrUpdateBoss();
        Assert.Equal(once, Bullets(hard));
        Assert.True(once.Sum() > Bullets(plain).Sum());
        Assert.Equal(Drift(plain), Drift(hard), 0.01f);

        static int[] Bullets(BossVariant wave) =>
            [.. wave.GetAllInChildren<BaseShot>(inactive: true).Select(static shot => shot.BulletCount)];
        static float Drift(BossVariant wave) =>
            wave.GetAllInChildren<OvertakingFanShot>(inactive: true)
                .Sum(static fans => fans.DegreesShiftedPerLine * (fans.BulletCount / fans.WayCount - 1));
    }
}
