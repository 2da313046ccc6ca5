namespace Vantorix.Game;

/// <summary>Rewards for the levels of a planet.</summary>
public static class PlanetRewards
{
    const string DailyStonesKey = "heroDailyStone";
    const string NoStones = "0000000000";
    const int GoldPerWaveAfterDefeat = 50;
    const int ReplayDivisor = 10;

    static int GoldOf(Planet planet, int level) =>
        EndGameGoldManager.WithPilots(
            (500 + 500 * planet.Number + 100 * level) / (IsFirstWin(planet, level) ? 1 : ReplayDivisor)
        );

    static bool IsFirstWin(Planet planet, int level) => level == planet.ClearedLevels + 1;

    /// <summary>Returns the rewards for the next win of a level.</summary>
    internal static IEnumerable<PossibleReward> NextRewards(Planet planet, int level)
    {
        yield return new(new(TypeRewardAll.GOLD, GoldOf(planet, level)));
        if (IsFirstWin(planet, level) && HasCrystal(level))
            yield return new(new(TypeRewardAll.CRYSTAL, 1));
        bool isLast = level == Planet.Levels;
        if (planet.StoneOf(level) is { } stone && !(isLast && IsTakenToday(planet)))
            yield return new(new(stone, 1), isLast ? $"{100 * GAMESTATE.heroStoneRate:0}%" : "", IsDaily: isLast);
    }

    static bool HasCrystal(int level) => level % 2 == 0;

    /// <summary>
    /// Pays the rewards of a battle, and returns the gold for the result screen. Crystals and stones are shown there as
    /// found items.
    /// </summary>
    public static int Pay(Planet planet, int level, bool isWon, int passedWaves)
    {
        int gold = EndGameGoldManager.WithPilots(GoldPerWaveAfterDefeat * passedWaves);
        if (isWon)
        {
            string token = MGUtils.NewId_FromRandomLong();
            gold = GoldOf(planet, level);
            if (IsFirstWin(planet, level))
                RecordFirstWin(level, token);
            AchievementManager.passLevelHero = Planet.HighestUnlockedLevel - 1;
            AchievementManager.UpdateData();
            if (planet.StoneOf(level) is { } stone && TryTakeStone(planet, level))
                PayStone(stone, token);
        }
        Wallet.UpdateGold(gold, CollectGold.HeroMode);
        return gold;
    }

    static void RecordFirstWin(int level, string token)
    {
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnCampaignLevelEnds(
                Planet.HighestUnlockedLevel,
                1,
                UpdateProfileMessageId.PlayHeroLevel,
                token
            );
        DecodeData.Set(SaveKeys.LEVEL_HERO, Planet.HighestUnlockedLevel + 1);
        if (!HasCrystal(level))
            return;
        Wallet.UpdateCrystal(1, CollectCrystal.WinHeroMode, "", true, token, TransactionSource.WinHeroMode);
        UIGameplay.instance?.foundInBattle.Add(TypeRewardAll.CRYSTAL);
    }

    static void PayStone(TypeRewardAll stone, string token)
    {
        ItemManager.AddEvolveStone(stone - TypeRewardAll.EVOLVE_STONE_1 + 1, 1, token, TransactionSource.WinHeroMode);
        UIGameplay.instance?.foundInBattle.Add(stone);
    }

    /// <summary>One digit for each type of stone: 1 if a win of level 10 has given it today.</summary>
    static string TakenStones => MGEncryptedData.GetString(DailyStonesKey) is { Length: 10 } stored ? stored : NoStones;

    public static void ResetDailyStones() => MGEncryptedData.SetString(DailyStonesKey, NoStones);

    static bool IsTakenToday(Planet planet) => TakenStones[2 * planet.Number - 2] == '1';

    /// <summary>
    /// Returns whether a win gives a stone. The last level gives at most one a day, and only by chance; this also marks
    /// it as given.
    /// </summary>
    static bool TryTakeStone(Planet planet, int level)
    {
        if (level < Planet.Levels)
            return true;
        if (IsTakenToday(planet) || Rng.Range(0f, 1f) > GAMESTATE.heroStoneRate)
            return false;
        int first = 2 * planet.Number - 2;
        char[] taken = TakenStones.ToCharArray();
        taken[first] = taken[first + 1] = '1';
        MGEncryptedData.SetString(DailyStonesKey, new string(taken));
        return true;
    }
}
