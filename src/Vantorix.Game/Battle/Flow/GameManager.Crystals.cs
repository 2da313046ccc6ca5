using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Crystals from defeated bosses. Over all battles, a player gets a limited number from each boss on each difficulty.
/// </summary>
public partial class GameManager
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
            if (isPvP)
            {
                int matchTier = bossDifficult + 1;
                return (CrystalKey(matchTier, bossCurrent * BossRecord.LevelsPerBoss), matchTier, bossCurrent);
            }
            if (endless)
            {
                int bossLevel = LevelManager.idBossEndless;
                return (CrystalKey(1, bossLevel), 0, EndlessBossPlace(bossLevel));
            }
            int tier = bossCampaign ? difficultLevelBoss : difficultLevelCampaign + 1;
            return (CrystalKey(tier, levelScene), tier, levelScene / BossRecord.LevelsPerBoss);
        }
    }

    internal static string CrystalKey(int tier, int level) =>
        string.Create(CultureInfo.InvariantCulture, $"{CrystalKeyPrefix}{tier}{level}");

    PlayBossType BossFightType
    {
        get
        {
            if (bossCampaign)
                return PlayBossType.Campaign;
            if (multiPlayer)
                return PlayBossType.Multiplayer;
            if (fourPvP)
                return PlayBossType.FourPvp;
            return endless ? PlayBossType.Endless : PlayBossType.Other;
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
    public bool DropCrystal()
    {
        if (GameContext.Instance.isTutorial || isHellMode || isClanBoss || levelScene == 0)
            return false;
        (string key, int tier, int boss) = CrystalCounter;
        bool drops = RollCrystalDrop(tier) && HasCrystalLeft(key, boss);
        percentDrop = Rng.Range(0, 100);
        if (!drops)
            return false;
        MGEncryptedData.AddInt(key, 1);
        string token = MGUtils.NewId_FromRandomLong();
        string tierAndLevel = key[CrystalKeyPrefix.Length..];
        Wallet.UpdateCrystal(1, CollectCrystal.BossDrop, tierAndLevel, false, token, TransactionSource.BossDrop);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnPlayBoss(BossFightType, tierAndLevel, token);
        UIGameplay.instance?.foundInBattle.Add(TypeRewardAll.CRYSTAL);
        DropCrystalView.Instance?.Show();
        return true;
    }

    /// <summary>
    /// Rolls for a crystal: 20% on the first difficulty, and 10% more on each further one. Endless runs and the
    /// player's first boss fight always give one.
    /// </summary>
    bool RollCrystalDrop(int tier)
    {
        if (bossCampaign && tier == 1 && MGEncryptedData.GetInt(FirstCrystalKey) == 0)
        {
            MGEncryptedData.SetInt(FirstCrystalKey, 1);
            return true;
        }
        if (tier == 0)
            return CampaignDifficulty != CampaignDifficulty.Hard || percentDrop < 30;
        return percentDrop < CrystalChance(tier);
    }

    /// <summary>Chance in percent, for difficulties from 1.</summary>
    internal static int CrystalChance(int tier) => 10 + 10 * tier;

    bool HasCrystalLeft(string key, int boss)
    {
        int[] limits = GameNumbers.maxValueCr;
        bool hasLimit = boss >= 1 && boss <= limits.Length;
        bool isBelowLimit = hasLimit && MGEncryptedData.GetInt(key) < limits[boss - 1];
        if (isPvP)
            return isBelowLimit;
        if (endless)
            return isBelowLimit && CampaignLevel(0) >= LevelManager.idBossEndless;
        return !isBossLevel || !hasLimit || isBelowLimit;
    }
}
