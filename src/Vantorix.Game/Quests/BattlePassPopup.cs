/*
 * Builds its whole display from BattlePassManager in Refresh, which runs when the popup is shown,
 * when it is uncovered, and after a claim or purchase. Show has to fill the rows before Start
 * scrolls to one of them. The rows hand their clicks back to Claim and ClickBuyLevel here, so the
 * popup decides whether to pay out, explain or offer a purchase.
 */
namespace Vantorix.Game;

/// <summary>Shows the battle pass. Each level has a row with the free reward and that of the pass.</summary>
public sealed class BattlePassPopup : SingletonPopup<BattlePassPopup>
{
    const string ProductId = "battlepass999";

    public Text SeasonText = null!;
    public Text SeasonNameText = null!;
    public Text TimeLeftText = null!;
    public Text LevelText = null!;
    public Text PriceText = null!;
    public Meter ExperienceMeter = null!;
    public ScrollRect Scroll = null!;
    public GameObject RowContainer = null!;
    public GameObject BuyButton = null!;
    public GameObject BoughtMark = null!;

    readonly List<BattlePassRow> rewardRows = [];

    public void Show()
    {
        PlainPrice.Show(PriceText, ProductStore.GetProduct(ProductId));
        Refresh();
        ShowOnTop();
    }

    /// <summary>Scrolls to the current level once the rows have been laid out.</summary>
    protected override void Start()
    {
        // A new day may begin a new season.
        GameObject.Add<RefreshWhenUncovered>().Refresh = Refresh;
        RowContainer.Get<LayoutComponent>()?.RebuildNow();
        // Levels count from 1 and rows from 0, so this index lies two rows past the current level:
        // level 5 gives index 6, the row of level 7. Near the end, the last row is used.
        int rowToShow = Math.Min(rewardRows.Count - 1, BattlePassManager.GetLevel() + 1);
        Scroll.ScrollTo(rewardRows[rowToShow].GameObject.Get<UIRect>()!);
    }

    void Refresh()
    {
        SeasonText.Value = Localize("battle_pass_season", BattlePassManager.GetSeasonNumber());
        SeasonNameText.Value = Localize($"battle_pass_season_{TrustedTime.Instance.Now.Month}");
        int daysLeft = BattlePassManager.GetDaysLeftInSeason();
        TimeLeftText.Value =
            daysLeft == 0
                ? Localize("battle_pass_last_day")
                : Localize("time_ends_in", Localize("txt_event_day", daysLeft));
        int level = BattlePassManager.GetLevel();
        // With 4,500 points, the level is 3 and this is 500, so the meter is a quarter full. On
        // the last level the remainder would still wrap around as points come in, so a full meter
        // is shown instead.
        int experience = BattlePassManager.GetExperienceInLevel();
        bool isLast = level >= BattlePassManager.Levels.Count;
        bool isBought = BattlePassManager.IsPassBought();
        LevelText.Value = $"{level}";
        ExperienceMeter.Show(
            isLast ? 1 : experience / (float)BattlePassManager.ExperiencePerLevel,
            isLast
                ? Localize("btn_done")
                : $"{FormatNumber(experience)}/{FormatNumber(BattlePassManager.ExperiencePerLevel)}",
            "gold"
        );
        BuyButton.SetActive(!isBought);
        BoughtMark.SetActive(isBought);
        rewardRows.Fill(
            RowContainer,
            "UI/BattlePassRow",
            BattlePassManager.Levels,
            (row, _, index) => row.Show(level: index + 1, Claim, ClickBuyLevel)
        );
    }

    /// <summary>
    /// The missing pass is checked first, so a click on a pass reward offers the purchase even if
    /// its level is not reached yet. A reward that was already claimed yields null, and the click
    /// does nothing.
    /// </summary>
    void Claim(int level, bool isPassReward)
    {
        if (isPassReward && !BattlePassManager.IsPassBought())
            ClickBuyPass();
        else if (level > BattlePassManager.GetLevel())
            ToastManager.Instance.Show(Localize("battle_pass_locked", level));
        else if (BattlePassManager.Claim(level, isPassReward) is { } rewards)
            ShowRewards(rewards);
    }

    /// <summary>
    /// The rewards have already been granted here. Refreshing makes their cell show that it is
    /// claimed.
    /// </summary>
    void ShowRewards(RewardList rewards)
    {
        SaveData.Save();
        RewardPopup.Instance.Show(rewards);
        Refresh();
    }

    void ClickBuyLevel()
    {
        // Remembers the price the player is asked to confirm, for comparison when the answer
        // comes. With 500 points in the level, it is (2,000 - 500) / 100 = 15 crystals.
        int cost = BattlePassManager.SkipCrystals;
        if (!Purchase.CanAfford(new(Crystals: cost)))
        {
            Purchase.ShowMissingResources(new(Crystals: cost));
            return;
        }
        ConfirmPopup.Instance.Show(
            Localize("battle_pass_ask_skip", cost),
            () =>
            {
                // If a new season has begun meanwhile, the level and its price are different.
                if (cost != BattlePassManager.SkipCrystals || !BattlePassManager.TryBuyLevel())
                    return;
                Purchase.PlaySound();
                Refresh();
            }
        );
    }

    /// <summary>
    /// Does not mark the pass as bought itself, but only redraws the popup from the stored state
    /// when the store calls back.
    /// </summary>
    public void ClickBuyPass() => ProductStore.Buy(ProductId, _ => Refresh());
}
