namespace Vantorix.Game;

/// <summary>Fifteen waves with two bosses. What falls from enemies is paid at once; the end counts it and adds the gold.</summary>
sealed class DailyChallengeMode() : BattleMode(GamePlayMode.DailyChallenge, "LevelDailyChalenge", "LoadingDailyChallenge")
{
    /// <summary>Power levels, three more for each difficulty, and two for the first ships, which need them.</summary>
    const int Armed = 5, FirstShips = 2;

    static readonly string[] Difficulties = ["btn_medium", "btn_hard", "title_crazy_mode"];

    /// <summary>The skies of the cards.</summary>
    static readonly int[] Skies = [7, 3, 2, 6, 8];

    static DailyChallenge Card => DailyChallenge.Of(ItemManager.typeChallenge);

    public override bool HasItems => true;
    public override int? Sky => Skies[(int)ItemManager.typeChallenge];
    public override int Revives => 2;
    public override string WayOut => "DailyChallenge";
    public override object[] Reported => [GameManager.levelScene];
    public override (string, string)? Title => (Say(Card.Title), Card.HasDifficulties ? Say(Difficulties[Math.Clamp(ItemManager.ChallengeDifficulty, 0, 2)]) : "");

    public override (string, string)? Rule => ("icons/gift", Say("daily_rule"));

    public override void Load(GameManager battle)
    {
        battle.upb_dailyChallengeBT = DailyChallenge.Token;
        GameManager.LoadDailyChallenge();
    }

    public override void Preload(LevelManager waves) => waves.PreloadChallenge();
    public override void Show(LevelManager waves) => waves.ShowNext();

    public override void Announced(LevelManager waves)
    {
        if (waves.waveIndex == 0)
            Arm();
        DrawReward(waves.waveIndex);
        base.Announced(waves);
    }

    /// <summary>What a power booster adds.</summary>
    static int boost;

    /// <summary>Harder cards give more than the caps of most ships.</summary>
    internal static int Power => Armed + 3 * ItemManager.ChallengeDifficulty + (ItemManager.typeChallenge == TypeChallenge.Gold ? FirstShips : 0) + boost;

    /// <summary>Its enemies are tough from the first one on: the ship that the card draws comes armed. Beyond a cap no pickup helps, so a booster is part of that.</summary>
    static void Arm()
    {
        boost = ItemManager.powerUp ? 1 : 0;
        ItemManager.powerUp = false;
        AchievementManager.coutBoosterUse += boost;
        PlayerController ship = PlayerController.Instance;
        ship.levelBull = ship.levelBulletSave = Math.Max(ship.levelBull, Power);
        PlayerController.RefreshPowerDisplay();
    }

    /// <summary>Gold may drop in any wave, other prizes only in lucky ones.</summary>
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

    public override bool Won(GameManager battle) => End(isWon: true);
    public override bool Lost(GameManager battle) => End(isWon: false);

    /// <summary>Whoever turns back keeps what he has collected.</summary>
    public override void BreakOff(GameManager battle) => End(isWon: false);

    static bool End(bool isWon)
    {
        UiEndGameDailyChallenge.Pay(isWon);
        return true;
    }

    /// <summary>A star for each difficulty that was passed, or else the ship.</summary>
    public override void Show(BattleResult result, int passed)
    {
        if (Card.HasDifficulties)
            result.ShowStars(Card.Passed);
        else
            result.ShowCrew([Sprite.Load(ShipLooks.SpriteOf(Math.Max(1, TheShip.Kind + 1)))]);
    }

    public override string? Remark(int passed) => HowLittleWasLacking(passed);

    /// <summary>A turn is used up with each battle, so the way back leads to the cards.</summary>
    public override void Replay() => WaitScene.LoadScene(WayOut);
}
