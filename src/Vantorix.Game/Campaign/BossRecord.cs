namespace Vantorix.Game;

/// <summary>Campaign bosses that are fought again: the difficulties won, and the cooldown after a win.</summary>
public static class BossRecord
{
    /// <summary>Every fourth level ends with a boss.</summary>
    public const int LevelsPerBoss = 4;
    const int CooldownSeconds = 1800;

    static readonly string[] CooldownKeys =
    [
        SaveKeys.TIME_BOSS_PLAY_EASY,
        SaveKeys.TIME_BOSS_PLAY_MEDIUM,
        SaveKeys.TIME_BOSS_PLAY_HARD,
    ];

    static string StarsKey(int boss) => "StarBoss" + boss * LevelsPerBoss;

    /// <summary>The highest difficulty won, 0 to 3.</summary>
    public static int StarsOf(int boss) => MGEncryptedData.GetInt(StarsKey(boss));

    /// <summary>Returns how many crystals the boss has dropped at a difficulty, and the maximum there.</summary>
    public static (int Dropped, int Max) CrystalsOf(int boss, int difficulty)
    {
        int max = GameNumbers.maxValueCr[boss - 1];
        int dropped = MGEncryptedData.GetInt(GameManager.CrystalKey(difficulty, boss * LevelsPerBoss));
        return (Math.Min(max, dropped), max);
    }

    public static bool IsDiscovered(int boss) => DecodeData.Get(SaveKeys.LEVEL_BOSS) >= boss * LevelsPerBoss;

    /// <summary>Returns the remaining cooldown, zero or less if the boss is ready.</summary>
    public static TimeSpan CooldownOf(int boss, int difficulty)
    {
        DateTime now = TrustedTime.Instance.Now;
        return ItemManager.ReadTimestamp(CooldownKeys[difficulty - 1] + boss, now) - now;
    }

    /// <summary>
    /// Records a win, starts the cooldown and returns the gold reward: in full for the first win of a difficulty, a
    /// tenth of it later.
    /// </summary>
    public static int Win(int boss, int difficulty)
    {
        bool isFirst = StarsOf(boss) < difficulty;
        if (isFirst)
            MGEncryptedData.SetInt(StarsKey(boss), StarsOf(boss) + 1);
        ItemManager.WriteTimestamp(
            CooldownKeys[difficulty - 1] + boss,
            TrustedTime.Instance.Now.AddSeconds(CooldownSeconds)
        );
        return EndGameGoldManager.LevelBossToGoldReward(boss, isFirst ? 1 : 10, difficulty - 1);
    }

    /// <summary>Pays the energy and starts the battle.</summary>
    public static void Fight(int boss, int difficulty)
    {
        if (!ItemManager.TryPayEnergy(ItemManager.costEnergyCampaign))
        {
            PopupBonusEnergy.Show();
            return;
        }
        GameManager.levelScene = boss * LevelsPerBoss;
        GameManager.difficultLevelBoss = difficulty;
        WaitScene.LoadScene("LoadingBoss");
    }
}
