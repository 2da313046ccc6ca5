namespace Vantorix.Game;

// Reward lists with their headers, badges and footers.
public partial class RewardPopup
{
    public GameObject Header = null!;
    public GameObject NewModePanel = null!;
    public GameObject PieceMark = null!;
    public GameObject EvolveBonusMark = null!;
    public GameObject EventText = null!;
    public GameObject SkinsSection = null!;
    public GameObject AchievementNotice = null!;
    public Text HeaderTitleText = null!;
    public Text HeaderLineText = null!;
    public Text NewModeTitleText = null!;
    public Text NewModeNameText = null!;
    public Text NoteText = null!;
    public Text SkinDamageText = null!;
    public Image SecondSkinImage = null!;
    public Image ThirdSkinImage = null!;

    /// <summary>Rewards that did not fit into the list. They are shown after the claim.</summary>
    RewardList? rewardsForNextList;

    /// <summary>The list about to be shown; null if the caller gave only ids and amounts.</summary>
    RewardList? shownList;

    /// <summary>Shows a list of rewards. Reward i has amount i. An amount of 0 is shown as unlocked.</summary>
    /// <param name="title">The first line of the header.</param>
    /// <param name="line">The second line. Empty for a list without a header.</param>
    public void ShowItems(List<int> ids, List<int> amounts, string title = "", string line = "")
    {
        bool showsEvolve = NextScreen.ShouldShowEvolveBonus;
        NextScreen.ShouldShowEvolveBonus = false;
        Begin(canSkip: true);
        EvolveBonusMark.SetActive(showsEvolve);
        if (line != "")
            SetHeader(title, line);
        FillCards(ids, amounts, Localize("txt_unlocked_ship"));
        shouldCloseByItself = HasOnlyQuestPoints(ids) || shownList?.ShouldCloseByItself == true;
        ShowMissingPieces();
        bool hasReplacedItems = shownList?.ReplacedItemsByIndex.Keys.Any(index => index < shownCount) == true;
        if (hasReplacedItems)
            ShowNote(Localize("goods_instead"));
        StartReveal();
        ForgetListDescription();
    }

    static bool HasOnlyQuestPoints(List<int> ids) =>
        ids.TrueForAll(static id => (RewardType)id is RewardType.DailyQuestPoint or RewardType.WeeklyQuestPoint);

    /// <summary>
    /// Resets what callers have set for the list that is shown now, so that it does not affect the next.
    /// </summary>
    void ForgetListDescription()
    {
        ShouldMarkPieces = false;
        Array.Clear(PieceFlagsByCard);
        MissingPieces = 0;
        shownList = null;
    }

    /// <summary>Shows a line below the cards.</summary>
    void ShowNote(string line)
    {
        NoteText.GameObject.SetActive(true);
        NoteText.Value = line;
    }

    /// <summary>Shows the total rewards of a longer session, without the reveal animation.</summary>
    public void ShowTotals(int[] ids, int[] amounts)
    {
        ClearContent();
        int count = Math.Min(Math.Min(ids.Length, amounts.Length), TotalCards.Count);
        for (int i = 0; i < count; i++)
            TotalCards[i].Show((RewardType)ids[i], amounts[i], Localize("txt_unlocked_ship"));
        RewardCardLayout.Arrange(TotalCards, count);
        RewardCardLayout.FitHeight(TotalPanel, TotalCardArea, count, 0, 0);
        Backdrop.SetActive(true);
        TotalsPanel.SetActive(true);
        AnimateList(TotalsPanel, TotalCards, count);
    }

    public void SetHeader(string title, string line)
    {
        Header.SetActive(true);
        HeaderTitleText.Value = title;
        HeaderLineText.Value = line;
    }

    /// <summary>Fills as many cards as there are, and keeps the other rewards for the next list.</summary>
    /// <param name="unlocked">The text for an amount of 0.</param>
    void FillCards(List<int> ids, List<int> amounts, string unlocked)
    {
        int total = Math.Min(ids.Count, amounts.Count);
        int count = Math.Min(total, ListCards.Count);
        rewardsForNextList = null;
        if (total > count)
        {
            RewardList all = shownList ?? RewardList.Of(ids, amounts);
            rewardsForNextList = all.SkipFirst(count);
        }
        for (int i = 0; i < count; i++)
        {
            FillCard(i, (RewardType)ids[i], amounts[i], unlocked);
            RewardCard card = ListCards[i];
            bool isPiece =
                PieceFlagsByCard.ElementAtOrDefault(i) || (ShouldMarkPieces && (i == 0 || !OpenScreens.IsWheelOpen));
            card.PieceMark?.SetActive(isPiece);
            card.BonusMark?.SetActive(shownList?.GiftIndices.Contains(i) == true);
            if (shownList?.ReplacedItemsByIndex.TryGetValue(i, out RewardType owned) == true)
                card.ShowReplacedItem(owned);
        }
    }

    void FillCard(int index, RewardType id, int amount, string unlocked)
    {
        FillRevealSlot(index, id);
        ListCards[index].Show(id, amount, unlocked);
        ListCards[index].ShowOwnedPartCount();
    }

    /// <summary>For pieces of a single item: shows how many it still needs, and the bonus that they give.</summary>
    void ShowMissingPieces()
    {
        if (!ShouldMarkPieces || shownCount != 1)
            return;
        NoteText.GameObject.SetActive(true);
        if (MissingPieces > 1)
            NoteText.Value = Localize("txt_get_more_piece_unlock", MissingPieces - 1);
        else if (MissingPieces == 1)
            NoteText.Value = Localize("txt_unlocked_ship");
        ShowStrengthenedSkins(ListCards[0]);
    }

    /// <summary>
    /// Shows the two skins whose pieces strengthen their ship, and the damage bonus of the new pieces.
    /// </summary>
    void ShowStrengthenedSkins(RewardCard pieces)
    {
        if (MatrixItem.Find(pieces.Id) is not { } item)
            return;
        float percent = Inventory.GetNextPieceDamagePercent(item);
        if (percent <= 0)
            return;
        SkinsSection.SetActive(true);
        SecondSkinImage.Sprite = Rewards.FindIcon(NumberedRewards.FindShipSkin(item.SkinShip, 2));
        ThirdSkinImage.Sprite = Rewards.FindIcon(NumberedRewards.FindShipSkin(item.SkinShip, 3));
        SkinDamageText.GameObject.SetActive(true);
        SkinDamageText.Value = Localize("title_percent_dmg", FormatNumber(percent * pieces.Amount, "0.#"));
    }

    /// <summary>Hides all cards, and everything above and below them.</summary>
    void ClearContent()
    {
        shownCount = 0;
        foreach (Image slot in RevealImages)
            slot.GameObject.SetActive(false);
        foreach (RewardCard card in ListCards.Concat(TotalCards))
            card.Clear();
        foreach (
            GameObject part in new[]
            {
                Header,
                EvolveBonusMark,
                NewModePanel,
                PieceMark,
                NoteText.GameObject,
                SkinDamageText.GameObject,
                SkinsSection,
            }
        )
            part.SetActive(false);
    }

    /// <summary>Adds the name of the mode that the player has just unlocked, if there is one.</summary>
    void AnnounceNewMode()
    {
        if (SessionNotices.ModeToAnnounce == "")
            return;
        NewModePanel.SetActive(true);
        NewModeTitleText.Value = Localize("txt_mode_unlocked");
        NewModeNameText.Value = SessionNotices.ModeToAnnounce;
        SessionNotices.ModeToAnnounce = "";
    }
}
