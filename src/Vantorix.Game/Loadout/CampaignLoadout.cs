using System.Globalization;

namespace Vantorix.Game;

/// <summary>The loadout for a level of the campaign: difficulty, gold, and the stars that it requires.</summary>
public sealed class CampaignLoadout : BattleLoadout
{
    public DifficultySelector Difficulty = null!;
    public Text GoldText = null!;
    public Text RequiredStarsText = null!;
    public Text StoneDropText = null!;
    public GameObject RequiredStarsPanel = null!;
    public GameObject StoneDropBonus = null!;
    public GameObject BossStoneHint = null!;
    public Image BossStoneImage = null!;

    /// <summary>The difficulty to select at first. Null for the first one that is not yet won.</summary>
    internal int? DifficultyToPreselect;

    int ownedStars;

    /// <summary>The stars of this level. It has one for each difficulty on which it was won.</summary>
    int StarsWon => ProtectedData.Get(SaveKeys.LevelStars + Popup.Level, 1);

    int RequiredStars => StarRequirement.GetRequiredStars(Popup.Level, Difficulty.Selected);

    bool LacksStars => LacksStarsFor(Difficulty.Selected);

    bool LacksStarsFor(int difficulty) =>
        difficulty > Difficulties.Normal && ownedStars < StarRequirement.GetRequiredStars(Popup.Level, difficulty);

    public override int Energy => PlayerEnergy.CampaignCost;
    public override bool RecommendsHelp => true;

    public override Action<LoadoutPopup> ShowAgain
    {
        get
        {
            int difficulty = Difficulty.Selected;
            return popup => popup.ShowWithDifficulty(difficulty);
        }
    }

    public override void SetUp()
    {
        ownedStars = CampaignRecords.CountAllStars();
        LoadoutBoosters.RestoreSelection();
        RetryOfferPopup.MovePrizeToStock()?.SelectWon();
        LoadoutBoosters.RestoreStartingShip();
        Popup.TitleText.Value = Localize(LocalizationKey.title_level_with_value, Popup.Level);
        Popup.EnergyText.Value = Energy.ToString(CultureInfo.InvariantCulture);
        Difficulty.Initialize(ChooseFirstDifficulty(), Refresh);
        Refresh();
    }

    int ChooseFirstDifficulty()
    {
        int difficulty = DifficultyToPreselect ?? Math.Min(StarsWon + 1, Difficulties.Crazy);
        // If the player cannot play that difficulty yet, suggest the one before it.
        return LacksStarsFor(difficulty) ? difficulty - 1 : difficulty;
    }

    public void Refresh()
    {
        Difficulty.Show(StarsWon);
        CurrentBattle.CampaignDifficulty = Difficulty.Selected;
        StoneDropBonus.SetActive(Difficulty.Selected > Difficulties.Normal);
        StoneDropText.Value = $"+{EvolveStoneDrops.GetBonusPercent(Difficulty.Selected)}%";
        ShowBossStone();
        RefreshRewards();
        RequiredStarsPanel.SetActive(LacksStars);
        RequiredStarsText.Value = $"{ownedStars}/{RequiredStars}";
        Popup.StartButton.Dim(!Difficulty.IsUnlocked(StarsWon) || LacksStars);
        Popup.Boosters.Recommendation.ShowCaption();
    }

    /// <summary>Shows the stone of the boss that guards the level, dimmed if the player already has it.</summary>
    void ShowBossStone()
    {
        int level = Popup.Level;
        BossStoneHint.SetActive(Difficulty.Selected == Difficulties.Normal && LevelLibrary.IsBossLevel(level));
        if (!BossStoneHint.IsActiveSelf)
            return;
        int stone = BossRewards.GetStoneKind(level / BossRecord.LevelsPerBoss);
        BossStoneImage.Sprite = Sprite.Load($"icons/stone-{stone:00}");
        BossStoneImage.Color = Color.White.WithAlpha(BossDrops.HasStone(level) ? 1 : 0.3f);
    }

    /// <summary>Shows the gold for a win. A difficulty that was won before pays a tenth.</summary>
    public override void RefreshRewards()
    {
        int divisor = StarsWon >= Difficulty.Selected ? 10 : 1;
        int gold = PilotManager.QueryWithReadyPilots(
            Energy,
            () => BattleGold.GetTotalLevelGold(Popup.Level, Difficulty.Selected, divisor, VipStatus.Level)
        );
        int goldWithBonus = BattleGold.AddPurchasedBonus(gold);
        GoldText.Value = FormatNumber(goldWithBonus);
        GoldText.Color = goldWithBonus > gold ? Color.FromHex("#7CF29A") : Color.White;
    }

    /// <summary>Starts the level, but may first recommend a ship or a skin that would help.</summary>
    public override void Play()
    {
        bool mayRecommend = GameRandom.Range(0, 101) <= OperatorSettings.ShipRecommendationPercent;
        if (mayRecommend && CountStartAndFindHelp() is { } help && OfferPacing.TryStartOffer())
            ShipRecommendationPopup.Instance.RecommendForLevel(help.Ship, help.Skin, StartLevel);
        else
            StartLevel();
    }

    /// <summary>
    /// Counts this start of the level, and returns a ship that would help, or else a skin. Returns null for none.
    /// </summary>
    (int Ship, int Skin)? CountStartAndFindHelp()
    {
        int betterShip = ShipRecommender.CountStartAndRecommendShip(Popup.Level, Difficulty.Selected);
        if (betterShip != ShipRecommender.NoShip)
            return (betterShip, 0);
        (int ship, int skin) = ShipRecommender.RecommendSkinOnStart(Popup.Level);
        return ship > 0 ? (ship, skin) : null;
    }

    void StartLevel()
    {
        if (Difficulty.ExplainIfLocked(StarsWon))
            return;
        if (LacksStars)
        {
            MissingStarsPopup.Instance.Show(ownedStars, RequiredStars);
            return;
        }
        LastBattle.PlayedLevel = Popup.Level;
        CurrentBattle.Level = Popup.Level;
        NextScreen.ShouldScrollToLevel = false;
        AnalyticsManager.Instance.ReportCampaignDifficulty(Popup.Level, Difficulty.Selected);
        Popup.PayAndStartBattle(BattleMode.Campaign, Energy);
    }
}
