using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Crystals from defeated bosses. Over all battles, a player gets a limited number from each boss on each difficulty.
/// </summary>
public partial class GameManager
{
    const string FirstCrystal = "FirstDropCrystalBoss";

    /// <summary>
    /// Counter for the current boss and difficulty, which most modes share. The bosses of endless runs have counters of
    /// their own.
    /// </summary>
    (string Key, int Tier, int Boss) CrystalCounter
    {
        get
        {
            if (isPvP)
                return (
                    string.Create(CultureInfo.InvariantCulture, $"CrystalDrop{bossDifficult + 1}{4 * bossCurrent}"),
                    bossDifficult + 1,
                    bossCurrent
                );
            if (endless)
                return (
                    string.Create(CultureInfo.InvariantCulture, $"CrystalDrop1{LevelManager.idBossEndless}"),
                    0,
                    EndlessBossPlace(LevelManager.idBossEndless)
                );
            int tier = bossCampaign ? difficultLevelBoss : difficultLevelCampaign + 1;
            return (
                string.Create(CultureInfo.InvariantCulture, $"CrystalDrop{tier}{levelScene}"),
                tier,
                levelScene / 4
            );
        }
    }

    PlayBossType KindOfBossFight =>
        bossCampaign ? PlayBossType.Campaign
        : multiPlayer ? PlayBossType.Multiplayer
        : fourPvP ? PlayBossType.FourPvp
        : endless ? PlayBossType.Endless
        : PlayBossType.Other;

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
        string place = key["CrystalDrop".Length..];
        Wallet.UpdateCrystal(1, CollectCrystal.BossDrop, place, false, token, TransactionSource.BossDrop);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnPlayBoss(KindOfBossFight, place, token);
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
        if (bossCampaign && tier == 1 && MGEncryptedData.GetInt(FirstCrystal) == 0)
        {
            MGEncryptedData.SetInt(FirstCrystal, 1);
            return true;
        }
        return tier == 0 ? difficultLevelCampaign != 1 || percentDrop < 30 : percentDrop < CrystalChance(tier);
    }

    /// <summary>Chance in percent, for difficulties from 1.</summary>
    internal static int CrystalChance(int tier) => 10 + 10 * tier;

    bool HasCrystalLeft(string key, int boss)
    {
        int[] caps = GameNumbers.maxValueCr;
        if (isPvP)
            return boss >= 1 && boss <= caps.Length && MGEncryptedData.GetInt(key) < caps[boss - 1];
        if (endless)
            return boss >= 1
                && boss <= caps.Length
                && MGEncryptedData.GetInt(key) < caps[boss - 1]
                && CampaignLevel(0) >= LevelManager.idBossEndless;
        return levelScene % 4 != 0 || boss > caps.Length || MGEncryptedData.GetInt(key) < caps[boss - 1];
    }
}
