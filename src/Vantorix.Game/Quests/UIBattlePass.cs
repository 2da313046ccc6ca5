/*
 * Builds one row per level and draws the season, the level and its points from BattlePassManager.
 * Show creates the rows before the first Refresh, and Start, which needs those rows, scrolls to
 * the player's place. Refresh hands Claim and ClickSkipCrystal to the rows, so their presses come
 * back here. Claims, skips and purchases end in another Refresh, as the rows do not update
 * themselves.
 */
namespace Vantorix.Game;

/// <summary>Shows the battle pass. Each level has a row with the free reward and that of the pass.</summary>
public sealed class UIBattlePass : SingletonPopup<UIBattlePass>
{
    const string Row = "UI/PassRow";
    const string Product = "battlepass999";

    public Text txtSeason = null!;
    public Text txtSeasonName = null!;
    public Text txtSeasonTime = null!;
    public Text txtLevelBattle = null!;
    public Text txtCost = null!;
    public Meter progress = null!;
    public ScrollRect scroll = null!;
    public GameObject rows = null!;
    public GameObject btnActive = null!;
    public GameObject isActive = null!;

    readonly List<UIItemBattlePass> listReward = [];

    public void Show()
    {
        PlainPrice.Show(txtCost, InAppManager.GetProduct(Product));
        // Rows are added in the order of Levels, so a row's position in listReward is also the
        // level index that it shows and claims.
        for (int i = 0; i < BattlePassManager.Levels.Count; i++)
            listReward.Add(Templates.Create(Row, parent: rows.Transform).Get<UIItemBattlePass>()!);
        Refresh();
        ShowOnTop();
    }

    /// <summary>Scrolls to the current level once the rows have been laid out.</summary>
    protected override void Start()
    {
        // A new day may begin a new season.
        GameObject.Add<RefreshWhenUncovered>().Look = Refresh;
        rows.Get<LayoutComponent>()?.RebuildNow();
        // Aims one row past the row in progress, but not past the end: with 30 rows, level 5 gives
        // index 6 and level 30 gives index 29. There must be at least one row.
        scroll.Show(
            listReward[Math.Min(listReward.Count - 1, BattlePassManager.GetBattlePassLevel() + 1)]
                .GameObject.Get<UIRect>()!
        );
    }

    void Refresh()
    {
        int days = BattlePassManager.GetDaySeason();
        txtSeason.Value = Localize("pass_season", BattlePassManager.GetSeasonNumber());
        // The key follows the calendar month, so March reads pass_season_3, and texts for 1 to 12
        // are needed.
        txtSeasonName.Value = Localize($"pass_season_{TrustedTime.Instance.Now.Month}");
        txtSeasonTime.Value =
            days == 0 ? Localize("pass_last_day") : Localize("txt_end_in", Localize("txt_event_day", days));
        int level = BattlePassManager.GetBattlePassLevel();
        int points = BattlePassManager.GetExpCurrent();
        // The level counts the levels reached, so at Levels.Count there is no next one, and the
        // bar is shown full instead of as a fraction.
        bool isLast = level >= BattlePassManager.Levels.Count;
        bool isBought = BattlePassManager.GetBattlePassBought() == 1;
        txtLevelBattle.Value = $"{level}";
        progress.Show(
            isLast ? 1 : points / (float)BattlePassManager.ExperiencePerLevel,
            isLast ? Localize("btn_done") : $"{Number(points)}/{Number(BattlePassManager.ExperiencePerLevel)}",
            "gold"
        );
        btnActive.SetActive(!isBought);
        isActive.SetActive(isBought);
        for (int i = 0; i < listReward.Count; i++)
            listReward[i].Show(i, Claim, ClickSkipCrystal);
    }

    void Claim(int index, bool isPaid)
    {
        // The missing pass is tested before the level, so a paid reward offers the purchase even
        // on a row not reached yet. The level test works on indexes: at level 5, indexes 0 to 4
        // pass and index 5 gets the message with number 6.
        if (isPaid && BattlePassManager.GetBattlePassBought() == 0)
            ClickActiveBattle();
        else if (index >= BattlePassManager.GetBattlePassLevel())
            ToastManager.instance.Show(Localize("pass_locked", index + 1));
        else if (BattlePassManager.Claim(index, isPaid) is { } rewards)
            ShowRewards(rewards);
    }

    void ShowRewards(RewardList rewards)
    {
        MGEncryptedData.Save(false);
        UIRewardAll.instance.Show(rewards);
        Refresh();
    }

    void ClickSkipCrystal()
    {
        // The price is kept from the moment of the press, so that the confirmation can compare the
        // price the player agreed to with the current one.
        int cost = BattlePassManager.CostOfSkip;
        if (!Purchase.CanAfford(new(Crystals: cost)))
        {
            Purchase.TellWhatIsMissing(new(Crystals: cost));
            return;
        }
        DialogConfirm.Instance.Show(
            Localize("pass_ask_skip", cost),
            () =>
            {
                // If a new season has begun meanwhile, the level and its price are different.
                if (cost != BattlePassManager.CostOfSkip || !BattlePassManager.TrySkip())
                    return;
                Purchase.PlaySound();
                Refresh();
            }
        );
    }

    public void ClickActiveBattle() => InAppManager.Buy(Product, _ => Refresh());
}
