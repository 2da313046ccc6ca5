using System.Collections;

namespace Vantorix.Game;

/// <summary>What a battle pays: gold for the player, and experience for the ships that were flown.</summary>
public partial class GameManager
{
    public float expertItemGoldBonus;

    /// <summary>Whole seconds that each ship was flown in this battle.</summary>
    public readonly int[] timeShipPlay = new int[ShipSlots];

    public void RewardGold(bool secondTime)
    {
        int ratio = secondTime ? 10 : 1;
        goldMake = EndGameGoldManager.TotalCampaignGoldReward(
            levelScene,
            difficultLevelCampaign,
            ratio,
            ItemManager.vip
        );
        if (isBossLevel)
        {
            // Beating an earlier boss again must not lock the later ones.
            MGEncryptedData.SetInt(
                SaveKeys.LEVEL_BOSS_BEATEN,
                Math.Max(levelScene, MGEncryptedData.GetInt(SaveKeys.LEVEL_BOSS_BEATEN))
            );
            DecodeData.Set(SaveKeys.LEVEL_BOSS, Math.Max(levelScene, DecodeData.Get(SaveKeys.LEVEL_BOSS)));
            ItemManager.UpdateValueBoss();
            goldBossMake = EndGameGoldManager.CampaignGoldBossReward(
                levelScene,
                difficultLevelCampaign,
                ratio,
                ItemManager.vip
            );
        }
        goldMake += (int)MathF.Round(expertItemGoldBonus);
        goldMake = WithGoldBonus(goldMake);
        goldBossMake = WithGoldBonus(goldBossMake);
        if (GameContext.Instance.isTutorial)
            goldMake = 1000;
        StartRoutine(ShowGold(goldMake, CollectGold.Campaign));
    }

    /// <summary>Whether the player has bought permanently doubled gold.</summary>
    public static bool IsGoldDoubled
    {
        get => MGEncryptedData.GetInt("x2Gold") == 1;
        set => MGEncryptedData.SetInt("x2Gold", value ? 1 : 0);
    }

    /// <summary>
    /// Returns campaign gold with the purchased bonus applied: permanently doubled gold, or else the subscription's
    /// percentage.
    /// </summary>
    public static int WithGoldBonus(int gold)
    {
        if (IsGoldDoubled)
            return 2 * gold;
        if (ClientSubscriptionManager.IsActive(SubscriptionState.GoldenSubscription))
            return gold + gold * ClientSubscriptionManager.GoldBonusPercent / 100;
        return gold;
    }

    /// <summary>Pays for the waves passed in a lost level: exactly the amount that the result panel shows.</summary>
    void PayConsolation()
    {
        goldMake = EndGameGoldManager.LevelToGoldReward(levelScene, difficultLevelCampaign, 100) * PassedWaves;
        if (expertItemGoldBonus > 0)
            goldMake += (int)MathF.Round(expertItemGoldBonus);
        goldMake = WithGoldBonus(goldMake);
        StartRoutine(ShowGold(goldMake, CollectGold.Campaign));
    }

    public void RewardGoldEndless()
    {
        int[] bosses = [.. EndlessLevelGenerator.PassedBosses.Select(static wave => wave.level)];
        int wave = LevelManager.Instance.countWave;
        goldMake =
            EndGameGoldManager.TotalEndlessGoldReward(wave, bosses)
            - EndGameGoldManager.TotalEndlessGoldReward(EndlessLevelGenerator.PaidWaves + 1, [])
            + (int)MathF.Round(expertItemGoldBonus);
        goldBossMake = EndGameGoldManager.EndlessGoldBossReward(bosses) + (int)MathF.Round(expertItemGoldBonus);
        if (IsGoldDoubled)
        {
            goldMake = 2 * goldMake;
            goldBossMake = 2 * goldBossMake;
        }
        StartRoutine(ShowGold(goldMake, CollectGold.Endless));
        DailyTaskManager.UpdateData(0, goldMake, 0, 0);
        AnalyticsManager.Instance.EndLess(wave);
    }

    public IEnumerator ShowGold(int goldUp, CollectGold collectGold)
    {
        Wallet.UpdateGold(goldUp, collectGold);
        yield return Wait.Seconds(1);
    }

    /// <summary>
    /// Whether the result adjusts the difficulty. Only the newest campaign level at normal difficulty counts; missions
    /// can share its level number, hence the check of the mode.
    /// </summary>
    public bool IsAffectDifficulty() =>
        CampaignDifficulty == CampaignDifficulty.Medium && levelScene == CampaignLevel(0) && isCampaign;

    internal bool isTrial => GetGameMode() == GamePlayMode.Campaign && levelScene == 0;

    public void AddTimeShipUsed(int indexShip)
    {
        if (!isTrial)
            timeShipPlay[indexShip] += (int)playTime;
    }

    /// <summary>
    /// Converts the time each ship was flown into experience. The times are reset, so that none is paid twice.
    /// </summary>
    public void SetExpByTimePlay()
    {
        if (isTrial || !Player.instanceExists)
            return;
        MGDebug.Log(DevId.NONE, "SetExpByTimePlay");
        AddTimeShipUsed(Player.Instance.GetTypeShip());
        playTime = 0;
        int remaining = MaxExperience;
        bool hasGained = false;
        for (int ship = timeShipPlay.Length - 1; ship >= 0; ship--)
        {
            int gained = Math.Min(ExperienceOf(ship), remaining);
            timeShipPlay[ship] = 0;
            if (gained <= 0)
                continue;
            remaining -= gained;
            hasGained = true;
            GiveExperience(ship, WithExperienceBonus(gained));
        }
        if (hasGained)
            SyncGameManager.SaveBatchData(true, false, SendSaveReason.SetExp);
    }

    /// <summary>Maximum experience that all ships together can gain in this battle.</summary>
    int MaxExperience
    {
        get
        {
            if (CampaignLevel(0) < 6)
                return 40;
            return isDailyChallenge ? 200 : 100;
        }
    }

    int ExperienceOf(int ship)
    {
        int gained = timeShipPlay[ship] / 10 * (isDailyChallenge ? 2 : 1);
        return Math.Min(gained, GetMaxExpShipByWave(ship));
    }

    /// <summary>
    /// The subscription's bonus is added after the cap on experience per battle, because long battles reach the cap and
    /// would otherwise get no bonus.
    /// </summary>
    static int WithExperienceBonus(int gained) =>
        ClientSubscriptionManager.IsActive(SubscriptionState.BattleSubscription)
            ? gained + gained * ClientSubscriptionManager.ExperienceBonusPercent / 100
            : gained;

    static void GiveExperience(int ship, int gained)
    {
        Inventory.AddExpExpert(ship + 1, gained);
        ItemManager.AddPiggyEXPEarned(gained);
        BattlePassManager.AddBattlePassEXP(3 * gained);
        if (ItemManager.isActivePilot && UIGameplay.instance is { } screen)
            screen.pilotExpAdd += gained;
    }

    public int GetMaxExpShipByWave(int shipIndex)
    {
        int wave = LevelManager.instanceExists ? LevelManager.Instance.countWave : 0;
        int wavesFlown = Math.Abs(wave - waveShipPlay[shipIndex]) + 1;
        return Math.Min(isDailyChallenge ? 60 : 30, wavesFlown * (wave + 7));
    }
}
