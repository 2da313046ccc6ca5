using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Crystals from defeated bosses. Over all battles, a player gets a limited number from each boss on each difficulty.
/// </summary>
public partial class BattleManager
{
    const string FirstCrystalKey = "FirstDropCrystalBoss";
    const string CrystalKeyPrefix = "CrystalDrop";

    /// <summary>
    /// Saved number of crystals that the current boss has dropped at this difficulty. All modes share these counters;
    /// endless runs use those of the first difficulty, but have chances of their own (tier 0).
    /// </summary>
    (string Key, int Tier, int Boss) CrystalCounter
    {
        get
        {
            if (IsPvP)
            {
                int matchTier = CurrentBossDifficulty + 1;
                return (CrystalKey(matchTier, CurrentBoss * BossRecord.LevelsPerBoss), matchTier, CurrentBoss);
            }
            if (IsEndless)
            {
                int bossLevel = LevelManager.EndlessBossLevel;
                return (CrystalKey(1, bossLevel), 0, EndlessBossPlace(bossLevel));
            }
            int tier = IsBossCampaign ? BossDifficulty : CampaignDifficultyIndex + 1;
            return (CrystalKey(tier, PlayedLevel), tier, PlayedLevel / BossRecord.LevelsPerBoss);
        }
    }

    internal static string CrystalKey(int tier, int level) =>
        string.Create(CultureInfo.InvariantCulture, $"{CrystalKeyPrefix}{tier}{level}");

    CrystalBossMode BossFightType
    {
        get
        {
            if (IsBossCampaign)
                return CrystalBossMode.Campaign;
            if (IsTwoPlayerMatch)
                return CrystalBossMode.Multiplayer;
            if (IsFourPlayerMatch)
                return CrystalBossMode.FourPvp;
            return IsEndless ? CrystalBossMode.Endless : CrystalBossMode.Other;
        }
    }

    /// <summary>
    /// Returns the campaign position of an endless run's boss. Some of these bosses have another place in the campaign.
    /// </summary>
    static int EndlessBossPlace(int id) =>
        id switch
        {
            >= 72 and <= 75 => 30,
            >= 76 and <= 123 => id / 4 - 1,
            _ => id / 4,
        };

    /// <summary>Grants a crystal, if chance and limit allow it. Returns whether it did.</summary>
    public bool TryGrantCrystal()
    {
        if (GameContext.Instance.IsTutorial || IsHellMode || IsClanBoss || PlayedLevel == 0)
            return false;
        (string key, int tier, int boss) = CrystalCounter;
        bool drops = RollCrystalDrop(tier) && HasCrystalLeft(key, boss);
        CrystalRoll = GameRandom.Range(0, 100);
        if (!drops)
            return false;
        SaveData.AddInt(key, 1);
        string token = GameUtilities.NewActionToken();
        string tierAndLevel = key[CrystalKeyPrefix.Length..];
        Wallet.AddOrSpendCrystals(1, CrystalSource.BossDrop, tierAndLevel, false, token, TransactionSource.BossDrop);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogBossBattle(BossFightType, tierAndLevel, token);
        BattleScreen.Instance?.FoundRewards.Add(RewardType.CRYSTAL);
        CrystalDropNotice.Instance?.Show();
        return true;
    }

    /// <summary>
    /// Rolls for a crystal: 20% on the first difficulty, and 10% more on each further one. Endless runs and the
    /// player's first boss fight always give one.
    /// </summary>
    bool RollCrystalDrop(int tier)
    {
        if (IsBossCampaign && tier == 1 && SaveData.GetInt(FirstCrystalKey) == 0)
        {
            SaveData.SetInt(FirstCrystalKey, 1);
            return true;
        }
        if (tier == 0)
            return CampaignDifficulty != CampaignDifficulty.Hard || CrystalRoll < 30;
        return CrystalRoll < CrystalChance(tier);
    }

    /// <summary>Chance in percent, for difficulties from 1.</summary>
    internal static int CrystalChance(int tier) => 10 + 10 * tier;

    bool HasCrystalLeft(string key, int boss)
    {
        int[] limits = GameNumbers.MaxCrystalsByBoss;
        bool hasLimit = boss >= 1 && boss <= limits.Length;
        bool isBelowLimit = hasLimit && SaveData.GetInt(key) < limits[boss - 1];
        if (IsPvP)
            return isBelowLimit;
        if (IsEndless)
            return isBelowLimit && CampaignLevel(0) >= LevelManager.EndlessBossLevel;
        return !IsBossLevel || !hasLimit || isBelowLimit;
    }
}
