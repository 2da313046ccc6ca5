namespace Vantorix.Game;

/// <summary>Bosses at the end of a planet's levels. The last two planets send a pair.</summary>
static class PlanetBosses
{
    // These bosses come after nine waves without a break, so they are slower than in their own mode. Pairs are slower
    // still.
    const float AnimationSpeedFactor = 0.85f;
    const float BulletSpeedFactor = 0.85f;
    const float PairAnimationSpeedFactor = 0.55f;
    const float PairBulletSpeedFactor = 0.72f;

    /// <summary>Health of each boss of a pair, compared with a single one.</summary>
    const float PairHealthFactor = 0.5f;

    /// <summary>The next bosses, as numbers of mini-bosses.</summary>
    static int[] announcedBosses = [];

    /// <summary>Picks the next bosses at random, never the same ones twice in a row.</summary>
    internal static int[] PickNextBosses(Planet planet)
    {
        string key = "HeroBoss" + planet.Number;
        int last = SaveData.GetInt(key);
        int[][] groups = planet.BossGroups;
        int[] candidates = [.. Enumerable.Range(1, groups.Length).Where(number => number != last)];
        int picked = GameRandom.Pick(candidates);
        SaveData.SetInt(key, picked);
        return groups[picked - 1];
    }

    /// <summary>Picks the next bosses and shows their names.</summary>
    public static void PickAndAnnounce()
    {
        announcedBosses = PickNextBosses(Planet.Current);
        BossNameView.ShowMiniBoss(announcedBosses[0]);
        foreach (int boss in announcedBosses.Skip(1))
            BossNameView.AddMiniBossName(boss);
    }

    /// <summary>
    /// Spawns the announced bosses. The enemies that have formed a ring to summon them pass on their remaining health
    /// to each of them.
    /// </summary>
    public static void SpawnAnnounced(Transform wave, float ringHealth)
    {
        BossVariant[] bosses =
        [
            .. announcedBosses.Select(number =>
                Templates.Create(MiniBossCatalog.GetWavePath(number), parent: wave, active: false).Get<BossVariant>()!
            ),
        ];
        foreach (BossVariant boss in bosses)
            boss.MaxHealth = Planet.Current.BossHealth + ringHealth;
        if (bosses is [var left, var right])
            SetUpPair(left, right);
        else
            SetUpSingle(bosses[0]);
        foreach (Transform body in bosses.SelectMany(GetBodies))
            GrowOutOfHole(body);
        if (Planet.Current.DoBossesJump)
            AddBlackHoleJumps(bosses[^1].GetInChildren<BossMove>()!);
    }

    static void AddBlackHoleJumps(BossMove boss)
    {
        BlackHoleJumper jumper = boss.GameObject.Add<BlackHoleJumper>();
        jumper.FirstPosition = boss.StartPoint!.Position;
        jumper.JumpPoints = [.. boss.Waypoints.Select(static point => point.Position)];
        // Stops BossMove, which would otherwise move the boss as well.
        boss.StartPoint = null;
        FirstTimeHint.Show("KnowsHoles", "boss_hint_holes");
    }

    /// <summary>Returns the transforms to move. Twins share one.</summary>
    static IEnumerable<Transform> GetBodies(BossVariant boss) =>
        boss.GetAllInChildren<BossMove>()
            .Select(static body => body.Transform)
            .Concat(boss.GetAllInChildren<MiniBossTwins>().Select(static twins => twins.TwinPair));

    /// <summary>Lets a boss grow out of the black hole.</summary>
    static void GrowOutOfHole(Transform body)
    {
        Vector2 fullSize = body.LocalScale;
        body.Position = BossSummoner.RingCentre;
        body.LocalScale = fullSize * 0.1f;
        body.TweenScale(fullSize, 0.8f).Ease(Ease.OutBack);
    }

    static void SetUpSingle(BossVariant boss)
    {
        boss.AnimationSpeedFactor = AnimationSpeedFactor;
        boss.BulletSpeedFactor = BulletSpeedFactor;
        boss.GameObject.SetActive(true);
    }

    static void SetUpPair(BossVariant left, BossVariant right)
    {
        foreach (BossVariant boss in new[] { left, right })
        {
            boss.MaxHealth *= PairHealthFactor;
            boss.AnimationSpeedFactor = PairAnimationSpeedFactor;
            boss.BulletSpeedFactor = PairBulletSpeedFactor;
            boss.PairOffset = new Vector2(1.7f, 0);
            boss.PairMoveRangeFactor = 0.45f;
            boss.PairScale = 0.8f;
            boss.GameObject.SetActive(true);
        }
        BossVariant.PlaceSideBySide(left, right);
    }
}
