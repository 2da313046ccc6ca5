namespace Vantorix.Game;

/// <summary>
/// The rewards of a planet: gold for each win, crystals for the first win of some levels, and stones. The last level
/// gives a stone only by chance, and at most once a day.
/// </summary>
public static class PlanetRewards
{
    const string DailyStonesKey = "heroDailyStone";
    const int StoneKinds = 10;
    const int GoldPerWaveAfterDefeat = 50;
    const int ReplayDivisor = 10;

    /// <summary>Returns the rewards for the next win of a level.</summary>
    internal static IEnumerable<PossibleReward> GetNextRewards(Planet planet, int level)
    {
        yield return new(new(RewardType.Gold, CalculateGold(planet, level)));
        if (IsFirstWin(planet, level) && HasCrystal(level))
            yield return new(new(RewardType.Crystal, 1));
        if (planet.FindStone(level) is not { } stone)
            yield break;
        if (level < Planet.LevelCount)
            yield return new(new(stone, 1));
        else if (!IsTakenToday(planet))
            yield return new(new(stone, 1), $"{100 * PlanetStones.LastLevelChance:0}%", IsDaily: true);
    }

    /// <summary>
    /// Pays the rewards of a battle, and returns the gold for the result screen. Crystals and stones are shown there as
    /// found items.
    /// </summary>
    public static int GrantRewards(Planet planet, int level, bool isWon, int passedWaves)
    {
        int gold = isWon
            ? CalculateGold(planet, level)
            : BattleGold.AddPilotBonus(GoldPerWaveAfterDefeat * passedWaves);
        if (isWon)
        {
            string token = BindingTokens.Create();
            if (IsFirstWin(planet, level))
                RecordFirstWin(level, token);
            AchievementManager.HighestPlanetLevelWon = Planet.HighestUnlockedLevel - 1;
            AchievementManager.Save();
            if (planet.FindStone(level) is { } stone && (level < Planet.LevelCount || TryDrawDailyStone(planet)))
                GrantStone(stone, token);
        }
        Wallet.EarnGold(gold, GoldSource.HeroMode);
        return gold;
    }

    static int CalculateGold(Planet planet, int level)
    {
        int gold = 500 + 500 * planet.Number + 100 * level;
        return BattleGold.AddPilotBonus(IsFirstWin(planet, level) ? gold : gold / ReplayDivisor);
    }

    static bool IsFirstWin(Planet planet, int level) => level == planet.ClearedLevels + 1;

    static bool HasCrystal(int level) => level % 2 == 0;

    static void RecordFirstWin(int level, string token)
    {
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogFirstLevelWin(
                Planet.HighestUnlockedLevel,
                Difficulties.Normal,
                LoggedLevelKind.Planet,
                token
            );
        ProtectedData.Set(SaveKeys.PlanetLevel, Planet.HighestUnlockedLevel + 1);
        if (!HasCrystal(level))
            return;
        Wallet.EarnCrystals(
            1,
            CrystalSource.WinHeroMode,
            description: "",
            save: true,
            token,
            TransactionSource.WinHeroMode
        );
        BattleScreen.Instance?.FoundRewards.Add(RewardType.Crystal);
    }

    static void GrantStone(RewardType stone, string token)
    {
        StoneStock.Add(StoneStock.GetKind(stone), 1, token, TransactionSource.WinHeroMode);
        BattleScreen.Instance?.FoundRewards.Add(stone);
    }

    static readonly string NoStones = new('0', StoneKinds);

    /// <summary>
    /// One digit for each kind of stone: 1 if the last level of a planet with this stone has given one today.
    /// </summary>
    static string TakenStones =>
        SaveData.GetString(DailyStonesKey) is { Length: StoneKinds } stored ? stored : NoStones;

    public static void ResetDailyStones() => SaveData.SetString(DailyStonesKey, NoStones);

    /// <summary>Returns the place of the planet's first stone in <see cref="TakenStones"/>.</summary>
    static int GetFirstStoneIndex(Planet planet) => StoneStock.GetKind(planet.FirstStone) - 1;

    static bool IsTakenToday(Planet planet) => TakenStones[GetFirstStoneIndex(planet)] == '1';

    /// <summary>Decides whether a win of the last level gives a stone: by chance, and at most once a day.</summary>
    static bool TryDrawDailyStone(Planet planet)
    {
        if (IsTakenToday(planet) || GameRandom.Range(0f, 1f) > PlanetStones.LastLevelChance)
            return false;
        MarkAsTaken(planet);
        return true;
    }

    /// <summary>Marks both stones of the planet. The second one follows the first.</summary>
    static void MarkAsTaken(Planet planet)
    {
        int first = GetFirstStoneIndex(planet);
        char[] taken = TakenStones.ToCharArray();
        taken[first] = taken[first + 1] = '1';
        SaveData.SetString(DailyStonesKey, new string(taken));
    }
}
