namespace Vantorix.Game;

/// <summary>
/// Fifteen waves with two bosses. Dropped rewards are granted at once. The result lists them and adds the gold.
/// </summary>
sealed class DailyChallengeMode()
    : BattleMode(GamePlayMode.DailyChallenge, "LevelDailyChalenge", "LoadingDailyChallenge")
{
    /// <summary>The ship's power at the start, on the lowest difficulty.</summary>
    const int StartPower = 5;
    const int PowerPerDifficulty = 3;

    /// <summary>Additional power for the card with the first ships, which are weaker.</summary>
    const int FirstShipsPower = 2;

    static readonly string[] Difficulties = ["btn_medium", "btn_hard", "title_crazy_mode"];

    /// <summary>Background nebula of each card.</summary>
    static readonly int[] Skies = [7, 3, 2, 6, 8];

    static DailyChallenge Card => DailyChallenge.Of(ItemManager.typeChallenge);

    public override bool HasItems => true;
    public override int? Sky => Skies[(int)ItemManager.typeChallenge];
    public override int Revives => 2;
    public override string ExitScene => "DailyChallenge";
    public override object[] ReportedDetails => [GameManager.levelScene];
    public override (string, string)? Title =>
        (
            Localize(Card.Title),
            Card.HasDifficulties ? Localize(Difficulties[Math.Clamp(ItemManager.ChallengeDifficulty, 0, 2)]) : ""
        );

    public override (string, string)? Rule => ("icons/gift", Localize("daily_rule"));

    public override void Load(GameManager battle)
    {
        battle.upb_dailyChallengeBT = DailyChallenge.Token;
        GameManager.LoadDailyChallenge();
    }

    public override void Preload(LevelManager waves) => waves.PreloadChallenge();

    public override void Show(LevelManager waves) => waves.ShowNext();

    public override void StartAnnouncedWave(LevelManager waves)
    {
        if (waves.waveIndex == 0)
            ApplyStartPower();
        DrawReward(waves.waveIndex);
        base.StartAnnouncedWave(waves);
    }

    /// <summary>Power level added by a power booster.</summary>
    static int boosterPower;

    /// <summary>The power at the start. On higher difficulties it exceeds the maximum of most ships.</summary>
    internal static int Power =>
        StartPower
        + PowerPerDifficulty * ItemManager.ChallengeDifficulty
        + (ItemManager.typeChallenge == TypeChallenge.Gold ? FirstShipsPower : 0)
        + boosterPower;

    /// <summary>
    /// Gives the ship its starting power, because the enemies are tough from the first wave on. A power booster is
    /// included, since pickups have no effect above the ship's maximum.
    /// </summary>
    static void ApplyStartPower()
    {
        boosterPower = ItemManager.powerUp ? 1 : 0;
        ItemManager.powerUp = false;
        AchievementManager.coutBoosterUse += boosterPower;
        PlayerController ship = PlayerController.Instance;
        ship.levelBull = ship.levelBulletSave = Math.Max(ship.levelBull, Power);
        PlayerController.RefreshPowerDisplay();
    }

    /// <summary>
    /// Decides whether rewards can drop in a wave. Gold can drop in any wave, other rewards only in lucky ones.
    /// </summary>
    static void DrawReward(int wave)
    {
        List<int> lucky = ItemManager.listLuckyWave;
        if (lucky.Count == 0)
        {
            ItemManager.isCanDropReward = ItemManager.typeChallenge == TypeChallenge.Gold || wave is 7 or 14;
            return;
        }
        ItemManager.isCanDropReward = lucky[0] == wave + 1;
        if (ItemManager.isCanDropReward)
            lucky.RemoveAt(0);
    }

    public override bool HandleWin(GameManager battle) => End(isWon: true);

    public override bool HandleLoss(GameManager battle) => End(isWon: false);

    /// <summary>A player who leaves keeps what was collected.</summary>
    public override void Abandon(GameManager battle) => End(isWon: false);

    static bool End(bool isWon)
    {
        UiEndGameDailyChallenge.Pay(isWon);
        return true;
    }

    /// <summary>Shows a star for each difficulty that was won, or the ship if there is only one difficulty.</summary>
    public override void Show(BattleResult result, int passed)
    {
        if (Card.HasDifficulties)
            result.ShowStars(Card.Passed);
        else
            result.ShowPictures([Sprite.Load(ShipLooks.SpriteOf(Math.Max(1, TheShip.Index + 1)))]);
    }

    public override string? DefeatRemark(int passed) => NarrowMissRemark(passed);

    /// <summary>Returns to the cards, because every battle uses up a turn.</summary>
    public override void Replay() => WaitScene.LoadScene(ExitScene);
}
