namespace Vantorix.Game;

/// <summary>
/// The levels of the campaign. A trial of a ship, a skin or a drone from the hangar or an event is played as level 0,
/// and returns to the screen that started it. <see cref="CurrentTrial"/> says what is being tried out.
/// </summary>
sealed partial class CampaignMode() : BattleMode(BattleModeId.Campaign, "Campaign", "LoadingCampaign")
{
    // The levels in which enemies have half as much health again.
    const int FirstToughLevel = 121;
    const int LastToughLevel = 128;

    /// <summary>In this level, bombs fall during the whole battle.</summary>
    const int BombLevel = 144;

    static readonly DropRules LevelDrops = new() { BossCoins = 10, BossMedals = MedalDrops.None };

    /// <summary>A drone would hide the one on trial.</summary>
    static readonly DropRules TrialDrops = LevelDrops with { DronePercent = 0 };

    static readonly ShipRules LevelShip = new();
    static readonly ShipRules TrialShip = new() { CanChange = false };

    public override int Level => CurrentBattle.Level;
    public override int CampaignLevel => Level;
    public override bool IsTrial => Level == 0;

    public override bool CanTakeItems => true;
    public override bool HasShopOffers => true;
    public override object[] ReportedDetails =>
        [Level, Difficulties.ToStored(CurrentBattle.CampaignDifficulty), CurrentBattle.BossDifficulty];

    public override ShipRules ShipRules => IsTrial ? TrialShip : LevelShip;
    public override BossRules BossRules { get; } = new() { AdaptToShip = true };
    public override DropRules DropRules => (IsTrial ? TrialDrops : LevelDrops) with { Times = DropTimes.Of(Level) };
    public override ReviveRules ReviveRules =>
        new()
        {
            CrystalPercent = CurrentBattle.CampaignDifficulty switch
            {
                Difficulties.Normal => OperatorSettings.MediumCrystalRevivePercent,
                Difficulties.Hard => OperatorSettings.HardCrystalRevivePercent,
                Difficulties.Crazy => OperatorSettings.CrazyCrystalRevivePercent,
                _ => 0,
            },
        };

    public override float GetStoneChance(EvolveStoneDrops stones, int roll) =>
        IsTrial ? 0 : stones.GetCampaignChance(wave: roll);

    public override void AddSceneObjects()
    {
        if (Level == BombLevel)
            BombEnemySpawner.Create();
        bool isNewestLevel = !IsTrial && Level == ProtectedData.Get(SaveKeys.CampaignLevel, 1);
        if (isNewestLevel && ServerLink.IsOpen)
            PlayerPercentile.RequestForLevel(Level);
    }

    /// <summary>
    /// Prepares the ship and the drone on trial. The ship has full power, because all ships look alike without it.
    /// </summary>
    public override void PrepareShip(PlayerShip ship)
    {
        if (!IsTrial)
            return;
        ship.Controller.Power.Maximise();
        if (CurrentTrial.Ship != 0)
            BattleEquipment.StartShip = CurrentTrial.Ship;
        if (CurrentTrial.Drone != 0)
            ship.BorrowedDrone.ShowForTrial(CurrentTrial.Drone);
    }

    /// <summary>Adapts enemies to the player's skill, and makes them weaker after several defeats in a row.</summary>
    public override void AdaptEnemy(EnemySpawner spawner, EnemyData enemy, FlightData flight)
    {
        WaveAdjustments.AdaptToSkill(enemy, flight);
        if (LosingStreakHelp.Adjustments is not { } adjustments)
            return;
        WaveAdjustments.Apply(adjustments, enemy, flight);
        // Enemies that fire less also stay in their slots longer.
        flight.SecondsBeforeRestlessJumps *= 100f / adjustments.FiredShotPercent;
    }

    public override void SetUpEnemy(Enemy enemy)
    {
        if (Level is >= FirstToughLevel and <= LastToughLevel)
            enemy.SetFullHealth(1.5f * enemy.MaxHealth);
    }

    public override (string, string)? Title
    {
        get
        {
            if (GameContext.Instance.IsTutorial || IsTrial)
                return null;
            return (Localize("title_level_with_value", Level), Difficulties.GetName(CurrentBattle.CampaignDifficulty));
        }
    }

    /// <summary>After a trial, the player returns to the hangar or the event at once.</summary>
    public override bool HasResult => !IsTrial;

    public override void ShowResult(BattleResult result, int passedWaves)
    {
        result.ShowStars(ProtectedData.Get(SaveKeys.LevelStars + Level, 0));
        if (CampaignEnd.IsLastLevelWon(result.IsWon))
            result.ShowTitle(Localize("campaign_end_title"));
    }

    /// <summary>Compares the time with earlier ones, or celebrates the end of the campaign.</summary>
    public override string? GetVictoryRemark()
    {
        if (IsTrial)
            return null;
        // This also saves the time, so it must not be skipped for the last level.
        string? timeRemark =
            LevelTimes.StoreAndCompareTime(
                Level,
                CurrentBattle.CampaignDifficulty,
                BattleManager.Instance.SecondsPlayed
            ) ?? PlayerPercentile.GetText(Level);
        if (!CampaignEnd.IsLastLevelWon(true))
            return timeRemark;
        string lastBoss = BossCatalog.GetName(Level / BossRecord.LevelsPerBoss);
        return Localize("campaign_end_about", FormatNumber(CampaignEnd.BattlesFought), lastBoss);
    }

    public override string? GetDefeatRemark(int passedWaves) => GetNarrowMissRemark(passedWaves);

    public override string ExitScene
    {
        get
        {
            if (!IsTrial)
                return base.ExitScene;
            return CurrentTrial.IsForEvent ? "Event" : "Hangar";
        }
    }

    /// <summary>After a defeat, the same difficulty is selected again.</summary>
    public override void Replay()
    {
        bool isWon = BattleManager.Instance.Outcome == BattleOutcome.Won;
        LoadoutPopup.Instance.ShowWithDifficulty(isWon ? null : CurrentBattle.CampaignDifficulty);
    }

    public override void ContinueAfterWin()
    {
        CurrentBattle.CampaignDifficulty = Difficulties.Normal;
        if (Level >= GameNumbers.CampaignLevelCount)
        {
            Scenes.Load("Home");
            return;
        }
        // Once the campaign is finished, the map offers a level with missing stars.
        int starLevel = CampaignEnd.IsReached ? CampaignEnd.FindNextLevelWithMissingStars(Level) : 0;
        if (starLevel > 0)
        {
            NextScreen.ShouldReturnToLevelMap = true;
            NextScreen.LevelOnMap = starLevel;
        }
        CurrentBattle.Level++;
        LoadingOverlay.LoadScene("CampaignMap");
    }
}
