namespace Vantorix.Game;

/// <summary>The campaign's bosses fought again: what the player has won of each, and the rest that a beaten one takes.</summary>
public static class BossRecord
{
    /// <summary>A boss ends every fourth level.</summary>
    public const int LevelsEach = 4;
    const int RestSeconds = 1800;

    static readonly string[] Rests = [GAMESTATE.TIME_BOSS_PLAY_EASY, GAMESTATE.TIME_BOSS_PLAY_MEDIUM, GAMESTATE.TIME_BOSS_PLAY_HARD];

    /// <summary>The highest difficulty won, 0 to 3.</summary>
    public static int StarsOf(int boss) => MGEncryptedData.GetInt("StarBoss" + boss * LevelsEach);

    /// <summary>How many crystals it has dropped at a difficulty, and how many it has there.</summary>
    public static (int Dropped, int Most) CrystalsOf(int boss, int difficulty)
    {
        int most = GameNumbers.maxValueCr[boss - 1];
        return (Math.Min(most, MGEncryptedData.GetInt($"CrystalDrop{difficulty}{boss * LevelsEach}")), most);
    }

    public static bool IsSeen(int boss) => DecodeData.Get(GAMESTATE.LEVEL_BOSS) >= boss * LevelsEach;

    /// <summary>Zero or less when the boss is ready.</summary>
    public static TimeSpan RestOf(int boss, int difficulty)
    {
        DateTime now = TrustedTime.Instance.Now;
        return ItemManager.ReadTimestamp(Rests[difficulty - 1] + boss, now) - now;
    }

    /// <summary>Each first win of a difficulty pays in full, any other a tenth.</summary>
    public static int Win(int boss, int difficulty)
    {
        bool isFirst = StarsOf(boss) < difficulty;
        if (isFirst)
            MGEncryptedData.SetInt("StarBoss" + boss * LevelsEach, StarsOf(boss) + 1);
        ItemManager.WriteTimestamp(Rests[difficulty - 1] + boss, TrustedTime.Instance.Now.AddSeconds(RestSeconds));
        return EndGameGoldManager.LevelBossToGoldReward(boss, isFirst ? 1 : 10, difficulty - 1);
    }

    /// <summary>Pays the energy and leads into the battle.</summary>
    public static void Fight(int boss, int difficulty)
    {
        if (!ItemManager.TryPayEnergy(ItemManager.costEnergyCampaign))
        {
            PopupBonusEnergy.Show();
            return;
        }
        GameManager.levelScene = boss * LevelsEach;
        GameManager.difficultLevelBoss = difficulty;
        WaitScene.LoadScene("LoadingBoss");
    }
}
