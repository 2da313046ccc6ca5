using System.Collections;

namespace Vantorix.Game;

/// <summary>What a battle earns: gold for the player, experience for the ships that flew.</summary>
public partial class GameManager
{
    public float expertItemGoldBonus;

    /// <summary>Whole seconds that each ship has flown in this battle.</summary>
    public readonly int[] timeShipPlay = new int[20];

    static bool Owns(string key) => MGEncryptedData.GetInt(key) == 1;

    public void RewardGold(bool secondTime)
    {
        int ratio = secondTime ? 10 : 1;
        goldMake = EndGameGoldManager.TotalCampaignGoldReward(levelScene, difficultLevelCampaign, ratio, ItemManager.vip);
        if (isBossLevel)
        {
            // An old boss that is beaten again does not lock the later ones.
            MGEncryptedData.SetInt("LevelBoss", Math.Max(levelScene, MGEncryptedData.GetInt("LevelBoss")));
            DecodeData.Set(GAMESTATE.LEVEL_BOSS, Math.Max(levelScene, DecodeData.Get(GAMESTATE.LEVEL_BOSS)));
            ItemManager.UpdateValueBoss();
            goldBossMake = EndGameGoldManager.CampaignGoldBossReward(levelScene, difficultLevelCampaign, ratio, ItemManager.vip);
        }
        goldMake += (int)MathF.Round(expertItemGoldBonus);
        (goldMake, goldBossMake) = (Raised(goldMake), Raised(goldBossMake));
        if (GameContext.Instance.isTutorial)
            goldMake = 1000;
        StartRoutine(ShowGold(goldMake, CollectGold.Campaign));
    }

    public static bool IsGoldDoubled => Owns("x2Gold");

    /// <summary>Gold of the campaign, with what was bought to have more of it.</summary>
    public static int Raised(int gold) => IsGoldDoubled ? 2 * gold
        : ClientSubscriptionManager.IsActive(SubscriptionState.GoldenSubscription) ? gold + gold * ClientSubscriptionManager.MoreGold / 100 : gold;

    /// <summary>A lost level pays for the waves that were passed: exactly what the panel shows.</summary>
    void PayConsolation()
    {
        goldMake = EndGameGoldManager.LevelToGoldReward(levelScene, difficultLevelCampaign, 100) * PassedWaves;
        if (expertItemGoldBonus > 0)
            goldMake += (int)MathF.Round(expertItemGoldBonus);
        goldMake = Raised(goldMake);
        StartRoutine(ShowGold(goldMake, CollectGold.Campaign));
    }

    public void RewardGoldEndless()
    {
        int[] bosses = [.. EndlessLevelGenerator.PassedBosses.Select(static wave => wave.level)];
        int wave = LevelManager.Instance.countWave;
        goldMake = EndGameGoldManager.TotalEndlessGoldReward(wave, bosses) - EndGameGoldManager.TotalEndlessGoldReward(EndlessLevelGenerator.PaidWaves + 1, []) + (int)MathF.Round(expertItemGoldBonus);
        goldBossMake = EndGameGoldManager.EndlessGoldBossReward(bosses) + (int)MathF.Round(expertItemGoldBonus);
        if (IsGoldDoubled)
            (goldMake, goldBossMake) = (2 * goldMake, 2 * goldBossMake);
        StartRoutine(ShowGold(goldMake, CollectGold.Endless));
        DailyTaskManager.UpdateData(0, goldMake, 0, 0);
        AnalyticsManager.Instance.EndLess(wave);
    }

    public IEnumerator ShowGold(int goldUp, CollectGold collectGold)
    {
        Wallet.UpdateGold(goldUp, collectGold);
        yield return Wait.Seconds(1);
    }

    /// <summary>Only the newest level, at the plain difficulty, tells how strong the player is. A mission that it has opened has its number.</summary>
    public bool IsAffectDifficulty() => difficultLevelCampaign == 0 && levelScene == CampaignLevel(0) && isCampaign;

    internal bool isTrial => GetGameMode() == GamePlayMode.Campaign && levelScene == 0;

    public void AddTimeShipUsed(int indexShip)
    {
        if (!isTrial)
            timeShipPlay[indexShip] += (int)playTime;
    }

    /// <summary>Turns the time that each ship has flown into its experience. Time once paid for counts no more.</summary>
    public void SetExpByTimePlay()
    {
        if (isTrial || !Player.instanceExists)
            return;
        MGDebug.Log(DevId.NONE, "SetExpByTimePlay");
        AddTimeShipUsed(Player.Instance.GetTypeShip());
        playTime = 0;
        int left = CampaignLevel(0) < 6 ? 40 : isDailyChallenge ? 200 : 100;
        bool earned = false;
        for (int ship = timeShipPlay.Length - 1; ship >= 0; ship--)
        {
            int gained = Math.Min(ExperienceOf(ship), left);
            timeShipPlay[ship] = 0;
            if (gained <= 0)
                continue;
            left -= gained;
            earned = true;
            GiveExperience(ship, WithSubscription(gained));
        }
        if (earned)
            SyncGameManager.SaveBatchData(true, false, SendSaveReason.SetExp);
    }

    int ExperienceOf(int ship)
    {
        int gained = timeShipPlay[ship] / 10 * (isDailyChallenge ? 2 : 1);
        return Math.Min(gained, GetMaxExpShipByWave(ship));
    }

    /// <summary>On top of the most that a battle gives: long ones would leave nothing of it.</summary>
    static int WithSubscription(int gained) =>
        ClientSubscriptionManager.IsActive(SubscriptionState.BattleSubscription) ? gained + gained * ClientSubscriptionManager.MoreExperience / 100 : gained;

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
        return Math.Min(isDailyChallenge ? 60 : 30, (Math.Abs(wave - waveShipPlay[shipIndex]) + 1) * (wave + 7));
    }
}
