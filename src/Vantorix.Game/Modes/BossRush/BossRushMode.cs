namespace Vantorix.Game;

/// <summary>A fight against one boss with a time limit. The damage counts even if the fight is lost.</summary>
sealed class BossRushMode() : BattleMode(GamePlayMode.BossRush, "BossRush", "LoadingBossRush")
{
    public override int Level => RushState.bossRushLevel;
    public override object[] ReportedDetails => [Level, RushState.bossRushType, RushState.bossRushNum];
    public override (string, string)? Title => (Localize("rush_title"), Localize("title_level_with_value", Level));

    public override void AddSceneObjects() => Templates.Create("MG/RushClock");

    public override void Preload(LevelManager waves) => waves.PreloadBossRush();

    public override void Show(LevelManager waves) => waves.ShowBossRush();

    public override string? WaveTitle(int wave, int waves) => Localize("wave_fight");

    public override bool PaysGold => false;

    /// <summary>There is no revival once the time is up.</summary>
    public override int Revives => BossRushGameManager.Instance?.IsOver == true ? 0 : base.Revives;

    public override bool HandleWin(GameManager battle)
    {
        GameManager.goldMake = RushFight.End(100);
        return true;
    }

    public override bool HandleLoss(GameManager battle)
    {
        GameManager.goldMake = RushFight.End(RushFight.BossDamagePercent());
        return true;
    }

    /// <summary>Leaving counts as a loss: the turn is used up, and the damage and the quest progress count.</summary>
    public override void Abandon(GameManager battle)
    {
        RushFight.End(RushFight.BossDamagePercent());
        BattleCounts.Add(battle, isWon: false);
    }

    public override void Show(BattleResult result, int passed)
    {
        result.ShowPictures([
            UIBossRush.ShipPicture,
            .. Enumerable
                .Range(0, RushState.DroneSlots)
                .Select(static slot => UIBossRush.DronePicture(RushState.GetBossRushDrone(slot)))
                .OfType<Sprite>(),
        ]);
        result.ShowCurrency("icons/boss-rush-coin", "rush_coins");
        result.level.Value =
            $"{RushState.listBossRush[RushState.bossRushNum - 1].Name} · {Localize("title_level_with_value", Level)}";
        result.wave.Value = "+" + RushFight.Points;
        result.wave.Transform.Parent!.Find("Icon")!.GameObject.Get<Image>()!.Sprite = Sprite.Load(
            "icons/boss-rush-point"
        );
    }

    /// <summary>If the time was up, recommends what gives more firepower.</summary>
    public override string? DefeatRemark(int passed) =>
        BossRushGameManager.Instance?.IsOver == true
            ? string.Join('\n', new[] { Localize("time_up"), BattleResult.AdviceText() }.OfType<string>())
            : null;

    public override void Replay() => BossRushScreens.ReopenLobby();

    public override void Next() => BossRushScreens.OpenLobby();
}
