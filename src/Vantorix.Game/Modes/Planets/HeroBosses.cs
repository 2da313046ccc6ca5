namespace Vantorix.Game;

/// <summary>The bosses that end a planet's levels. The last two planets send a pair.</summary>
static class HeroBosses
{
    const int Bosses = 20;
    const float idleHPMult = 0.55f;

    static readonly int[] Health = [10_000, 15_000, 20_000, 20_000, 25_000];

    public static void Summon(Transform wave, float healthOfRing)
    {
        Planet planet = Planet.Current;
        bool isPair = planet.Number > 3;
        int first = Rng.Range(0, Bosses);
        for (int i = 0; i < (isPair ? 2 : 1); i++)
        {
            GameObject made = Templates.Create($"DataBossCampaign/LevelBoss{601 + (first + i * Bosses / 2) % Bosses}-1", parent: wave);
            MGBossVariant boss = made.GetInChildren<MGBossVariant>()!;
            boss.maxHP = (healthOfRing + Health[planet.Number - 1]) * (isPair ? idleHPMult : 1);
            boss.ApplyDifficult();
        }
    }
}
