using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Crystals from defeated bosses. Over all battles, a player gets a limited number from each boss on each difficulty.
/// </summary>
public partial class BattleManager
{
    const string FirstCrystalKey = "FirstDropCrystalBoss";

    /// <summary>The chance of a crystal in endless runs differs from that on any difficulty.</summary>
    const int EndlessDifficulty = 0;

    /// <summary>
    /// Counts the crystals that one boss has dropped on one difficulty. All modes share the counters.
    /// </summary>
    /// <param name="Difficulty">The difficulty, counted from 1.</param>
    /// <param name="Level">The boss's campaign level.</param>
    /// <param name="Boss">The boss's number, which decides how many crystals it can drop.</param>
    /// <param name="ChanceDifficulty">The difficulty that decides the chance, or <see cref="EndlessDifficulty"/>.</param>
    readonly record struct BossCrystalCounter(int Difficulty, int Level, int Boss, int ChanceDifficulty)
    {
        public string Key => CrystalKey(Difficulty, Level);

        /// <summary>Names the counter in reports and transactions.</summary>
        public string Name => string.Create(CultureInfo.InvariantCulture, $"{Difficulty}{Level}");
    }

    /// <summary>The counter for the current boss. Endless runs use the one for the first difficulty.</summary>
    BossCrystalCounter CrystalCounter
    {
        get
        {
            if (Mode.IsMatch)
            {
                int matchDifficulty = CurrentBossDifficulty + 1;
                return new(matchDifficulty, CurrentBoss * BossRecord.LevelsPerBoss, CurrentBoss, matchDifficulty);
            }
            if (Mode.IsEndless)
            {
                int bossLevel = LevelManager.EndlessBossLevel;
                return new(Difficulty: 1, bossLevel, EndlessBossPlace(bossLevel), EndlessDifficulty);
            }
            int difficulty = Mode.IsBossCampaign
                ? CurrentBattle.BossDifficulty
                : CurrentBattle.CampaignDifficultyIndex + 1;
            return new(difficulty, CurrentBattle.Level, CurrentBattle.Level / BossRecord.LevelsPerBoss, difficulty);
        }
    }

    internal static string CrystalKey(int difficulty, int level) =>
        string.Create(CultureInfo.InvariantCulture, $"CrystalDrop{difficulty}{level}");

    CrystalBossMode BossFightType
    {
        get
        {
            if (Mode.IsBossCampaign)
                return CrystalBossMode.Campaign;
            if (Mode.IsTwoPlayerMatch)
                return CrystalBossMode.Multiplayer;
            if (Mode.IsFourPlayerMatch)
                return CrystalBossMode.FourPvp;
            return Mode.IsEndless ? CrystalBossMode.Endless : CrystalBossMode.Other;
        }
    }

    /// <summary>
    /// Returns the campaign position of an endless run's boss. Some of these bosses have another place in the campaign.
    /// </summary>
    static int EndlessBossPlace(int bossLevel) =>
        bossLevel switch
        {
            >= 72 and <= 75 => 30,
            >= 76 and <= 123 => bossLevel / 4 - 1,
            _ => bossLevel / 4,
        };

    /// <summary>Grants a crystal, if chance and limit allow it. Returns whether it did.</summary>
    public bool TryGrantCrystal()
    {
        if (GameContext.Instance.IsTutorial || Mode.IsHellMode || Mode.IsClanBoss || CurrentBattle.Level == 0)
            return false;
        BossCrystalCounter counter = CrystalCounter;
        bool isDropped = RollCrystalDrop(counter.ChanceDifficulty) && HasCrystalLeft(counter);
        CrystalRoll = GameRandom.Range(0, 100);
        if (!isDropped)
            return false;
        SaveData.AddInt(counter.Key, 1);
        string token = GameUtilities.NewBindingToken();
        Wallet.AddOrSpendCrystals(
            1,
            CrystalSource.BossDrop,
            description: counter.Name,
            save: false,
            token,
            TransactionSource.BossDrop
        );
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogBossBattle(BossFightType, counter.Name, token);
        BattleScreen.Instance?.FoundRewards.Add(RewardType.Crystal);
        CrystalDropNotice.Instance?.Show();
        return true;
    }

    /// <summary>
    /// Returns whether the boss drops a crystal, apart from the limit. The player's first boss fight always gives one.
    /// </summary>
    bool RollCrystalDrop(int difficulty)
    {
        if (Mode.IsBossCampaign && difficulty == 1 && SaveData.GetInt(FirstCrystalKey) == 0)
        {
            SaveData.SetInt(FirstCrystalKey, 1);
            return true;
        }
        if (difficulty == EndlessDifficulty)
            return CurrentBattle.CampaignDifficulty != CampaignDifficulty.Hard || CrystalRoll < 30;
        return CrystalRoll < CrystalChance(difficulty);
    }

    /// <summary>Returns the chance in percent on a difficulty, which is counted from 1.</summary>
    internal static int CrystalChance(int difficulty) => 10 + 10 * difficulty;

    bool HasCrystalLeft(BossCrystalCounter counter)
    {
        int[] limits = GameNumbers.MaxCrystalsByBoss;
        bool hasLimit = counter.Boss >= 1 && counter.Boss <= limits.Length;
        bool isBelowLimit = hasLimit && SaveData.GetInt(counter.Key) < limits[counter.Boss - 1];
        if (Mode.IsMatch)
            return isBelowLimit;
        if (Mode.IsEndless)
            return isBelowLimit && CampaignLevel(0) >= LevelManager.EndlessBossLevel;
        return !IsBossLevel || !hasLimit || isBelowLimit;
    }
}
