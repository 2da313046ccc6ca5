namespace Vantorix.Game;

/// <summary>The bosses that end a planet's levels. The last two planets send a pair.</summary>
static class HeroBosses
{
    const int Bosses = 20, FirstPair = 4;

    /// <summary>They come after nine waves without a rest: calmer than in fights of their own, and a pair even more so.</summary>
    const float Pace = 0.85f, Bullets = 0.85f, HealthOfTwo = 0.5f, PaceOfTwo = 0.62f, BulletsOfTwo = 0.75f;

    static readonly int[] Health = [1100, 1300, 1600, 1900, 2200];

    /// <summary>The ring gives them what it has left.</summary>
    public static void Summon(Transform wave, float healthOfRing)
    {
        Planet planet = Planet.Current;
        float health = Health[planet.Number - 1] + healthOfRing;
        int first = Rng.Range(0, Bosses);
        if (planet.Number < FirstPair)
        {
            Bring(first, wave, health);
            return;
        }
        MGBossVariant[] two = [.. new[] { first, first + Bosses / 2 }.Select(boss => Bring(boss, wave, health * HealthOfTwo, isPair: true))];
        MGBossVariant.StandTogether(two[0], two[1]);
    }

    static MGBossVariant Bring(int number, Transform wave, float health, bool isPair = false)
    {
        MGBossVariant boss = Templates.Create($"DataBossCampaign/LevelBoss{601 + number % Bosses}-1", parent: wave).GetInChildren<MGBossVariant>()!;
        (boss.maxHP, boss.animSpeedMult, boss.bulletSpeedMult) = (health, isPair ? PaceOfTwo : Pace, isPair ? BulletsOfTwo : Bullets);
        if (isPair)
            (boss.duoBoss_posOffset, boss.duoBoss_posMult, boss.duoBoss_scale) = (new Vector2(1.7f, 0), 0.3f, 0.82f);
        boss.ApplyDifficult();
        return boss;
    }
}
