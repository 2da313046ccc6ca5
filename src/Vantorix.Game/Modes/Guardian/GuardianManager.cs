namespace Vantorix.Game;

/// <summary>
/// The levels of the guardian mode, which are played in order. Every battle pays gold for the waves passed, and the
/// first win of a level also pays stones.
/// </summary>
public static class GuardianManager
{
    public const int FirstLevel = 35;
    public const int Levels = 10;
    const int StrengthStep = 4;
    const string ClearedKey = "GuardianLevel";
    const int GoldPerWave = 40;
    const int Stones = 2;

    /// <summary>The level that is being played, from 1.</summary>
    public static int Level { get; private set; } = 1;

    public static int Cleared => MGEncryptedData.GetInt(ClearedKey);

    public static TypeRewardAll StoneOf(int level) => TypeRewardAll.EVOLVE_STONE_1 + level - 1;

    /// <summary>Returns the campaign level whose enemies are equally strong.</summary>
    public static int EquivalentCampaignLevel(int level) => FirstLevel + StrengthStep * (level - 1);

    public static void Choose(int level) => Level = level;

    /// <summary>Starts the next level, or the last one again if all were won.</summary>
    public static void StartNextLevel()
    {
        Choose(Math.Min(Cleared + 1, Levels));
        // Spending energy normally updates the active pilots, but this battle costs none.
        ItemManager.ActivatePilotsForRun();
        WaitScene.LoadScene(BattleMode.Guardian.Loading);
    }

    /// <summary>
    /// Grants the rewards. Returns the gold for the result; stones appear among the items found in the battle.
    /// </summary>
    public static int Pay(bool isWon, int passedWaves)
    {
        int gold = EndGameGoldManager.WithPilots(GoldPerWave * passedWaves);
        Wallet.UpdateGold(gold, CollectGold.BossReward);
        if (!isWon || Level != Cleared + 1)
            return gold;
        new RewardList().Grant(StoneOf(Level), Stones, TransactionSource.SpecialMode);
        MGEncryptedData.SetInt(ClearedKey, Level);
        MGEncryptedData.Save(false);
        UIGameplay.instance?.foundInBattle.AddRange(Enumerable.Repeat(StoneOf(Level), Stones));
        return gold;
    }
}
