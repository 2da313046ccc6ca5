using System.Globalization;

namespace Vantorix.Game;

/// <summary>Lives, revive offers, and saving and resuming an endless run.</summary>
public partial class GameManager
{
    // Indices in LoadoutBoosters.All.
    const int PowerBooster = 0;
    const int SuperBooster = 1;
    const int LifeBooster = 2;
    const int BombBooster = 3;
    const int ShieldBooster = 4;
    const int SlowMotionBooster = 5;

    /// <summary>Revive offers by the player's campaign level, highest level first.</summary>
    static readonly (int From, int Offers)[] OffersByLevel = [(100, 5), (68, 4), (36, 3)];

    /// <summary>
    /// Chance of a special last revive offer, by wave: percent for each try beyond four, and the maximum.
    /// </summary>
    static readonly Dictionary<int, (int PerTry, int Max)> LastReviveChances = new()
    {
        [8] = (3, 30),
        [9] = (5, 50),
        [10] = (7, 70),
    };

    public GroupLife? groupLife;

    /// <summary>The boss at which the last revive offer of a campaign battle was made; 0 for none.</summary>
    public int dieByBossCampaign;

    /// <summary>1 if the last offer is a special one because of the wave reached (see CheckLastSaveByWave).</summary>
    public int dieByWaveCampaign;
    public bool isShowSaveMe;

    /// <summary>Returns the newest campaign level of the player, or the default value if none is saved.</summary>
    static int CampaignLevel(int defaultValue) => DecodeData.Get(SaveKeys.LEVEL, defaultValue);

    public int GetMaxRevive() => Mode.Revives;

    internal static int RevivesOfPlayer => RevivesOf(ItemManager.vip);

    /// <summary>
    /// Returns the number of revive offers per battle. From campaign level 36 on it depends on the level, before that
    /// on the VIP level.
    /// </summary>
    internal static int RevivesOf(int vip)
    {
        foreach ((int fromLevel, int offers) in OffersByLevel)
        {
            if (CampaignLevel(1) >= fromLevel)
                return offers;
        }
        return vip < 5 ? 2 : 3;
    }

    /// <summary>Called when the ship is lost: offers a revive, or ends the battle. Runs once per death.</summary>
    public void GameOver()
    {
        if (checkDelay)
            return;
        EndSlowMotion();
        SkarvelTimer.Pause();
        int maxRevives = GetMaxRevive();
        countSave++;
        isShowSaveMe |= isHeroMode;
        Log.Info("NameBossView.Instance.levelBossNow:" + NameBossView.levelBossNow);
        UIGameplay? screen = UIGameplay.instance;
        if (isUniverseX || countSave > maxRevives || levelScene == 0 || isBossWorld || isClanBoss)
        {
            if (!(isTournament && showEndTournament))
                EndLostBattle();
        }
        else
        {
            MarkLastOffer(maxRevives);
            screen?.ShowSaveMe();
        }
        screen?.btnPause?.GameObject.SetActive(false);
        checkDelay = true;
    }

    void MarkLastOffer(int maxRevives)
    {
        if (!isCampaign || countSave != maxRevives || UIGameplay.instance is not { isShowReviveBoss: false } screen)
            return;
        if (NameBossView.levelBossNow != 0)
        {
            dieByBossCampaign = NameBossView.levelBossNow;
            Log.Info("dieByBossCampaign:" + dieByBossCampaign);
        }
        else if (CheckLastSaveByWave())
        {
            dieByWaveCampaign = 1;
        }
        screen.isShowReviveBoss = true;
    }

    /// <summary>
    /// Returns whether the last offer is a special one, for players who keep failing near the end of their newest
    /// level.
    /// </summary>
    public bool CheckLastSaveByWave()
    {
        const int FirstLevel = 61;
        const int MinTries = 6;
        int wave = LevelManager.instanceExists ? LevelManager.Instance.countWave : 0;
        if (!LastReviveChances.TryGetValue(wave, out (int PerTry, int Max) chance))
            return false;
        if (
            ItemManager.isSpecialMode
            || ItemManager.isSpecialSkin
            || ItemManager.isSpecialDrone
            || CampaignLevel(0) < FirstLevel
            || CampaignLevel(1) != levelScene
        )
            return false;
        int tries = MGEncryptedData.GetInt(TriesKey);
        return tries >= MinTries && Rng.Range(0, 100) < Math.Min(chance.PerTry * (tries - 4), chance.Max);
    }

    /// <summary>Brings the ship back after a revive.</summary>
    public void Revive()
    {
        UIGameplay.instance?.ShowUiObj();
        UIGameplay.instance?.PlayMusicBackground();
        state = isFieldClear ? State.WaitWin : State.Playing;
        Player.Instance.GameObject.SetActive(true);
        Player.Instance.Revive();
        if (endless)
        {
            endlessLife = 1;
            groupLife?.UpdateLife(endlessLife);
        }
        revivedInLevel = true;
        SkarvelTimer.Resume();
        checkDelay = checkGameOver = false;
        ApplyExpertItems(ExpertItem_ConditionId.OnRevived);
    }

    public void LoseLife() => endlessLife--;

    public void SaveLife()
    {
        groupLife?.UpdateLife(endlessLife);
        SaveLives();
    }

    /// <summary>Saves the lives of an endless run, and whether ship 10 has used its second life.</summary>
    internal void SaveLives()
    {
        // Tournaments have lives too, and must not overwrite those of a saved endless run.
        if (GetGameMode() != GamePlayMode.Endless)
            return;
        SavedEndlessRun.Lives = endlessLife;
        SavedEndlessRun.ReviveOffers = countSave;
        SavedEndlessRun.HasUsedSecondLife = Player.Instance.ship10Controller is { isSecondLife: true };
    }

    /// <summary>
    /// Saves a running endless battle, so that it can be resumed another day. Does nothing once a stage is won, or
    /// before the waves are generated.
    /// </summary>
    public void SaveEndless()
    {
        if (
            GetGameMode() != GamePlayMode.Endless
            || !Player.instanceExists
            || countMove >= ShipPhase.Outro
            || EndlessLevelGenerator.Instance.levels.Count == 0
        )
            return;
        LevelManager waves = LevelManager.Instance;
        EndlessLevelGenerator.SaveHighestWave(waves.IsWaveBeaten ? waves.countWave : waves.countWave - 1);
        EndlessLevelGenerator.Instance.SaveEndless(waves.IsWaveBeaten);
        MGEncryptedData.SetInt("SaveNumOfWave", waves.GetNumOfWave());
        SavedEndlessRun.Power = Player.Instance.GetPower();
        SaveLife();
        SavedEndlessRun.Ship = Player.Instance.GetTypeShip();
        SavedEndlessRun.Exists = true;
        SavedEndlessRun.HasBomb = ItemManager.activeBoom;
        SavedEndlessRun.HasShield = ItemManager.activeInvi;
        SavedEndlessRun.BombKind = ItemManager.typeActiveBomb;
        SavedEndlessRun.ShieldKind = ItemManager.typeActiveInvi;
        SavedEndlessRun.HasExtraLife = ItemManager.life;
        SavedEndlessRun.HasPowerBooster = ItemManager.powerUp;
        SavedEndlessRun.HasSuperBooster = ItemManager.superPower;
        SavedEndlessRun.SlowMotionFuel = timeFuel;
        SavedEndlessRun.Score = UIGameplay.instance?.scoreController?.score ?? 0;
        UILoadout.MarkUsedInRun();
        MGEncryptedData.Save(false);
    }

    /// <summary>Resumes a saved run with its ship, power, lives, score and unused boosters.</summary>
    public void UpdateSaveEndlessState()
    {
        if (GetGameMode() != GamePlayMode.Endless || !SavedEndlessRun.Exists)
            return;
        endlessLife = SavedEndlessRun.Lives;
        groupLife?.UpdateLife(endlessLife);
        Player.Instance.SetShip(SavedEndlessRun.Ship, SavedEndlessRun.Power);
        // Applies even if the run was left in another ship, or else resuming would restore ship 10's second life.
        if (SavedEndlessRun.HasUsedSecondLife)
            Player.Instance.ship10Controller?.ChangeLife();
        PlayerController.RefreshPowerDisplay();
        RestoreBoosters();
        UIGameplay.instance?.scoreController?.AddPoint(SavedEndlessRun.Score);
        RestoreRecentBoosters();
    }

    static void RestoreBoosters()
    {
        bool hasLife = SavedEndlessRun.HasExtraLife;
        bool hasBomb = SavedEndlessRun.HasBomb;
        bool hasShield = SavedEndlessRun.HasShield;
        // With runs saved by older versions, the loadout lets the player bring boosters that the run still has. Return
        // those to the player's stock.
        if (hasLife)
            LoadoutBoosters.All[LifeBooster].Refund();
        if (hasBomb)
            LoadoutBoosters.All[BombBooster].Refund();
        if (hasShield)
            LoadoutBoosters.All[ShieldBooster].Refund();
        if (hasBomb)
        {
            ItemManager.typeActiveBomb = SavedEndlessRun.BombKind;
            ItemManager.activeBoom = true;
        }
        if (hasShield)
        {
            ItemManager.typeActiveInvi = SavedEndlessRun.ShieldKind;
            ItemManager.activeInvi = true;
        }
        PlayerController.Instance.UpdateBoosterTypes();
        if (hasLife)
        {
            ItemManager.life = true;
            Player.Instance.safeZone?.SetActive(true);
        }
    }

    /// <summary>
    /// Restores the boosters whose keys older versions do not write. Their values may be from an earlier run, so they
    /// only count if this run has had the booster.
    /// </summary>
    void RestoreRecentBoosters()
    {
        static bool HadInRun(int booster) => ItemManager.GetItemUsedEndless(booster) == 1;

        ItemManager.powerUp |= SavedEndlessRun.HasPowerBooster && HadInRun(PowerBooster);
        ItemManager.superPower |= SavedEndlessRun.HasSuperBooster && HadInRun(SuperBooster);
        float savedFuel = SavedEndlessRun.SlowMotionFuel;
        if (savedFuel <= 0 || !HadInRun(SlowMotionBooster))
            return;
        ItemManager.maxTimeFuel = ItemManager.timeSlowFuel;
        timeFuel = savedFuel;
        hud?.UpdateBoosters();
    }
}
