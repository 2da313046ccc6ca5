namespace Vantorix.Game;

// The start of a battle.
public partial class BattleManager
{
    static readonly string[] ExtraPoolNames = ["XP_Bull6InjExp", "XP_ExpertItems"];

    /// <summary>
    /// Templates preloaded at the start, so that the first spawn of each does not cost a frame in mid-battle.
    /// </summary>
    static readonly string[] PreloadedTemplates =
    [
        "Enemies/WaveEnemy",
        "BullPlayer",
        "Rock",
        "Bonus",
        "BonusQuest",
        "BonusMini",
        "BullEnemy",
        "EffHitBull8Skin1",
        "EffDie",
        "EffHitBull10",
        "BullPlayerNew2",
        "Rocket",
        "RocketMiniShip",
        "fireball",
    ];

    protected override void Wake()
    {
        instance = this;
        // A run can only be resumed once its waves have been generated, so it uses up its entry fee then.
        if (!Mode.CanResumeLater)
            PaidEntry.MarkAsUsed();
        // Level 0 marks a trial, and may still be that of the last battle.
        if (!Mode.IsTrial && CurrentBattle.Level == 0)
            CurrentBattle.Level = 1;
        DropCounters.ReadOwnedItems(Mode);
        Experience.ReadProfile();
        if (Mode.IsLive)
            EnemyColors.RandomizeAll();
        if (!Hud.Exists() && Templates.Exists("Battle/CanvasHUD"))
            Hud = Templates.Create("Battle/CanvasHUD").Get<BattleHud>();
        RetryGift.ApplySkin();
    }

    protected override void Start()
    {
        Stats.AddTechBonuses();
        ReportCampaignStart();
        Stones.ReadProgress();
        // Players who have tried any endless mode need no introduction to the one on the map.
        if (Mode.IsEndless)
            SaveData.SetInt(SaveKeys.HasPlayedEndless, 1);
        PreloadTemplates();
        DropCounters.ResetDrops();
        ForgetLastBattle();
        Crystals.RollNextDrop();
        State = BattleState.Starting;
        LoadLevel();
        foreach (string pool in ExtraPoolNames)
        {
            if (Templates.Exists("ExtraPool/" + pool))
                ExtraPool.CreatePool(pool);
        }
        SlowMotion.FuelSeconds = SlowMotion.MaxFuelSeconds;
        ExpertItems.RestartSoon();
        SquadPerks.GiveBooster(Mode);
        BattleReports.ReportStart(this);
    }

    /// <summary>Reports the start of a campaign level that the player has not passed yet.</summary>
    void ReportCampaignStart()
    {
        int level = Mode.CampaignLevel;
        if (level == 0 || ProtectedData.Get(SaveKeys.LevelStars + level, 0) != 0)
            return;
        int ship = PlayerController.HasInstance ? PlayerController.Instance.CurrentShip : 1;
        AnalyticsManager.Instance.ReportCampaignStart(level, ship);
    }

    void PreloadTemplates()
    {
        foreach (string template in PreloadedTemplates)
        {
            if (!Templates.Exists(template))
                Log.Info("Cannot preload a template that does not exist: " + template);
            else
                Pools.PreloadGradually(template, 1);
        }
    }

    static void ForgetLastBattle()
    {
        BattleEarnings.Gold = BattleEarnings.BossGold = 0;
        CurrentChallenge.RewardToken = "";
        CurrentTrial.HasDroppedShip = false;
        LastBattle.HasWon = false;
        LastBattle.HasPassedLevel = false;
        LastBattle.IsFirstBossWin = false;
    }

    void LoadLevel()
    {
        if (BossTest.Instance.Exists())
            return;
        // Modes with their own difficulty must not inherit that of the last campaign level.
        if (Mode is { CampaignLevel: 0, IsTrial: false })
            CurrentBattle.CampaignDifficulty = Difficulties.Normal;
        Mode.LoadLevel(this);
        // Without an offer, no revive can have been used. Only a resumed run starts with one.
        if (Revives.OffersMade <= 0)
            Revives.HasRevivedInLevel = false;
        if (Mode.Traps != null)
            TrapManager.Enable();
    }
}
