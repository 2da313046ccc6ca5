using System.Text.Json;

namespace Vantorix.Game;

/// <summary>The lifecycle of a battle, from its first frame to its last.</summary>
public partial class GameManager
{
    const float OutroDelay = 2.8f;
    const float WinDelay = 4.2f;
    const int BossWorldTimeLimit = 600;

    static readonly string[] extraPoolNames = ["XP_Bull6InjExp", "XP_ExpertItems"];

    /// <summary>
    /// Templates preloaded at the start, so that the first spawn of each does not cost a frame in mid-battle.
    /// </summary>
    static readonly string[] PreloadedTemplates =
    [
        "EnemyNew",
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

    public bool checkDelay;
    public bool isGameEnded;

    /// <summary>Whether the battle is lost or its run is over.</summary>
    public bool checkGameOver { get; set; }

    /// <summary>Seconds spent in WaitWin.</summary>
    float sec;

    public int percentDrop;
    public int currentLevel;
    public int currentHeroLevel;
    public int allLevelStars;
    public int oldUserEXP;
    public bool droppedShipInWave;
    public bool expertItemsEnabled = true;

    /// <summary>Numbers of the merged ships that the player owns.</summary>
    public readonly List<int> ShipMergeOwned = [];

    public TrapManager? trapManager;

    static JsonElement? config;

    /// <summary>Battle settings; null if their file is missing.</summary>
    public static JsonElement? configGame => config ??= loadData("DataGeneral/Game");

    public static JsonElement? loadData(string path) =>
        Assets.Text(path) is { } text ? JsonDocument.Parse(text).RootElement : null;

    protected override void Wake()
    {
        instance = this;
        // An endless run uses up its entry fee later, when its waves are generated, because it cannot be saved before
        // that.
        if (GetGameMode() != GamePlayMode.Endless)
            PaidEntry.MarkAsUsed();
        // Level 0 marks a trial, and only campaign battles are trials: other modes must not inherit it.
        if (!isCampaign && levelScene == 0)
            levelScene = 1;
        Array.Fill(waveShipPlay, 1);
        GetShipMergeOwned();
        ReadTalents();
        ItemManager.isQuestAvailable = WeeklyQuestManager.DropsIn(GetGameMode());
        oldUserEXP = Inventory.GetUserProfileEXP();
        if (GetGameMode() is GamePlayMode.PVP or GamePlayMode.Survival)
            indexSprEnemyPvP = [.. Enumerable.Range(0, indexSprEnemyPvP.Length).Select(static _ => Rng.Range(0, 5))];
        if (!hud.IsAlive() && Templates.Exists("MG/CanvasHUD"))
            hud = Templates.Create("MG/CanvasHUD").Get<MGCanvasHUD>();
        CheckRetrySkinShip();
        droppedShipInWave = true;
        if (GetGameMode() is GamePlayMode.Survival or GamePlayMode.UniverseX)
            expertItemsEnabled = false;
        perDropSuperWing = ItemManager.GetSuperWingStar(ItemManager.indexSuperWing) * 0.2f;
    }

    public void GetShipMergeOwned()
    {
        const int First = 11;
        const int Last = 15;
        for (int ship = First; ship <= Last; ship++)
        {
            if (DecodeData.Get(UpgradeWP.GetSpaceShipPrefsNew(ship), 0) == 1)
                ShipMergeOwned.Add(ship);
        }
    }

    /// <summary>Applies the trial skin that a retry may come with.</summary>
    public static void CheckRetrySkinShip()
    {
        if (ItemManager.retryShip is >= 1 and <= ShipSlots)
            ItemManager.SkinOf(ItemManager.retryShip) = ItemManager.retrySkin;
    }

    bool hasLentSkin;

    /// <summary>
    /// Starts the battle in the ship promised by a retry, unless the player has paid for another one. Its skin is taken
    /// back after the battle.
    /// </summary>
    public void UseRetryShip()
    {
        if (ItemManager.startShip == 0)
            ItemManager.startShip = ItemManager.retryShip - 1;
        hasLentSkin = true;
        ItemManager.retryShip = 0;
        ItemManager.retrySkin = 0;
    }

    /// <summary>Gives a ship a skin for this battle only.</summary>
    internal void LendSkin(int ship, int skin)
    {
        hasLentSkin = true;
        Player.SetShipSkinIndex(ship, skin);
    }

    protected override void OnDestroy()
    {
        if (hasLentSkin)
            ItemManager.UpdateSkin();
    }

    protected override void Start()
    {
        ApplyTechPart();
        bool isCampaignLevel = isCampaign && levelScene != 0 && !ItemManager.isSpecialMode;
        if (isCampaignLevel && DecodeData.Get(SaveKeys.PASS_CAMPAIGN + levelScene, 0) == 0)
        {
            int ship = PlayerController.instanceExists ? PlayerController.Instance.typeBull + 1 : 1;
            AnalyticsManager.Instance.CampaignPlay(levelScene, ship);
        }
        SetPvpMode();
        allLevelStars = ItemManager.GetAllCurrentStar();
        currentLevel = CampaignLevel(0);
        currentHeroLevel = DecodeData.Get(SaveKeys.LEVEL_HERO, 0);
        MarkModePlayed();
        InitSpawn();
        goldMake = goldBossMake = 0;
        ResetShipDrops();
        CheckAvailableMini();
        countSave = 0;
        checkGameOver = false;
        timeGameOver = 0;
        ItemManager.checkDrop = false;
        ItemManager.statusFirstGame = false;
        ItemManager.isPassCampaign = false;
        percentDrop = Rng.Range(0, 100);
        state = State.StartGame;
        LoadLevel();
        MGInit();
        ApplySquadPerk();
        if (isUniverseX)
            UniverseXManager.Instance.SetGameState(CONSTANTS.GAMESTATE.START_GAME);
        UpdatePlayingGameProfile();
    }

    /// <summary>Sets the match mode for the reports. In battles without opponents it stays as it is.</summary>
    void SetPvpMode()
    {
        if (MatchFlow.Current is { Terms.kind: PVPType.PVPArena })
            ItemManager.pvpMode = PvPMode.PVPArena;
        else if (pvpTeam)
            ItemManager.pvpMode = PvPMode.PVPTeam;
        else if (fourPvP)
            ItemManager.pvpMode = PvPMode.PVP4;
        else if (multiPlayer)
            ItemManager.pvpMode = PvPMode.PVP2;
    }

    void ApplyTechPart()
    {
        mod_RuptureChance.AddMod("TL_Rupture", TechManager.GetTechStat(TechID.CRITICAL_RATE) * 0.002f, true);
        // If every bullet rolled, even a tiny chance would trigger almost constantly, and equipping the item, which
        // sets an interval, would be a downgrade.
        mod_RuptureChance.checkInterval =
            MGExpertItemManager.InfoOf(ExpertItemId.CriticalSensor)?.checkInterval.At(0) ?? 0;
    }

    void MarkModePlayed()
    {
        (bool IsPlayed, string Key)[] modes =
        [
            (isEvent, SaveKeys.FIRST_PLAY_EVENT),
            (isBossWorld, SaveKeys.FIRST_PLAY_BOSSWORLD),
            (isTournament, SaveKeys.FIRST_PLAY_TOURNAMENT),
            (endless, SaveKeys.FIRST_PLAY_ENDLESS),
            (bossCampaign, SaveKeys.FIRST_PLAY_BOSS),
        ];
        foreach ((bool isPlayed, string key) in modes)
        {
            if (isPlayed && MGEncryptedData.GetInt(key) == 0)
                MGEncryptedData.SetInt(key, 1);
        }
    }

    void InitSpawn()
    {
        if (isBossWorld || isClanBoss || bossCampaign || bossRush || miniBossMode)
            return;
        foreach (string template in PreloadedTemplates)
        {
            if (!Templates.Exists(template))
                Log.Info("Cannot preload a template that does not exist: " + template);
            else if (!isEvent || template != "BonusQuest")
                Pools.PreloadSoon(template, 1);
        }
    }

    static void ResetShipDrops()
    {
        float now = (float)Time.SinceSceneLoaded;
        for (int ship = 0; ship < GAMESTATE.turnDropSpaceShip.Count; ship++)
        {
            GAMESTATE.turnDropSpaceShip[ship] = 0;
            GAMESTATE.listTimeDropShip[ship] = ship == ItemManager.startShip ? now : 0;
        }
        GAMESTATE.turnPercentDropSpaceShip = 0;
        Array.Fill(UIShipMerge.stakingShip, UIShipMerge.Nothing);
        GAMESTATE.timePreviousDropShip = GAMESTATE.LastTimeBuffDrop = now;
    }

    static void CheckAvailableMini()
    {
        ItemManager.countAvailableMini = Enumerable
            .Range(1, GameNumbers.MAX_DRONE)
            .Count(static drone => ItemManager.isPvpFullSkill || ItemManager.GetMiniShip(drone) == 1);
        if (ItemManager.retryDrone == 0)
            return;
        ItemManager.countAvailableMini++;
        ItemManager.retryDrone = 0;
    }

    void MGInit()
    {
        foreach (string pool in extraPoolNames)
        {
            if (Templates.Exists("ExtraPool/" + pool))
                MGExtraPool.CreatePool(pool);
        }
        timeFuel = ItemManager.maxTimeFuel;
        OnShipSwitched();
    }

    void ApplySquadPerk()
    {
        if (!isCampaign || levelScene == 0 || UIGameplay.instance is not { } screen)
            return;
        switch ((PilotSquad)screen.pilotSquadActive)
        {
            case PilotSquad.Eastern:
                GiveBooster(TypeRewardAll.ITEM_SHIELD);
                break;
            case PilotSquad.Suicide:
                GiveBooster(TypeRewardAll.ITEM_MISSILE);
                break;
            case PilotSquad.Mega:
                GiveBooster(TypeRewardAll.ITEM_LIFE);
                Player.Instance.safeZone?.SetActive(true);
                break;
        }
    }

    /// <summary>
    /// Gives the player a booster for this battle. A normal one that was brought along goes back into stock; a special
    /// one is kept instead.
    /// </summary>
    static void GiveBooster(TypeRewardAll stock)
    {
        LoadoutBooster booster = Array.Find(LoadoutBoosters.All, candidate => candidate.Stock == stock)!;
        if (booster.Kind == 0)
            booster.Refund();
        booster.Choose(true);
    }

    protected override void Update()
    {
        BurnFuel();
        RollEvolveStone();
        if (checkGameOver)
        {
            if (!isGameEnded)
                EndGame();
            isGameEnded = true;
            timeGameOver += Time.Delta;
        }
        switch (state)
        {
            case State.StartGame:
                state = State.Playing;
                break;
            case State.WaitWin:
                WaitForWin();
                break;
            case State.GameOver when !ShipDeath.IsPlaying:
                GameOver();
                break;
        }
        if (state != State.Playing)
            return;
        playTime += Time.Delta;
        timebonus += Time.Delta;
        if (isBossWorld && timebonus >= BossWorldTimeLimit && !IsWon)
            OutOfTime();
    }

    /// <summary>Seconds played in this battle.</summary>
    public float timebonus;

    void WaitForWin()
    {
        sec += Time.Delta;
        if (sec >= OutroDelay && countMove == ShipPhase.InPlay)
            countMove = ShipPhase.Outro;
        if (sec < WinDelay)
            return;
        state = State.Win;
        Win();
        sec = 0;
    }

    protected override void OnDisable()
    {
        EndSlowMotion();
        SpendLoadout();
    }
}
