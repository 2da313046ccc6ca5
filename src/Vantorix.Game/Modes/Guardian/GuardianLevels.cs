namespace Vantorix.Game;

/// <summary>
/// The levels of the guardian mode, which are played in order. Every battle pays gold for the waves passed, and the
/// first win of a level also pays stones.
/// </summary>
public static class GuardianLevels
{
    public const int FirstCampaignLevel = 35;
    public const int LevelCount = 10;
    const int CampaignLevelsPerLevel = 4;
    const string ClearedKey = "GuardianLevel";
    const int GoldPerWave = 40;
    const int StonesPerFirstWin = 2;

    /// <summary>The level that is being played, from 1.</summary>
    public static int CurrentLevel { get; set; } = 1;

    public static int ClearedLevels => SaveData.GetInt(ClearedKey);

    public static RewardType GetStone(int level) => StoneStock.GetReward(level);

    /// <summary>Returns the campaign level whose enemies are equally strong.</summary>
    public static int GetEquivalentCampaignLevel(int level) =>
        FirstCampaignLevel + CampaignLevelsPerLevel * (level - 1);

    /// <summary>Starts the next level, or the last one again if all were won.</summary>
    public static void StartNextLevel()
    {
        CurrentLevel = Math.Min(ClearedLevels + 1, LevelCount);
        // Spending energy normally updates the active pilots, but this battle costs none.
        PlayerEnergy.ActivatePilotsForFree();
        LoadingOverlay.LoadScene(BattleMode.Guardian.LoadingScene);
    }

    /// <summary>
    /// Grants the rewards. Returns the gold for the result; stones appear among the items found in the battle.
    /// </summary>
    public static int GrantRewards(bool isWon, int passedWaves)
    {
        int gold = BattleGold.AddPilotBonus(GoldPerWave * passedWaves);
        Wallet.EarnGold(gold, GoldSource.BossReward);
        if (!isWon || CurrentLevel != ClearedLevels + 1)
            return gold;
        new RewardList().Grant(GetStone(CurrentLevel), StonesPerFirstWin, TransactionSource.SpecialMode);
        SaveData.SetInt(ClearedKey, CurrentLevel);
        SaveData.Save();
        BattleScreen.Instance?.FoundRewards.AddRange(Enumerable.Repeat(GetStone(CurrentLevel), StonesPerFirstWin));
        return gold;
    }
}
