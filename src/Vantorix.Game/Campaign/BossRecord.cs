namespace Vantorix.Game;

/// <summary>
/// What the player has achieved in repeated fights against the campaign's bosses: the difficulties won and the crystals
/// found. After each win, the boss rests for half an hour at that difficulty.
/// </summary>
public static class BossRecord
{
    public const int LevelsPerBoss = 4;
    const int CooldownSeconds = 1800;

    static string GetWonDifficultyKey(int boss) => "StarBoss" + boss * LevelsPerBoss;

    static string GetCooldownKey(int boss, int difficulty)
    {
        // The keys have the former names of the difficulties.
        string prefix = difficulty switch
        {
            Difficulties.Normal => SaveKeys.EasyBossCooldownEnd,
            Difficulties.Hard => SaveKeys.MediumBossCooldownEnd,
            _ => SaveKeys.HardBossCooldownEnd,
        };
        return prefix + boss;
    }

    /// <summary>
    /// Returns the highest difficulty that the player has won against the boss, or 0 if there is none. Players see it
    /// as stars.
    /// </summary>
    public static int GetHighestWonDifficulty(int boss) => SaveData.GetInt(GetWonDifficultyKey(boss));

    /// <summary>
    /// Returns how many crystals the boss has dropped at a difficulty, and how many it can drop there.
    /// </summary>
    public static (int Dropped, int Max) GetDroppedCrystals(int boss, int difficulty)
    {
        int max = GameNumbers.GetMaxCrystals(boss);
        int dropped = SaveData.GetInt(BossCrystals.GetKey(difficulty, boss * LevelsPerBoss));
        return (Math.Min(max, dropped), max);
    }

    /// <summary>Whether the player has met the boss in the campaign.</summary>
    public static bool IsDiscovered(int boss) =>
        ProtectedData.Get(SaveKeys.HighestBossLevelSeen) >= boss * LevelsPerBoss;

    /// <summary>Returns how long the boss still rests at a difficulty; zero or less if it can be fought.</summary>
    public static TimeSpan GetRemainingCooldown(int boss, int difficulty)
    {
        DateTime now = TrustedTime.Instance.Now;
        return PlayerValues.ReadTimestamp(GetCooldownKey(boss, difficulty), now) - now;
    }

    /// <summary>
    /// Records a win, starts the cooldown and returns the gold reward: in full for the first win of a difficulty, a
    /// tenth of it later.
    /// </summary>
    public static int RecordWin(int boss, int difficulty)
    {
        bool isFirst = GetHighestWonDifficulty(boss) < difficulty;
        if (isFirst)
            SaveData.SetInt(GetWonDifficultyKey(boss), GetHighestWonDifficulty(boss) + 1);
        PlayerValues.WriteTimestamp(
            GetCooldownKey(boss, difficulty),
            TrustedTime.Instance.Now.AddSeconds(CooldownSeconds)
        );
        int rewardDivisor = isFirst ? 1 : 10;
        return BattleGold.GetBossGold(boss, difficulty, rewardDivisor);
    }

    /// <summary>Pays the energy and starts the battle.</summary>
    public static void Fight(int boss, int difficulty)
    {
        if (!PlayerEnergy.TryPay(PlayerEnergy.CampaignCost))
        {
            EnergyOfferPopup.Show();
            return;
        }
        CurrentBattle.Level = boss * LevelsPerBoss;
        CurrentBattle.BossDifficulty = difficulty;
        LoadingOverlay.LoadScene("LoadingBossCampaign");
    }
}
