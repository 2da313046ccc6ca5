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
            if (planet.StoneOf(level) is { } stone && IsStoneDue(planet, level))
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

    static void PayStone(TypeRewardAll stone, string token)
    {
        ItemManager.SetEvolveStone(stone - TypeRewardAll.EVOLVE_STONE_1 + 1, 1, token, TransactionSource.WinHeroMode);
        UIGameplay.instance?.foundInBattle.Add(stone);
    }

    /// <summary>The last level gives one a day at most, and only sometimes.</summary>
    static bool IsStoneDue(Planet planet, int level)
    {
        if (level < Planet.Levels)
            return true;
        int first = 2 * planet.Number - 2;
        char[] taken = (MGEncryptedData.GetString(DailyStones) is { Length: 10 } kept ? kept : new string('0', 10)).ToCharArray();
        if (taken[first] == '1' || Rng.Range(0f, 1f) > GAMESTATE.heroStoneRate)
            return false;
        taken[first] = taken[first + 1] = '1';
        MGEncryptedData.SetString(DailyStones, new string(taken));
        return true;
    }
}
