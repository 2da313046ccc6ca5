namespace Vantorix.Game;

/// <summary>Fifteen waves with two bosses. What falls from enemies is paid at once; the end counts it and adds the gold.</summary>
sealed class DailyChallengeMode() : BattleMode(GamePlayMode.DailyChallenge, "LevelDailyChalenge", "LoadingDailyChallenge")
{
    static readonly string[] Difficulties = ["btn_medium", "btn_hard", "title_crazy_mode"];

    public override bool HasItems => true;
    public override int Revives => 1;
    public override string WayOut => "DailyChallenge";
    public override object[] Reported => [GameManager.levelScene];
    public override (string, string)? Title => (Say(DailyChallenge.Of(ItemManager.typeChallenge).Title), Say(Difficulties[Math.Clamp(ItemManager.DificultMode, 0, 2)]));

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
        DrawReward(waves.waveIndex);
        base.Announced(waves);
    }

    /// <summary>Gold may drop in any wave, other prizes only in lucky ones.</summary>
    static void DrawReward(int wave)
    {
        List<int> lucky = ItemManager.listLuckWave;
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

    /// <summary>A turn is used up with each battle, so the way back leads to the cards.</summary>
    public override void Replay() => WaitScene.LoadScene(WayOut);

    /// <summary>It has a result of its own.</summary>
    static bool End(bool isWon)
    {
        Templates.Create("MG/DailyChallengeEnd", parent: UIGameplay.instance!.Transform).Get<UiEndGameDailyChalenge>()!.isWin = isWon;
        return false;
    }
}
