namespace Vantorix.Game;

/// <summary>What a level of a planet pays.</summary>
public static class PlanetRewards
{
    const string DailyStones = "heroDailyStone";
    const int GoldOfLostWave = 50, ShareOfReplay = 10;

    /// <summary>Returns the gold that the result counts. Crystals and stones show among what was found.</summary>
    public static int Pay(Planet planet, int level, bool isWon, int passedWaves)
    {
        int gold = GoldOfLostWave * passedWaves;
        if (isWon)
        {
            string token = MGUtils.NewId_FromRandomLong();
            bool isFirst = level == planet.Cleared + 1;
            gold = 500 + 500 * planet.Number + 100 * level;
            if (isFirst)
                PassFirstTime(level, token);
            else
                gold /= ShareOfReplay;
            if (StoneOf(planet, level) is { } stone)
                PayStone(stone, token);
        }
        GoldInapp.UpdateGold(gold, CollectGold.HeroMode);
        return gold;
    }

    static void PassFirstTime(int level, string token)
    {
        DecodeData.Set(GAMESTATE.LEVEL_HERO, Planet.Reached + 1);
        if (level % 2 != 0)
            return;
        GoldInapp.UpdateCrystal(1, CollectCrystal.WinHeroMode, "", true, token, TransactionSource.WinHeroMode);
        UIGameplay.instance?.foundInBattle.Add(TypeRewardAll.CRYSTAL);
    }

    static void PayStone(int stone, string token)
    {
        ItemManager.SetEvolveStone(stone + 1, 1, token, TransactionSource.WinHeroMode);
        UIGameplay.instance?.foundInBattle.Add(TypeRewardAll.EVOLVE_STONE_1 + stone);
    }

    /// <summary>Each planet has two kinds. Its last level gives one a day at most, and only sometimes.</summary>
    static int? StoneOf(Planet planet, int level)
    {
        int first = 2 * planet.Number - 2;
        if (level < Planet.Levels)
            return GAMESTATE.heroStone1Levels.Contains(level) ? first : GAMESTATE.heroStone2Levels.Contains(level) ? first + 1 : null;
        char[] taken = MGEncryptedData.GetString(DailyStones) is { Length: 10 } kept ? kept.ToCharArray() : new string('0', 10).ToCharArray();
        if (taken[first] == '1' || Rng.Range(0f, 1f) > GAMESTATE.heroStoneRate)
            return null;
        taken[first] = taken[first + 1] = '1';
        MGEncryptedData.SetString(DailyStones, new string(taken));
        return first;
    }
}
