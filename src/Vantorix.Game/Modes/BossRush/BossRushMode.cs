namespace Vantorix.Game;

/// <summary>A fight against one boss with a time limit. The damage counts even if the fight is lost.</summary>
sealed class BossRushMode() : BattleMode(BattleModeId.BossRush, "BossRush", "LoadingBossRush")
{
    /// <summary>
    /// Added to the number of a mini-boss, as its template has a "level" beyond those of the campaign.
    /// </summary>
    const int MiniBossOffset = 600;

    static BossInfo Boss => BossRushState.Boss;

    static bool IsMiniBoss => Boss.Kind == BossKind.MiniBoss;

    public override ShipRules ShipRules { get; } = new() { KeepsDrones = true };
    public override DropRules DropRules { get; } =
        new()
        {
            Pickups = PickupDrops.None,
            DropsRematchShips = false,
            DronePercent = 0,
            BossMedals = MedalDrops.None,
        };

    /// <summary>The levels of this mode are not those of the campaign, so they do not limit the crystals.</summary>
    public override CrystalRule FindCrystalRule(BattleBoss boss) => CrystalRule.ForLevel(level: 0, Difficulties.Normal);

    public override BossRules BossRules { get; } =
        new()
        {
            FollowEachOther = true,
            HaveArmour = false,
            IsDamageScored = true,
        };
    public override int Level => BossRushState.Level;
    public override object[] ReportedDetails => [Level, Boss.Kind, BossRushCatalog.GetBossNumber(Level)];
    public override (string, string)? Title => (Localize("boss_rush_title"), Localize("title_level_with_value", Level));

    public override void PrepareShip(PlayerShip ship) => ship.Controller.Power.Maximise();

    public override void AddSceneObjects() => Templates.Create("Battle/BossRushTimer");

    /// <summary>The boss is the only wave.</summary>
    public override void CreateWaves(LevelManager waves)
    {
        waves.WaveCount = 1;
        int bossLevel = IsMiniBoss ? MiniBossOffset + Boss.Number : BossRecord.LevelsPerBoss * Boss.Number;
        waves.LoadWave($"{LevelManager.BossFolder}{bossLevel}-1", isBoss: true);
    }

    public override void ShowNextWave(LevelManager waves)
    {
        if (IsMiniBoss)
            BossNameView.ShowMiniBoss(Boss.Number);
        else
            BossNameView.ShowCampaignBoss(Boss.Number, Difficulties.Normal);
        waves.UpdateCurrentWave();
        int health = BossRushCatalog.CalculateHealth(Level);
        waves.Boss.SetHealth(health, bulletSpeedFactor: 1, isShared: true);
    }

    public override string? GetWaveTitle(int wave, int waves) => Localize("boss_rush_begins");

    public override bool HasGoldReward => false;

    /// <summary>There is no revival once the time is up.</summary>
    public override ReviveRules ReviveRules =>
        BossRushTimer.Instance?.IsOver == true ? new() { MaxOffers = 0 } : base.ReviveRules;

    public override void HandleWin(BattleManager battle) =>
        BattleEarnings.Gold = BossRushFight.GrantAndReportResult(percent: 100);

    public override void HandleLoss(BattleManager battle) =>
        BattleEarnings.Gold = BossRushFight.GrantAndReportResult(BossRushFight.GetBossDamagePercent());

    /// <summary>Leaving counts as a loss: the turn is used up, and the damage and the quest progress count.</summary>
    public override void SettleUnfinishedBattle(BattleManager battle)
    {
        BossRushFight.GrantAndReportResult(BossRushFight.GetBossDamagePercent());
        BattleCounts.CountBattle(battle, isWon: false);
    }

    public override void ShowResult(BattleResult result, int passedWaves)
    {
        result.ShowPictures([
            BossRushLobbyPopup.ShipPicture,
            .. Enumerable
                .Range(1, BossRushState.DroneSlots)
                .Select(static slot => BossRushLobbyPopup.GetDronePicture(BossRushState.GetDrone(slot)))
                .OfType<Sprite>(),
        ]);
        result.ShowCurrency("icons/boss-rush-coin", "boss_rush_coins");
        result.LevelText.Value = $"{Boss.Name} · {Localize("title_level_with_value", Level)}";
        ShowPoints(result);
    }

    /// <summary>Shows the league points in the place of the waves, which this mode does not have.</summary>
    static void ShowPoints(BattleResult result)
    {
        result.WaveText.Value = "+" + BossRushFight.LastPoints;
        Image icon = result.WaveText.Transform.Parent!.Find("Icon")!.GameObject.Get<Image>()!;
        icon.Sprite = Sprite.Load("icons/boss-rush-point");
    }

    /// <summary>If the time was up, recommends what gives more firepower.</summary>
    public override string? GetDefeatRemark(int passedWaves)
    {
        if (BossRushTimer.Instance?.IsOver != true)
            return null;
        string? advice = BattleResult.GetAdviceText();
        return advice == null ? Localize("battle_time_up") : Localize("battle_time_up") + "\n" + advice;
    }

    public override void Replay() => BossRushScreens.ReopenLobby();

    public override void ContinueAfterWin() => BossRushScreens.OpenLobby();
}
