namespace Vantorix.Game;

/// <summary>The levels of the guardian, one after the other. The first win of each pays stones; all else pays gold by waves.</summary>
public static class GuardianManager
{
    public const int FirstLevel = 35, Levels = 10;
    const int Steeper = 4;
    const string ClearedKey = "GuardianLevel";
    const int GoldOfWave = 40, Stones = 2;

    /// <summary>The one that is flown, from 1.</summary>
    public static int Level { get; private set; } = 1;

    public static int Cleared => MGEncryptedData.GetInt(ClearedKey);

    public static TypeRewardAll StoneOf(int level) => TypeRewardAll.EVOLVE_STONE_1 + level - 1;

    /// <summary>The campaign level whose enemies are as strong.</summary>
    public static int StrengthOf(int level) => FirstLevel + Steeper * (level - 1);

    public static void Choose(int level) => Level = level;

    /// <summary>Whoever has won them all defends the last one again.</summary>
    public static void FlyNext()
    {
        Choose(Math.Min(Cleared + 1, Levels));
        // It costs no energy. The last battle's pilots may sleep by now, and others be awake.
        ItemManager.WakeForRun();
        WaitScene.LoadScene(BattleMode.Guardian.Loading);
    }

    /// <summary>Returns the gold that the result counts. Stones show among what was found.</summary>
    public static int Pay(bool isWon, int passedWaves)
    {
        int gold = EndGameGoldManager.WithPilots(GoldOfWave * passedWaves);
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
