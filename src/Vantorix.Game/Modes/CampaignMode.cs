namespace Vantorix.Game;

sealed partial class CampaignMode() : BattleMode(BattleModeId.Campaign, "Level", "Loading")
{
    // The levels in which enemies have half as much health again.
    const int FirstToughLevel = 121;
    const int LastToughLevel = 128;

    static readonly DropRules LevelDrops = new() { BossCoins = 10, BossMedals = MedalDrops.None };

    /// <summary>A drone would hide the one on trial.</summary>
    static readonly DropRules TrialDrops = LevelDrops with { DronePercent = 0 };

    static readonly ShipRules LevelShip = new();
    static readonly ShipRules TrialShip = new() { CanChange = false };

    /// <summary>Level 0 is a trial battle, which returns to the screen that started it.</summary>
    public override string ExitScene
    {
        get
        {
            if (CurrentBattle.Level != 0)
                return base.ExitScene;
            return CurrentTrial.IsForEvent ? "Event" : "Upgrade";
        }
    }

    public override int CampaignLevel => CurrentBattle.Level;
    public override bool IsTrial => CurrentBattle.Level == 0;
    public override ShipRules Ship => IsTrial ? TrialShip : LevelShip;
    public override DropRules Drops =>
        (IsTrial ? TrialDrops : LevelDrops) with
        {
            Times = DropTimes.Of(CurrentBattle.Level),
        };
    public override BossRules Bosses { get; } = new() { AdaptToShip = true };
    public override ReviveRules Revival =>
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

    public override bool HasShopOffers => true;
    public override bool CanTakeItems => true;
    public override object[] ReportedDetails =>
        [CurrentBattle.Level, Difficulties.ToStored(CurrentBattle.CampaignDifficulty), CurrentBattle.BossDifficulty];
    public override int Level => CurrentBattle.Level;

    /// <summary>Prepares the ship and the drone on trial. All ships look alike at power 1, so it has full power.</summary>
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

    public override void AddSceneObjects()
    {
        int level = CurrentBattle.Level;
        if (level == BombLevel)
            BombEnemySpawner.Create();
        bool isNewestLevel = level > 0 && level == ProtectedData.Get(SaveKeys.CampaignLevel, 1);
        if (isNewestLevel && ServerLink.IsOpen)
            PlayerPercentile.RequestForLevel(level);
    }

    /// <summary>Adapts enemies to the player's skill, and makes them weaker after several defeats in a row.</summary>
    public override void AdaptEnemy(EnemySpawner wave, EnemyData enemy, FlightData flight)
    {
        WaveAdjustments.AdaptToSkill(enemy, flight);
        if (LosingStreakHelp.Adjustments is not { } adjustments)
            return;
        WaveAdjustments.Apply(adjustments, enemy, flight);
        // Enemies that fire less also stay in their slots longer.
        flight.SecondsBeforeRestless *= 100f / adjustments.FiredShotPercent;
    }

    public override void SetUpEnemy(Enemy enemy)
    {
        if (CurrentBattle.Level is >= FirstToughLevel and <= LastToughLevel)
            enemy.SetFullHealth(1.5f * enemy.MaxHealth);
    }

    public override (string, string)? Title
    {
        get
        {
            if (GameContext.Instance.IsTutorial || CurrentBattle.Level == 0)
                return null;
            return (
                Localize("title_level_with_value", CurrentBattle.Level),
                Difficulties.GetName(CurrentBattle.CampaignDifficulty)
            );
        }
    }

    public override void ShowResult(BattleResult result, int passedWaves)
    {
        result.ShowStars(ProtectedData.Get(SaveKeys.LevelStars + CurrentBattle.Level, 0));
        if (CampaignEnd.IsLastLevelWon(result.IsWon))
            result.ShowTitle(Localize("war_won"));
    }

    public override string? GetVictoryRemark()
    {
        if (CurrentBattle.Level == 0)
            return null;
        // This also saves the time, so it must not be skipped for the last level.
        string? timeRemark =
            LevelTimes.StoreAndCompareTime(
                CurrentBattle.Level,
                CurrentBattle.CampaignDifficulty,
                BattleManager.Instance.SecondsPlayed
            ) ?? PlayerPercentile.GetText(CurrentBattle.Level);
        if (!CampaignEnd.IsLastLevelWon(true))
            return timeRemark;
        string lastBoss = BossCatalog.GetName(CurrentBattle.Level / BossRecord.LevelsPerBoss);
        return Localize("war_won_after", FormatNumber(CampaignEnd.BattlesFought), lastBoss);
    }

    public override string? GetDefeatRemark(int passedWaves) => GetNarrowMissRemark(passedWaves);

    /// <summary>After a defeat, the same difficulty is selected again.</summary>
    public override void Replay()
    {
        bool isWon = BattleManager.Instance.Outcome == BattleOutcome.Won;
        LoadoutPopup.Instance.ShowWithDifficulty(isWon ? null : CurrentBattle.CampaignDifficulty);
    }

    public override void ContinueAfterWin()
    {
        CurrentBattle.CampaignDifficulty = Difficulties.Normal;
        if (CurrentBattle.Level >= GameNumbers.CampaignLevelCount)
        {
            Scenes.Load("Home");
            return;
        }
        // Once the campaign is finished, the map offers a level with missing stars.
        int starLevel = CampaignEnd.IsReached ? CampaignEnd.FindNextLevelWithMissingStars(CurrentBattle.Level) : 0;
        if (starLevel > 0)
        {
            NextScreen.ShouldReturnToLevelMap = true;
            NextScreen.LevelOnMap = starLevel;
        }
        CurrentBattle.Level++;
        LoadingOverlay.LoadScene("ChoseLevel");
    }
}
