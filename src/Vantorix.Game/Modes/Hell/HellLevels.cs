namespace Vantorix.Game;

/// <summary>The levels of hell, one after the other. The first win of each pays stones and a crystal; all else pays gold by maps.</summary>
public static class HellLevels
{
    public const int FirstLevel = 70, Levels = 10;
    internal const string File = "Levels/Hell";
    const string ClearedKey = "HellLevel";
    const int GoldOfMap = 200, Stones = 2, Steeper = 5;

    /// <summary>The one that is flown, from 1.</summary>
    public static int Level { get; private set; } = 1;

    public static int Cleared => MGEncryptedData.GetInt(ClearedKey);

    /// <summary>The campaign level whose enemies are as strong.</summary>
    public static int StrengthOf(int level) => FirstLevel + Steeper * (level - 1);

    /// <summary>Whoever has won them all flies the last one again.</summary>
    public static void FlyNext() => Fly(Math.Min(Cleared + 1, Levels));

    public static void Fly(int level)
    {
        if (!ItemManager.TryPayEnergy(ItemManager.costEnergyCampaign))
        {
            PopupBonusEnergy.Show();
            return;
        }
        Level = level;
        WaitScene.LoadScene(BattleMode.Hell.Loading);
    }

    /// <summary>Returns the gold that the result counts. All else shows among what was found.</summary>
    public static int Pay(bool isWon, int passedMaps)
    {
        int gold = GoldOfMap * passedMaps;
        GoldInapp.UpdateGold(gold, CollectGold.BossReward);
        if (!isWon || Level != Cleared + 1)
            return gold;
        TypeRewardAll stone = TypeRewardAll.EVOLVE_STONE_1 + Level - 1;
        new RewardList().Grant(stone, Stones, TransactionSource.SpecialMode).Grant(TypeRewardAll.CRYSTAL, 1, TransactionSource.SpecialMode);
        MGEncryptedData.SetInt(ClearedKey, Level);
        MGEncryptedData.Save(false);
        UIGameplay.instance?.foundInBattle.AddRange([.. Enumerable.Repeat(stone, Stones), TypeRewardAll.CRYSTAL]);
        return gold;
    }
}
