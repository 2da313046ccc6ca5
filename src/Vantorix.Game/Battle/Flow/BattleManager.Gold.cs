using System.Collections;

namespace Vantorix.Game;

/// <summary>What a battle pays: gold for the player, and experience for the ships that were flown.</summary>
public partial class BattleManager
{
    public float ExpertItemGoldBonus;

    /// <summary>Whole seconds that each ship was flown in this battle.</summary>
    public readonly int[] SecondsFlownByShip = new int[ShipSlots];

    public void PayLevelGold(bool secondTime)
    {
        int ratio = secondTime ? 10 : 1;
        EarnedGold = BattleGold.TotalGoldForLevel(PlayedLevel, CampaignDifficultyIndex, ratio, PlayerState.VipLevel);
        if (IsBossLevel)
        {
            // Beating an earlier boss again must not lock the later ones.
            SaveData.SetInt(
                SaveKeys.HighestBossLevelBeaten,
                Math.Max(PlayedLevel, SaveData.GetInt(SaveKeys.HighestBossLevelBeaten))
            );
            ProtectedData.Set(
                SaveKeys.HighestBossLevelSeen,
                Math.Max(PlayedLevel, ProtectedData.Get(SaveKeys.HighestBossLevelSeen))
            );
            PlayerState.MigrateBeatenBosses();
            EarnedBossGold = BattleGold.GoldForCampaignBoss(
                PlayedLevel,
                CampaignDifficultyIndex,
                ratio,
                PlayerState.VipLevel
            );
        }
        EarnedGold += (int)MathF.Round(ExpertItemGoldBonus);
        EarnedGold = WithGoldBonus(EarnedGold);
        EarnedBossGold = WithGoldBonus(EarnedBossGold);
        if (GameContext.Instance.IsTutorial)
            EarnedGold = 1000;
        StartRoutine(CreditGold(EarnedGold, GoldSource.Campaign));
    }

    /// <summary>Whether the player has bought permanently doubled gold.</summary>
    public static bool IsGoldDoubled
    {
        get => SaveData.GetInt("x2Gold") == 1;
        set => SaveData.SetInt("x2Gold", value ? 1 : 0);
    }

    /// <summary>
    /// Returns campaign gold with the purchased bonus applied: permanently doubled gold, or else the subscription's
    /// percentage.
    /// </summary>
    public static int WithGoldBonus(int gold)
    {
        if (IsGoldDoubled)
            return 2 * gold;
        if (Subscriptions.IsActive(SubscriptionKind.GoldenSubscription))
            return gold + gold * Subscriptions.GoldBonusPercent / 100;
        return gold;
    }

    /// <summary>Pays for the waves passed in a lost level: exactly the amount that the result panel shows.</summary>
    void PayConsolation()
    {
        EarnedGold = BattleGold.GoldForLevel(PlayedLevel, CampaignDifficultyIndex, 100) * PassedWaves;
        if (ExpertItemGoldBonus > 0)
            EarnedGold += (int)MathF.Round(ExpertItemGoldBonus);
        EarnedGold = WithGoldBonus(EarnedGold);
        StartRoutine(CreditGold(EarnedGold, GoldSource.Campaign));
    }

    public void PayEndlessGold()
    {
        int[] bosses = [.. EndlessLevelGenerator.PassedBosses.Select(static wave => wave.CampaignLevel)];
        int wave = LevelManager.Instance.WaveNumber;
        EarnedGold =
            BattleGold.TotalGoldForEndlessRun(wave, bosses)
            - BattleGold.TotalGoldForEndlessRun(EndlessLevelGenerator.PaidWaves + 1, [])
            + (int)MathF.Round(ExpertItemGoldBonus);
        EarnedBossGold = BattleGold.GoldForEndlessBosses(bosses) + (int)MathF.Round(ExpertItemGoldBonus);
        if (IsGoldDoubled)
        {
            EarnedGold = 2 * EarnedGold;
            EarnedBossGold = 2 * EarnedBossGold;
        }
        StartRoutine(CreditGold(EarnedGold, GoldSource.Endless));
        DailyGoldTasks.AddBattleGold(0, EarnedGold, 0, 0);
        AnalyticsManager.Instance.ReportEndlessResult(wave);
    }

    public IEnumerator CreditGold(int goldUp, GoldSource collectGold)
    {
        Wallet.AddOrSpendGold(goldUp, collectGold);
        yield return Wait.Seconds(1);
    }

    /// <summary>
    /// Whether the result adjusts the difficulty. Only the newest campaign level at normal difficulty counts; missions
    /// can share its level number, hence the check of the mode.
    /// </summary>
    public bool ShouldAdjustDifficulty() =>
        CampaignDifficulty == CampaignDifficulty.Medium && PlayedLevel == CampaignLevel(0) && IsCampaign;

    internal bool IsTrial => GetGameMode() == GamePlayMode.Campaign && PlayedLevel == 0;

    public void AddFlownSeconds(int indexShip)
    {
        if (!IsTrial)
            SecondsFlownByShip[indexShip] += (int)ShipFlightSeconds;
    }

    /// <summary>
    /// Converts the time each ship was flown into experience. The times are reset, so that none is paid twice.
    /// </summary>
    public void PayExperience()
    {
        if (IsTrial || !PlayerShip.HasInstance)
            return;
        DeveloperLog.Log(LogChannel.NONE, "SetExpByTimePlay");
        AddFlownSeconds(PlayerShip.Instance.GetShipIndex());
        ShipFlightSeconds = 0;
        int remaining = MaxExperience;
        bool hasGained = false;
        for (int ship = SecondsFlownByShip.Length - 1; ship >= 0; ship--)
        {
            int gained = Math.Min(ExperienceOf(ship), remaining);
            SecondsFlownByShip[ship] = 0;
            if (gained <= 0)
                continue;
            remaining -= gained;
            hasGained = true;
            GiveExperience(ship, WithExperienceBonus(gained));
        }
        if (hasGained)
            ProgressSync.RequestSaveOfChanges(true, false, SaveUploadReason.SetExp);
    }

    /// <summary>Maximum experience that all ships together can gain in this battle.</summary>
    int MaxExperience
    {
        get
        {
            if (CampaignLevel(0) < 6)
                return 40;
            return IsDailyChallenge ? 200 : 100;
        }
    }

    int ExperienceOf(int ship)
    {
        int gained = SecondsFlownByShip[ship] / 10 * (IsDailyChallenge ? 2 : 1);
        return Math.Min(gained, MaxExperienceByWave(ship));
    }

    /// <summary>
    /// The subscription's bonus is added after the cap on experience per battle, because long battles reach the cap and
    /// would otherwise get no bonus.
    /// </summary>
    static int WithExperienceBonus(int gained) =>
        Subscriptions.IsActive(SubscriptionKind.BattleSubscription)
            ? gained + gained * Subscriptions.ExperienceBonusPercent / 100
            : gained;

    static void GiveExperience(int ship, int gained)
    {
        Inventory.AddBattleExperience(ship + 1, gained);
        PlayerState.AddUnspentPiggyBankExperience(gained);
        BattlePassManager.AddExperience(3 * gained);
        if (PlayerState.IsCaptainActive && BattleScreen.Instance is { } screen)
            screen.PilotExperienceGained += gained;
    }

    public int MaxExperienceByWave(int shipIndex)
    {
        int wave = LevelManager.InstanceExists ? LevelManager.Instance.WaveNumber : 0;
        int wavesFlown = Math.Abs(wave - FirstWaveByShip[shipIndex]) + 1;
        return Math.Min(IsDailyChallenge ? 60 : 30, wavesFlown * (wave + 7));
    }
}
