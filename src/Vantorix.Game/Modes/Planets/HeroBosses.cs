namespace Vantorix.Game;

/// <summary>The bosses that end a planet's levels. The last two planets send a pair.</summary>
static class HeroBosses
{
    /// <summary>They come after nine waves without a rest: calmer than in fights of their own, and a pair even more so.</summary>
    const float Pace = 0.85f, Bullets = 0.85f, HealthOfTwo = 0.5f, PaceOfTwo = 0.55f, BulletsOfTwo = 0.72f;

    /// <summary>
    /// By planet: health, and the small bosses that its people may call. Twins need the whole field, so they are in no pair. In the
    /// Void the last of a pair goes through holes: one without a beam, which would jump along.
    /// </summary>
    static readonly (float Health, int[][] Called)[] Planets =
    [
        (3000, [[6], [3], [2], [4], [5], [1]]),
        (2700, [[7], [10], [8], [12], [13], [11]]),
        (3400, [[19], [18], [6], [20], [17], [15]]),
        (3200, [[2, 8], [7, 5], [8, 3], [2, 5], [7, 3], [6, 8]]),
        (4800, [[14, 16], [10, 16], [10, 14], [13, 16], [10, 15], [11, 14]]),
    ];

    static int[] due = [];

    /// <summary>Never the same twice in a row.</summary>
    internal static int[] Draw()
    {
        string last = "HeroBoss" + Planet.Current.Number;
        int before = MGEncryptedData.GetInt(last);
        int[][] called = Planets[Planet.Current.Number - 1].Called;
        int drawn = Rng.Pick(Enumerable.Range(1, called.Length).Where(number => number != before).ToArray());
        MGEncryptedData.SetInt(last, drawn);
        return called[drawn - 1];
    }

    /// <summary>The sky goes dark, and a name is whispered.</summary>
    public static void Announce()
    {
        due = Draw();
        NameBossView.Show(0, 0, due[0]);
        foreach (int other in due.Skip(1))
            NameBossView.ShowAlso(other);
    }

    /// <summary>The ring gives them what it has left.</summary>
    public static void Summon(Transform wave, float healthOfRing)
    {
        float health = Planets[Planet.Current.Number - 1].Health;
        MGBossVariant[] bosses = [.. due.Select(number => Templates.Create($"DataBossCampaign/LevelBoss{600 + number}-1", parent: wave).GetInChildren<MGBossVariant>()!)];
        foreach (MGBossVariant boss in bosses)
            (boss.maxHP, boss.animSpeedMult, boss.bulletSpeedMult) = (health + healthOfRing, Pace, Bullets);
        if (bosses is [var one, var other])
            Pair(one, other);
        else
            bosses[0].ApplyDifficult();
        foreach (Transform boss in bosses.SelectMany(BodiesOf))
            Emerge(boss);
        if (Planet.Current.Mode == GamePlayMode.Void)
            LetJump(bosses[^1].GetInChildren<BossMove>()!);
    }

    static void LetJump(BossMove boss)
    {
        NMoveHoleBlack jumper = boss.GameObject.Add<NMoveHoleBlack>();
        (jumper.initPosition, jumper.listMovePoint) = (boss.startPoint!.Position, [.. boss.listTransform.Select(static point => point.Position)]);
        // Nothing else moves it from now on.
        boss.startPoint = null;
        FirstTimeHint.Show("KnowsHoles", "boss_holes");
    }

    /// <summary>Twins move as one.</summary>
    static IEnumerable<Transform> BodiesOf(MGBossVariant boss) =>
        boss.GetAllInChildren<BossMove>().Select(static body => body.Transform).Concat(boss.GetAllInChildren<MiniBossTwin>().Select(static pair => pair.groupTrans));

    /// <summary>Out of the black hole, and from there to its place.</summary>
    static void Emerge(Transform boss)
    {
        Vector2 size = boss.LocalScale;
        boss.Position = Kuchiyose.Place;
        boss.LocalScale = size * 0.1f;
        boss.TweenScale(size, 0.8f).Ease(Ease.OutBack);
    }

    static void Pair(MGBossVariant one, MGBossVariant other)
    {
        foreach (MGBossVariant boss in new[] { one, other })
        {
            (boss.maxHP, boss.animSpeedMult, boss.bulletSpeedMult) = (boss.maxHP * HealthOfTwo, PaceOfTwo, BulletsOfTwo);
            (boss.duoBoss_posOffset, boss.duoBoss_posMult, boss.duoBoss_scale) = (new Vector2(1.7f, 0), 0.45f, 0.8f);
            boss.ApplyDifficult();
        }
        MGBossVariant.StandTogether(one, other);
    }
}
