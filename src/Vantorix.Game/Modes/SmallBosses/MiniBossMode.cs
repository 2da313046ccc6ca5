namespace Vantorix.Game;

/// <summary>A stage of the mini-boss mode: as many bosses as its number, one after the other.</summary>
sealed class MiniBossMode() : BattleMode(GamePlayMode.MiniBoss, "MiniBossMode", "LoadingMiniBoss")
{
    const float BossInterval = 0.5f;
    const int SkyCount = 8;

    public override bool AdaptsBossHealth => true;
    public override int? Sky => 1 + (ItemManager.stageMiniSelect - 1) % SkyCount;

    public override (string, string)? Title =>
        (Localize("small_bosses"), Localize("stage_number", ItemManager.stageMiniSelect));
    public override (string, string)? Rule =>
        ("icons/boss", Localize("small_bosses_rule", ItemManager.stageMiniSelect));

    public override void AddSceneObjects() => new GameObject("Supplies").Add<BossSupplies>();

    public override void Preload(LevelManager waves) => waves.PreloadMiniBosses();

    public override void Show(LevelManager waves) => waves.ShowMiniBossWave();

    /// <summary>After the first boss, the others follow almost at once.</summary>
    public override void StartAnnouncedWave(LevelManager waves)
    {
        if (waves.waveIndex == 0)
            waves.StartSoon();
        else
            waves.StartSoon(BossInterval);
    }

    public override bool HandleWin(GameManager battle)
    {
        GameManager.goldMake = MiniBossLadder.Pay(
            ItemManager.stageMiniSelect,
            isWon: true,
            ItemManager.stageMiniSelect
        );
        return true;
    }

    public override bool HandleLoss(GameManager battle)
    {
        GameManager.goldMake = MiniBossLadder.Pay(ItemManager.stageMiniSelect, isWon: false, GameManager.PassedWaves);
        return true;
    }

    public override void Show(BattleResult result, int passed)
    {
        result.ShowPictures([BossBook.PortraitOfMiniBoss(ItemManager.stageMiniSelect)]);
        if (GameManager.goldMake == 0)
            result.HideGold();
    }

    /// <summary>
    /// Tells how little was missing, but only after a defeat by the last boss. At an earlier one, it would be no
    /// comfort.
    /// </summary>
    public override string? DefeatRemark(int passed) =>
        passed == ItemManager.stageMiniSelect - 1 ? NarrowMissRemark(passed) : null;

    public override int ReplayEnergy => ItemManager.costEnergyCampaign;

    public override void Replay()
    {
        if (MiniBossLadder.TryPayEnergy(ItemManager.stageMiniSelect))
            MiniBossLadder.StartBattle();
    }

    public override void Next()
    {
        ItemManager.isBackMiniBoss = true;
        WaitScene.LoadScene(ExitScene);
    }
}
