using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Crystals from defeated bosses. Over all battles, a player gets a limited number from each boss on each difficulty.
/// </summary>
public sealed class BossCrystals
{
    const string FirstCrystalKey = "FirstDropCrystalBoss";

    /// <summary>The chance of a crystal in endless runs differs from that on any difficulty.</summary>
    const int EndlessDifficulty = 0;

    /// <summary>Number from 0 to 99 that decides whether the next boss drops a crystal.</summary>
    int roll;

    /// <summary>
    /// Counts the crystals that one boss has dropped on one difficulty. All modes share the counters.
    /// </summary>
    /// <param name="Level">The boss's campaign level.</param>
    /// <param name="Boss">The boss's number, which decides how many crystals it can drop.</param>
    /// <param name="ChanceDifficulty">
    /// The difficulty that decides the chance, or <see cref="EndlessDifficulty"/>.
    /// </param>
    readonly record struct Counter(int Difficulty, int Level, int Boss, int ChanceDifficulty)
    {
        public string Key => GetKey(Difficulty, Level);

        /// <summary>Names the counter in reports and transactions.</summary>
        public string Name => string.Create(CultureInfo.InvariantCulture, $"{Difficulty}{Level}");
    }

    /// <summary>Returns the key of the number of crystals that a boss has dropped.</summary>
    /// <param name="level">The boss's campaign level.</param>
    internal static string GetKey(int difficulty, int level) =>
        string.Create(CultureInfo.InvariantCulture, $"CrystalDrop{difficulty}{level}");

    /// <summary>Returns the chance in percent on a difficulty.</summary>
    internal static int GetChance(int difficulty) => 10 + 10 * difficulty;

    /// <summary>Draws the number that decides about the next crystal.</summary>
    public void RollNextDrop() => roll = GameRandom.Range(0, 100);

    /// <summary>Grants a crystal for a defeated boss, if chance and limit allow it. Returns whether it did.</summary>
    /// <param name="boss">The boss that was announced last. Only matches need it.</param>
    public bool TryGrant(BattleMode mode, BattleBoss boss)
    {
        if (GameContext.Instance.IsTutorial || mode.IsHellMode || mode.IsClanBoss || CurrentBattle.Level == 0)
            return false;
        Counter counter = GetCounter(mode, boss);
        bool isDropped = DecideDrop(mode, counter.ChanceDifficulty) && HasCrystalLeft(mode, counter);
        RollNextDrop();
        if (!isDropped)
            return false;
        SaveData.AddInt(counter.Key, 1);
        string token = BindingTokens.Create();
        Wallet.AddOrSpendCrystals(
            1,
            CrystalSource.BossDrop,
            description: counter.Name,
            save: false,
            token,
            TransactionSource.BossDrop
        );
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogBossBattle(GetReportedMode(mode), counter.Name, token);
        BattleScreen.Instance?.FoundRewards.Add(RewardType.Crystal);
        CrystalDropNotice.Instance?.Show();
        return true;
    }

    /// <summary>Returns the counter for the current boss. Endless runs use the one for the first difficulty.</summary>
    static Counter GetCounter(BattleMode mode, BattleBoss boss)
    {
        if (mode.IsMatch)
        {
            return new(boss.Difficulty, boss.Number * BossRecord.LevelsPerBoss, boss.Number, boss.Difficulty);
        }
        if (mode.IsEndless)
        {
            int bossLevel = LevelManager.EndlessBossLevel;
            return new(Difficulties.Normal, bossLevel, GetEndlessBossPlace(bossLevel), EndlessDifficulty);
        }
        int level = CurrentBattle.Level;
        int difficulty = mode.IsBossCampaign ? CurrentBattle.BossDifficulty : CurrentBattle.CampaignDifficulty;
        return new(difficulty, level, level / BossRecord.LevelsPerBoss, difficulty);
    }

    /// <summary>
    /// Returns the campaign position of an endless run's boss. Some of these bosses have another place in the campaign.
    /// </summary>
    static int GetEndlessBossPlace(int bossLevel) =>
        bossLevel switch
        {
            >= 72 and <= 75 => 30,
            >= 76 and <= 123 => bossLevel / 4 - 1,
            _ => bossLevel / 4,
        };

    static CrystalBossMode GetReportedMode(BattleMode mode)
    {
        if (mode.IsBossCampaign)
            return CrystalBossMode.Campaign;
        if (mode.IsTwoPlayerMatch)
            return CrystalBossMode.Multiplayer;
        if (mode.IsFourPlayerMatch)
            return CrystalBossMode.FourPvp;
        return mode.IsEndless ? CrystalBossMode.Endless : CrystalBossMode.Other;
    }

    /// <summary>
    /// Returns whether the boss drops a crystal, apart from the limit. The player's first boss fight always gives one,
    /// and this method remembers that it has.
    /// </summary>
    bool DecideDrop(BattleMode mode, int difficulty)
    {
        if (mode.IsBossCampaign && difficulty == Difficulties.Normal && SaveData.GetInt(FirstCrystalKey) == 0)
        {
            SaveData.SetInt(FirstCrystalKey, 1);
            return true;
        }
        if (difficulty == EndlessDifficulty)
            return CurrentBattle.CampaignDifficulty != Difficulties.Hard || roll < 30;
        return roll < GetChance(difficulty);
    }

    static bool HasCrystalLeft(BattleMode mode, Counter counter)
    {
        bool hasLimit = counter.Boss is >= 1 and <= GameNumbers.BossCount;
        bool isBelowLimit = hasLimit && SaveData.GetInt(counter.Key) < GameNumbers.GetMaxCrystals(counter.Boss);
        if (mode.IsMatch)
            return isBelowLimit;
        if (mode.IsEndless)
            return isBelowLimit && CampaignRecords.GetHighestOpenLevel(0) >= LevelManager.EndlessBossLevel;
        return !LevelLibrary.IsBossLevel(CurrentBattle.Level) || !hasLimit || isBelowLimit;
    }
}
