namespace Vantorix.Game;

/// <summary>Bosses at the end of a planet's levels. The last two planets send a pair.</summary>
static class HeroBosses
{
    /// <summary>
    /// These bosses come after nine waves without a break, so they are slower than in their own mode, and a pair even
    /// more so.
    /// </summary>
    const float AnimationSpeed = 0.85f;
    const float BulletSpeed = 0.85f;
    const float PairHealthFactor = 0.5f;
    const float PairAnimationSpeed = 0.55f;
    const float PairBulletSpeed = 0.72f;

    /// <summary>
    /// By planet: the boss's health, and the mini-bosses that can be summoned. Pairs have no twins, which need the
    /// whole width. In the Void, the last boss of a pair jumps through black holes, so it must not have a beam, which
    /// would jump with it.
    /// </summary>
    static readonly (float Health, int[][] Groups)[] Planets =
    [
        (
            3000,
            [
                [6],
                [3],
                [2],
                [4],
                [5],
                [1],
            ]
        ),
        (
            2700,
            [
                [7],
                [10],
                [8],
                [12],
                [13],
                [11],
            ]
        ),
        (
            3400,
            [
                [19],
                [18],
                [6],
                [20],
                [17],
                [15],
            ]
        ),
        (
            3200,
            [
                [2, 8],
                [7, 5],
                [8, 3],
                [2, 5],
                [7, 3],
                [6, 8],
            ]
        ),
        (
            4800,
            [
                [14, 16],
                [10, 16],
                [10, 14],
                [13, 16],
                [10, 15],
                [11, 14],
            ]
        ),
    ];

    static int[] announcedBosses = [];

    /// <summary>Picks the next bosses at random, never the same ones twice in a row.</summary>
    internal static int[] DrawNextBosses()
    {
        string key = "HeroBoss" + Planet.Current.Number;
        int last = MGEncryptedData.GetInt(key);
        int[][] groups = Planets[Planet.Current.Number - 1].Groups;
        int[] candidates = [.. Enumerable.Range(1, groups.Length).Where(number => number != last)];
        int drawn = Rng.Pick(candidates);
        MGEncryptedData.SetInt(key, drawn);
        return groups[drawn - 1];
    }

    /// <summary>Announces the next bosses by name.</summary>
    public static void Announce()
    {
        announcedBosses = DrawNextBosses();
        NameBossView.Show(0, 0, announcedBosses[0]);
        foreach (int boss in announcedBosses.Skip(1))
            NameBossView.AddBossName(boss);
    }

    /// <summary>Spawns the announced bosses. Each gains the remaining health of the ring of enemies.</summary>
    public static void Summon(Transform wave, float healthOfRing)
    {
        float health = Planets[Planet.Current.Number - 1].Health;
        MGBossVariant[] bosses =
        [
            .. announcedBosses.Select(number =>
                Templates
                    .Create($"DataBossCampaign/LevelBoss{600 + number}-1", parent: wave)
                    .GetInChildren<MGBossVariant>()!
            ),
        ];
        foreach (MGBossVariant boss in bosses)
        {
            boss.maxHP = health + healthOfRing;
            boss.animSpeedMult = AnimationSpeed;
            boss.bulletSpeedMult = BulletSpeed;
        }
        if (bosses is [var left, var right])
            SetUpPair(left, right);
        else
            bosses[0].ApplyDifficult();
        foreach (Transform boss in bosses.SelectMany(BodiesOf))
            GrowOutOfHole(boss);
        if (Planet.Current.Mode == GamePlayMode.Void)
            AddBlackHoleJumps(bosses[^1].GetInChildren<BossMove>()!);
    }

    static void AddBlackHoleJumps(BossMove boss)
    {
        NMoveHoleBlack jumper = boss.GameObject.Add<NMoveHoleBlack>();
        jumper.initPosition = boss.startPoint!.Position;
        jumper.listMovePoint = [.. boss.listTransform.Select(static point => point.Position)];
        // Stops BossMove, which would otherwise move the boss as well.
        boss.startPoint = null;
        FirstTimeHint.Show("KnowsHoles", "boss_holes");
    }

    /// <summary>Returns the transforms to move. Twins share one.</summary>
    static IEnumerable<Transform> BodiesOf(MGBossVariant boss) =>
        boss.GetAllInChildren<BossMove>()
            .Select(static body => body.Transform)
            .Concat(boss.GetAllInChildren<MiniBossTwin>().Select(static pair => pair.groupTrans));

    /// <summary>Lets a boss grow out of the black hole.</summary>
    static void GrowOutOfHole(Transform boss)
    {
        Vector2 size = boss.LocalScale;
        boss.Position = Kuchiyose.Place;
        boss.LocalScale = size * 0.1f;
        boss.TweenScale(size, 0.8f).Ease(Ease.OutBack);
    }

    static void SetUpPair(MGBossVariant left, MGBossVariant right)
    {
        foreach (MGBossVariant boss in new[] { left, right })
        {
            boss.maxHP *= PairHealthFactor;
            boss.animSpeedMult = PairAnimationSpeed;
            boss.bulletSpeedMult = PairBulletSpeed;
            boss.duoBoss_posOffset = new Vector2(1.7f, 0);
            boss.duoBoss_posMult = 0.45f;
            boss.duoBoss_scale = 0.8f;
            boss.ApplyDifficult();
        }
        MGBossVariant.PlaceSideBySide(left, right);
    }
}
