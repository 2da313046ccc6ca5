namespace Vantorix.Game;

/// <summary>What a battle pays: gold for the player, and experience for the ships that were flown.</summary>
public partial class BattleManager
{
    public float ExpertItemGoldBonus;

    /// <summary>Whole seconds that each ship was flown in this battle.</summary>
    public readonly int[] SecondsFlownByShip = new int[ShipSlots];

    /// <summary>Pays for a won level. If it was passed before, it only pays a tenth of its gold.</summary>
    public void PayLevelGold(bool wasPassedBefore)
    {
        int divisor = wasPassedBefore ? 10 : 1;
        BattleEarnings.Gold = BattleGold.TotalGoldForLevel(
            CurrentBattle.Level,
            CurrentBattle.CampaignDifficultyIndex,
            divisor,
            VipStatus.Level
        );
        if (IsBossLevel)
        {
            RecordBeatenBoss();
            BattleEarnings.BossGold = BattleGold.GoldForCampaignBoss(
                CurrentBattle.Level,
                CurrentBattle.CampaignDifficultyIndex,
                divisor,
                VipStatus.Level
            );
        }
        BattleEarnings.Gold += (int)MathF.Round(ExpertItemGoldBonus);
        BattleEarnings.Gold = BattleGold.AddPurchasedBonus(BattleEarnings.Gold);
        BattleEarnings.BossGold = BattleGold.AddPurchasedBonus(BattleEarnings.BossGold);
        if (GameContext.Instance.IsTutorial)
            BattleEarnings.Gold = 1000;
        Wallet.AddOrSpendGold(BattleEarnings.Gold, GoldSource.Campaign);
    }

    /// <summary>Unlocks the boss for the boss mode. An earlier boss must not lock the later ones again.</summary>
    static void RecordBeatenBoss()
    {
        int highestBeaten = SaveData.GetInt(SaveKeys.HighestBossLevelBeaten);
        SaveData.SetInt(SaveKeys.HighestBossLevelBeaten, Math.Max(CurrentBattle.Level, highestBeaten));
        int highestSeen = ProtectedData.Get(SaveKeys.HighestBossLevelSeen);
        ProtectedData.Set(SaveKeys.HighestBossLevelSeen, Math.Max(CurrentBattle.Level, highestSeen));
        CampaignRecords.MigrateBeatenBosses();
    }

    /// <summary>Pays for the waves passed in a lost level: exactly the amount that the result panel shows.</summary>
    void PayConsolation()
    {
        BattleEarnings.Gold =
            BattleGold.GoldForLevel(CurrentBattle.Level, CurrentBattle.CampaignDifficultyIndex, 100)
            * LevelManager.PassedWaves;
        if (ExpertItemGoldBonus > 0)
            BattleEarnings.Gold += (int)MathF.Round(ExpertItemGoldBonus);
        BattleEarnings.Gold = BattleGold.AddPurchasedBonus(BattleEarnings.Gold);
        Wallet.AddOrSpendGold(BattleEarnings.Gold, GoldSource.Campaign);
    }

    /// <summary>Pays for the waves of an endless run that have not been paid yet.</summary>
    public void PayEndlessGold()
    {
        int[] bosses = [.. EndlessLevelGenerator.PassedBosses.Select(static wave => wave.CampaignLevel)];
        int wave = LevelManager.Instance.WaveNumber;
        int alreadyPaid = BattleGold.TotalGoldForEndlessRun(EndlessLevelGenerator.PaidWaves + 1, []);
        BattleEarnings.Gold =
            BattleGold.TotalGoldForEndlessRun(wave, bosses) - alreadyPaid + (int)MathF.Round(ExpertItemGoldBonus);
        BattleEarnings.BossGold = BattleGold.GoldForEndlessBosses(bosses) + (int)MathF.Round(ExpertItemGoldBonus);
        if (BattleGold.IsDoubled)
        {
            BattleEarnings.Gold = 2 * BattleEarnings.Gold;
            BattleEarnings.BossGold = 2 * BattleEarnings.BossGold;
        }
        Wallet.AddOrSpendGold(BattleEarnings.Gold, GoldSource.Endless);
        DailyGoldTasks.AddBattleGold(GoldTask.Endless, BattleEarnings.Gold);
        AnalyticsManager.Instance.ReportEndlessResult(wave);
    }

    /// <summary>
    /// Whether the result adjusts the difficulty. Only the newest campaign level at normal difficulty counts. The mode
    /// is also checked, because missions may have the same level number.
    /// </summary>
    public bool ShouldAdjustDifficulty() =>
        CurrentBattle.CampaignDifficulty == CampaignDifficulty.Medium
        && CurrentBattle.Level == CampaignLevel(0)
        && Mode.IsCampaign;

    internal bool IsTrial => GetModeId() == BattleModeId.Campaign && CurrentBattle.Level == 0;

    /// <summary>Adds the seconds since the last change of ship to those of the given ship.</summary>
    public void AddFlownSeconds(int shipIndex)
    {
        if (!IsTrial)
            SecondsFlownByShip[shipIndex] += (int)ShipFlightSeconds;
    }

    /// <summary>Converts the time for which each ship was flown into experience. No time is paid twice.</summary>
    public void PayExperience()
    {
        if (IsTrial || !PlayerShip.HasInstance)
            return;
        DeveloperLog.Log(LogChannel.None, "Paying experience for the time flown");
        AddFlownSeconds(PlayerShip.Instance.GetShipIndex());
        ShipFlightSeconds = 0;
        int remaining = MaxExperience;
        bool hasGained = false;
        for (int shipIndex = SecondsFlownByShip.Length - 1; shipIndex >= 0; shipIndex--)
        {
            int gained = Math.Min(ExperienceOf(shipIndex), remaining);
            SecondsFlownByShip[shipIndex] = 0;
            if (gained <= 0)
                continue;
            remaining -= gained;
            hasGained = true;
            GiveExperience(shipIndex, WithExperienceBonus(gained));
        }
        if (hasGained)
            ProgressSync.RequestSaveOfChanges(canWait: true, isForced: false, SaveUploadReason.SetExp);
    }

    /// <summary>Maximum experience that all ships together can gain in this battle.</summary>
    int MaxExperience
    {
        get
        {
            if (CampaignLevel(0) < 6)
                return 40;
            return Mode.IsDailyChallenge ? 200 : 100;
        }
    }

    int ExperienceOf(int shipIndex)
    {
        int gained = SecondsFlownByShip[shipIndex] / 10 * (Mode.IsDailyChallenge ? 2 : 1);
        return Math.Min(gained, MaxExperienceByWave(shipIndex));
    }

    /// <summary>
    /// Adds the subscription's bonus. It comes after the limit on experience per battle, because long battles reach
    /// that limit and would get no bonus.
    /// </summary>
    static int WithExperienceBonus(int gained) =>
        Subscriptions.IsActive(SubscriptionKind.BattleSubscription)
            ? gained + gained * Subscriptions.ExperienceBonusPercent / 100
            : gained;

    static void GiveExperience(int shipIndex, int gained)
    {
        Inventory.AddBattleExperience(shipIndex + 1, gained);
        EventCounters.AddUnspentPiggyBankExperience(gained);
        BattlePassManager.AddExperience(3 * gained);
        if (BattleEquipment.IsCaptainActive && BattleScreen.Instance is { } screen)
            screen.PilotExperienceGained += gained;
    }

    /// <summary>
    /// Returns the maximum experience for a ship. It depends on how many waves the ship was flown, and on the last one.
    /// </summary>
    public int MaxExperienceByWave(int shipIndex)
    {
        int wave = LevelManager.HasInstance ? LevelManager.Instance.WaveNumber : 0;
        int wavesFlown = Math.Abs(wave - FirstWaveByShip[shipIndex]) + 1;
        return Math.Min(Mode.IsDailyChallenge ? 60 : 30, wavesFlown * (wave + 7));
    }
}
