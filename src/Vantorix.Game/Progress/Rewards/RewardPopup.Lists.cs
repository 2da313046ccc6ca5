namespace Vantorix.Game;

// Reward lists with their headers, badges and footers.
public partial class RewardPopup
{
    const int MaxRewardsInArray = 5;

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

    /// <summary>
    /// Shows a list of rewards; an amount of 0 is shown as unlocked. With <paramref name="isRewardSub"/>, the heading
    /// is a subscription (1 to 3), or for -1 the text in <paramref name="timeSub"/>.
    /// </summary>
    public void ShowItems(
        List<int> itemType,
        List<int> valueItem,
        bool isRewardSub = false,
        bool isOnlyAnim = false,
        int typeSub = 0,
        string timeSub = "",
        int dayLeft = 0,
        string titleHeader = ""
    )
    {
        bool showsEvolve = PlayerState.ShouldShowEvolveBonus;
        PlayerState.ShouldShowEvolveBonus = false;
        Begin(canSkip: true);
        EvolveBonusMark.SetActive(showsEvolve);
        if (isRewardSub)
            SetHeader(
                SubscriptionTitle(typeSub) ?? timeSub,
                typeSub == -1 ? "You have special reward" : $"{Localize("title_day", dayLeft)} - {timeSub}"
            );
        if (titleHeader != "")
            SetHeader(Localize("title_congratulation"), titleHeader);
        FillCards(itemType, valueItem, Localize("txt_unlocked_ship"));
        shouldCloseByItself =
            !isOnlyAnim
            && (
                shownList?.ShouldCloseByItself == true
                || itemType.TrueForAll(static id =>
                    (RewardType)id is RewardType.DAILY_QUEST_POINT or RewardType.WEEKLY_QUEST_POINT
                )
            );
        ShowMissingPieces();
        if (shownList?.ReplacedItemsByIndex.Keys.Any(place => place < shownCount) == true)
            ShowNote(Localize("goods_instead"));
        StartReveal(isOnlyAnim);
        ShouldMarkPieces = false;
        Array.Clear(PieceFlagsByCard);
        MissingPieces = 0;
        shownList = null;
    }

    void ShowNote(string line)
    {
        NoteText.GameObject.SetActive(true);
        NoteText.Value = line;
    }

    /// <summary>Shows up to five rewards in the same way. Does nothing if there are more.</summary>
    public void ShowItems(
        int[] itemType,
        int[] valueItem,
        bool isRewardSub,
        bool isOnlyAnim,
        int typeSub,
        string timeSub,
        int dayLeft,
        string titleHeader
    )
    {
        if (itemType.Length > MaxRewardsInArray || valueItem.Length > MaxRewardsInArray)
            return;
        ShowItems(
            itemType.ToList(),
            valueItem.ToList(),
            isRewardSub,
            isOnlyAnim,
            typeSub,
            timeSub,
            dayLeft,
            titleHeader
        );
        if (isRewardSub && typeSub == -1 && titleHeader == "")
            SetHeader(Localize("gift_title"), "");
    }

    /// <summary>Shows the total rewards of a longer session, without the reveal animation.</summary>
    public void ShowTotals(int[] itemType, int[] valueItem)
    {
        ClearContent();
        int count = Math.Min(Math.Min(itemType.Length, valueItem.Length), TotalCards.Count);
        for (int i = 0; i < count; i++)
            TotalCards[i].Show((RewardType)itemType[i], valueItem[i], Localize("txt_unlocked_ship"));
        ArrangeCards(TotalCards, count);
        FitHeight(TotalPanel, TotalCardArea, count, 0, 0);
        Backdrop.SetActive(true);
        TotalsPanel.SetActive(true);
        AnimateList(TotalsPanel, TotalCards, count);
    }

    static string? SubscriptionTitle(int typeSub) =>
        typeSub switch
        {
            1 => Localize("txt_goldsub"),
            2 => Localize("txt_crystalsub"),
            3 => Localize("txt_legendarysub"),
            _ => null,
        };

    public void SetHeader(string title, string line)
    {
        Header.SetActive(true);
        HeaderTitleText.Value = title;
        HeaderLineText.Value = line;
    }

    void FillCards(List<int> ids, List<int> amounts, string unlocked)
    {
        int total = Math.Min(ids.Count, amounts.Count);
        int count = Math.Min(total, ListCards.Count);
        rewardsForNextList = total > count ? (shownList ?? RewardList.Of(ids, amounts)).SkipFirst(count) : null;
        for (int i = 0; i < count; i++)
        {
            FillCard(i, (RewardType)ids[i], amounts[i], unlocked);
            RewardCard card = ListCards[i];
            bool isPiece =
                PieceFlagsByCard.ElementAtOrDefault(i) == 1
                || (ShouldMarkPieces && (i == 0 || !PlayerState.IsWheelPopupOpen));
            card.PieceMark?.SetActive(isPiece);
            card.BonusMark?.SetActive(shownList?.GiftIndices.Contains(i) == true);
            if (shownList?.ReplacedItemsByIndex.TryGetValue(i, out RewardType owned) == true)
                card.ShowReplacedItem(owned);
        }
    }

    void FillCard(int place, RewardType id, int amount, string unlocked)
    {
        RevealImages[place].Sprite = Rewards.Icon(id);
        RevealImages[place].GameObject.SetActive(true);
        ListCards[place].Show(id, amount, unlocked);
        ListCards[place].ShowOwnedPartCount();
        shownCount = place + 1;
    }

    /// <summary>Shows how many pieces the ship or skin still needs, and the bonus that they give.</summary>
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
        if (
            MatrixItem.Find(pieces.Id) is not { } item
            || Inventory.DamagePercentOfNextPiece(item) is not (> 0 and var percent)
        )
            return;
        SkinsSection.SetActive(true);
        SecondSkinImage.Sprite = Rewards.Icon(ShipSkinReward(item.SkinShip, 2));
        ThirdSkinImage.Sprite = Rewards.Icon(ShipSkinReward(item.SkinShip, 3));
        SkinDamageText.GameObject.SetActive(true);
        SkinDamageText.Value = Localize("title_percent_dmg", Number(percent * pieces.Amount, "0.#"));
    }

    void ClearContent()
    {
        shownCount = 0;
        foreach (Image slot in RevealImages)
            slot.GameObject.SetActive(false);
        foreach (RewardCard row in ListCards.Concat(TotalCards))
            row.Clear();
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

    void AnnounceNewMode()
    {
        if (PlayerState.ModeToAnnounce == "")
            return;
        NewModePanel.SetActive(true);
        NewModeTitleText.Value = Localize("txt_mode_unlocked");
        NewModeNameText.Value = PlayerState.ModeToAnnounce;
        PlayerState.ModeToAnnounce = "";
    }
}
