namespace Vantorix.Game;

// The start of a battle.
public partial class BattleManager
{
    /// <summary>
    /// Templates preloaded at the start, so that the first spawn of each does not cost a frame in mid-battle.
    /// </summary>
    static readonly string[] PreloadedTemplates =
    [
        "Enemies/WaveEnemy",
        "PlayerBullet",
        "Rock",
        "Pickup",
        "QuestItemDrop",
        "DronePickup",
        "EnemyBullet",
        "PooledBlueHit",
        "EnemyDeath",
        "PooledOrangeBurst",
        "Ship7Orb",
        "Rocket",
        "DroneRocket",
        ShipBulletTemplates.GetFireballName(skin: 0),
    ];

    /// <summary>Templates in the folder "ExtraPool" that name more objects to preload. They are optional.</summary>
    static readonly string[] ExtraPools = ["XP_Bull6InjExp", "XP_ExpertItems"];

    protected override void Wake()
    {
        instance = this;
        // From now on, the entry fee is no longer refunded. An endless run first has to generate its waves, and marks
        // the fee as used after that.
        if (!Mode.CanResumeLater)
            PaidEntry.MarkAsUsed();
        // Level 0 means a trial. In all other modes, it is left over from a trial before this battle.
        if (!Mode.IsTrial && CurrentBattle.Level == 0)
            CurrentBattle.Level = 1;
        BattleDrops.ReadOwnedItems(Mode);
        Experience.ReadProfile();
        if (Mode.IsLive)
            EnemyColors.RandomizeAll();
        if (!Hud.Exists() && Templates.Exists("Battle/BattleHud"))
            Hud = Templates.Create("Battle/BattleHud").Get<BattleHud>();
        RetryGift.ApplySkin();
    }

    protected override void Start()
    {
        Stats.AddTechBonuses();
        ReportCampaignStart();
        Stones.ReadProgress();
        // Players who have tried any endless mode need no introduction to the one on the map.
        if (Mode.IsEndless)
            SaveData.SetInt(SaveKeys.KnowsEndlessMode, 1);
        PreloadTemplates();
        ForgetLastBattle();
        Crystals.RollNextDrop();
        State = BattleState.Starting;
        LoadLevel();
        PrepareEquipment();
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

    static void PreloadTemplates()
    {
        foreach (string template in PreloadedTemplates)
        {
            if (!Templates.Exists(template))
                Log.Info("Cannot preload a template that does not exist: " + template);
            else
                Pools.PreloadGradually(template, 1);
        }
        foreach (string pool in ExtraPools)
        {
            if (Templates.Exists("ExtraPool/" + pool))
                GradualPreloader.CreatePool(pool);
        }
    }

    static void ForgetLastBattle()
    {
        BattleDrops.ResetDrops();
        BattleEarnings.Gold = BattleEarnings.BossGold = 0;
        CurrentTrial.HasDroppedShip = false;
        LastBattle.IsFirstLevelWin = false;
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
        // A resumed endless run may already have had a revive. All other battles begin without one.
        bool isResumedAfterOffer = Revives.OffersMade > 0;
        if (!isResumedAfterOffer)
            Revives.HasRevivedInLevel = false;
        if (Mode.Traps != null)
            TrapManager.Enable();
    }

    void PrepareEquipment()
    {
        SlowMotion.FuelSeconds = ActiveBoosters.SlowMotionSeconds;
        ExpertItems.RestartSoon();
        SquadPerks.GiveBooster(Mode);
    }
}
