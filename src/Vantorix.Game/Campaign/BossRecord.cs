namespace Vantorix.Game;

/// <summary>Campaign bosses that are fought again: the difficulties won, and the cooldown after a win.</summary>
public static class BossRecord
{
    public const int LevelsPerBoss = 4;
    const int CooldownSeconds = 1800;

    /// <summary>By difficulty.</summary>
    static readonly string[] CooldownKeys =
    [
        SaveKeys.EasyBossCooldownEnd,
        SaveKeys.MediumBossCooldownEnd,
        SaveKeys.HardBossCooldownEnd,
    ];

    static string StarsKey(int boss) => "StarBoss" + boss * LevelsPerBoss;

    /// <summary>The highest difficulty won, 0 to 3.</summary>
    public static int StarsOf(int boss) => SaveData.GetInt(StarsKey(boss));

    /// <summary>Returns how many crystals the boss has dropped at a difficulty, and the maximum there.</summary>
    public static (int Dropped, int Max) DroppedCrystalsOf(int boss, int difficulty)
    {
        int max = GameNumbers.MaxCrystalsByBoss[boss - 1];
        int dropped = SaveData.GetInt(BattleManager.CrystalKey(difficulty, boss * LevelsPerBoss));
        return (Math.Min(max, dropped), max);
    }

    public static bool IsDiscovered(int boss) =>
        ProtectedData.Get(SaveKeys.HighestBossLevelSeen) >= boss * LevelsPerBoss;

    /// <summary>Returns the remaining cooldown, zero or less if the boss is ready.</summary>
    public static TimeSpan RemainingCooldownOf(int boss, int difficulty)
    {
        DateTime now = TrustedTime.Instance.Now;
        return Counters.ReadTimestamp(CooldownKeys[difficulty - 1] + boss, now) - now;
    }

    /// <summary>
    /// Records a win, starts the cooldown and returns the gold reward: in full for the first win of a difficulty, a
    /// tenth of it later.
    /// </summary>
    public static int RecordWin(int boss, int difficulty)
    {
        bool isFirst = StarsOf(boss) < difficulty;
        if (isFirst)
            SaveData.SetInt(StarsKey(boss), StarsOf(boss) + 1);
        Counters.WriteTimestamp(
            CooldownKeys[difficulty - 1] + boss,
            TrustedTime.Instance.Now.AddSeconds(CooldownSeconds)
        );
        int rewardDivisor = isFirst ? 1 : 10;
        return BattleGold.GoldForBoss(boss, rewardDivisor, difficulty - 1);
    }

    /// <summary>Pays the energy and starts the battle.</summary>
    public static void Fight(int boss, int difficulty)
    {
        if (!PlayerEnergy.TryPay(PlayerEnergy.CampaignCost))
        {
            EnergyOfferPopup.Show();
            return;
        }
        BattleManager.PlayedLevel = boss * LevelsPerBoss;
        BattleManager.BossDifficulty = difficulty;
        LoadingOverlay.LoadScene("LoadingBoss");
    }
}
