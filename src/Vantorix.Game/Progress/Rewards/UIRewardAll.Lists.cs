/*
 * Turns lists of ids and amounts into filled reward cards with a heading, badges and a footer.
 * ShowItem goes through heading, Fill and ShowFooter before Reveal, since the layout depends on
 * which parts are active and on the count in shown. What exceeds the cards is kept in rest, which
 * ClickClaim shows as the next list. The fields list, isShowPiece, itemShowPiece and
 * needMorePieces describe one list only and are reset at the end of ShowItem. ShowItemTotal fills
 * a separate panel and uses none of them.
 */
namespace Vantorix.Game;

// Reward lists with their headers, badges and footers.
public partial class UIRewardAll
{
    /// <summary>
    /// Limits only the overload that takes arrays; the one that takes lists puts the surplus into
    /// rest.
    /// </summary>
    const int MaxInArray = 5;

    public GameObject topSub = null!;
    public GameObject unlockMode = null!;
    public GameObject pieceItem = null!;
    public GameObject bonusEvolve = null!;
    public GameObject eventObj = null!;
    public GameObject skin2Obj = null!;
    public GameObject achievementNoti = null!;
    public Text txtTitleSub = null!;
    public Text txtTimeSub = null!;
    public Text txtUnlockMode = null!;
    public Text txtMode = null!;
    public Text txtGetMore = null!;
    public Text txtBuffDamage = null!;
    public Image imgSkin1 = null!;
    public Image imgSkin2 = null!;

    /// <summary>Rewards that did not fit into the list. They are shown after the claim.</summary>
    RewardList? rest;

    /// <summary>The list about to be shown; null if the caller gave only ids and amounts.</summary>
    RewardList? list;

    /// <summary>
    /// Shows a list of rewards; an amount of 0 is shown as unlocked. With <paramref name="isRewardSub"/>, the heading
    /// is a subscription (1 to 3), or for -1 the text in <paramref name="timeSub"/>.
    /// </summary>
    public void ShowItem(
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
        // The flag counts for one list: it is copied and cleared here, so the next list does not
        // show the badge again.
        bool showsEvolve = ItemManager.isShowBonusEvolveSpin;
        ItemManager.isShowBonusEvolveSpin = false;
        Begin(canSkip: true);
        bonusEvolve.SetActive(showsEvolve);
        // SubTitle knows only 1 to 3, so for -1 the title falls back to timeSub and the line below
        // is a fixed text instead of the days left.
        if (isRewardSub)
            SetHeader(
                SubTitle(typeSub) ?? timeSub,
                typeSub == -1 ? "You have special reward" : $"{Localize("title_day", dayLeft)} - {timeSub}"
            );
        // SetHeader overwrites both texts, so a given titleHeader wins over the subscription
        // heading.
        if (titleHeader != "")
            SetHeader(Localize("title_congratulation"), titleHeader);
        Fill(itemType, valueItem, Localize("txt_unlocked_ship"));
        // An animation alone is never brief. Otherwise the list decides, or the ids do if all of
        // them are quest points; this is also true of an empty list.
        isBrief =
            !isOnlyAnim
            && (
                list?.IsBrief == true
                || itemType.TrueForAll(static id =>
                    (TypeRewardAll)id is TypeRewardAll.DAILY_QUEST_POINT or TypeRewardAll.WEEKLY_QUEST_POINT
                )
            );
        // Needs the count from Fill. The note about replaced items comes afterwards because both
        // write to txtGetMore, and the note has to win. Only replaced places below shown count;
        // later ones belong to rest.
        ShowFooter();
        if (list?.ReplacedItems.Keys.Any(place => place < shown) == true)
            ShowNote(Localize("goods_instead"));
        Reveal(isOnlyAnim);
        // Without this reset, the next list would get the piece marks, gifts and replaced items of
        // this one. The field rest stays, because the claim still needs it.
        isShowPiece = false;
        Array.Clear(itemShowPiece);
        needMorePieces = 0;
        list = null;
    }

    void ShowNote(string line)
    {
        txtGetMore.GameObject.SetActive(true);
        txtGetMore.Value = line;
    }

    /// <summary>Shows up to five rewards in the same way. Does nothing if there are more.</summary>
    public void ShowItem(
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
        // One array that is too long is enough to show nothing. Arrays of different lengths are
        // allowed: Fill stops at the shorter one.
        if (itemType.Length > MaxInArray || valueItem.Length > MaxInArray)
            return;
        ShowItem(
            itemType.ToList(),
            valueItem.ToList(),
            isRewardSub,
            isOnlyAnim,
            typeSub,
            timeSub,
            dayLeft,
            titleHeader
        );
        // Has to follow the call above, which has just set a heading from timeSub; this replaces
        // both of its lines.
        if (isRewardSub && typeSub == -1 && titleHeader == "")
            SetHeader(Localize("gift_title"), "");
    }

    /// <summary>Shows the total rewards of a longer session, without the reveal animation.</summary>
    public void ShowItemTotal(int[] itemType, int[] valueItem)
    {
        DisableAll();
        // The smallest of the three lengths keeps every index valid. Nothing goes into rest here,
        // and shown stays 0.
        int count = Math.Min(Math.Min(itemType.Length, valueItem.Length), itemRewardTotal.Count);
        for (int i = 0; i < count; i++)
            itemRewardTotal[i].Show((TypeRewardAll)itemType[i], valueItem[i], Localize("txt_unlocked_ship"));
        Arrange(itemRewardTotal, count);
        FitHeight(totalPanel, totalCards, count, 0, 0);
        backdrop.SetActive(true);
        uiRewardResultTotal.SetActive(true);
        AnimateIn(uiRewardResultTotal, itemRewardTotal, count);
    }

    /// <summary>
    /// Null lets ShowItem fall back to timeSub. ShowRewardSubscription passes the result on as not
    /// null, so each subscription kind needs a case here.
    /// </summary>
    static string? SubTitle(int typeSub) =>
        typeSub switch
        {
            1 => Localize("txt_goldsub"),
            2 => Localize("txt_crystalsub"),
            3 => Localize("txt_legendarysub"),
            _ => null,
        };

    /// <summary>
    /// The last call wins. The active topSub also makes ShowResult reserve HeaderHeight in the
    /// panel.
    /// </summary>
    public void SetHeader(string title, string line)
    {
        topSub.SetActive(true);
        txtTitleSub.Value = title;
        txtTimeSub.Value = line;
    }

    void Fill(List<int> ids, List<int> amounts, string unlocked)
    {
        int total = Math.Min(ids.Count, amounts.Count);
        int count = Math.Min(total, itemReward.Count);
        // With 10 cards and 13 rewards, the first 10 are shown and From(10) goes into rest. If all
        // fit, rest becomes null, so that the claim does not show an older remainder.
        rest = total > count ? (list ?? RewardList.Of(ids, amounts)).From(count) : null;
        for (int i = 0; i < count; i++)
        {
            FillCard(i, (TypeRewardAll)ids[i], amounts[i], unlocked);
            ItemRewardAll card = itemReward[i];
            // A card gets the piece badge if its own place is marked with 1, or if isShowPiece is
            // set. For a chest spin, isShowPiece covers only the first card. Places beyond the end
            // of itemShowPiece count as unmarked.
            bool isPiece =
                itemShowPiece.ElementAtOrDefault(i) == 1 || (isShowPiece && (i == 0 || !ItemManager.isSpinChest));
            card.piece?.SetActive(isPiece);
            card.bonusText?.SetActive(list?.Gifts.Contains(i) == true);
            if (list?.ReplacedItems.TryGetValue(i, out TypeRewardAll owned) == true)
                card.ShowReplacedItem(owned);
        }
    }

    /// <summary>
    /// Fills the icon for the reveal and the card for the result at the same place. Fill limits
    /// places only by the number of cards, so imgItem needs at least as many slots. Places must
    /// come in ascending order, because shown is simply the last place plus one.
    /// </summary>
    void FillCard(int place, TypeRewardAll id, int amount, string unlocked)
    {
        imgItem[place].Sprite = Rewards.Icon(id);
        imgItem[place].GameObject.SetActive(true);
        itemReward[place].Show(id, amount, unlocked);
        itemReward[place].ShowPartCount();
        shown = place + 1;
    }

    /// <summary>Shows how many pieces the ship or skin still needs, and the bonus that they give.</summary>
    void ShowFooter()
    {
        if (!isShowPiece || shown != 1)
            return;
        txtGetMore.GameObject.SetActive(true);
        // The text names one piece less than needMorePieces: 4 gives "3 more", and 1 means
        // unlocked.
        if (needMorePieces > 1)
            txtGetMore.Value = Localize("txt_get_more_piece_unlock", needMorePieces - 1);
        else if (needMorePieces == 1)
            txtGetMore.Value = Localize("txt_unlocked_ship");
        ShowSkins(itemReward[0]);
    }

    /// <summary>
    /// Shows the two skins whose pieces strengthen their ship, and the damage bonus of the new pieces.
    /// </summary>
    void ShowSkins(ItemRewardAll pieces)
    {
        // Leaves if the reward is no matrix item or its next piece gives no bonus; below, item and
        // percent are both set.
        if (
            MatrixItem.Find(pieces.Id) is not { } item
            || Inventory.PercentOfNextPiece(item) is not (> 0 and var percent)
        )
            return;
        skin2Obj.SetActive(true);
        imgSkin1.Sprite = Rewards.Icon(GetTypeShipSkin(item.Ship, 2));
        imgSkin2.Sprite = Rewards.Icon(GetTypeShipSkin(item.Ship, 3));
        txtBuffDamage.GameObject.SetActive(true);
        // The bonus per piece times the new pieces, with at most one decimal: 0.5 percent and 3
        // pieces give 1.5.
        txtBuffDamage.Value = Localize("title_percent_dmg", Number(percent * pieces.Amount, "0.#"));
    }

    /// <summary>
    /// Empties the slots and the cards of both panels and hides the optional parts, whose active
    /// state later decides the height of the panel. The panels themselves and eventObj are left to
    /// ClickClaim.
    /// </summary>
    void DisableAll()
    {
        shown = 0;
        foreach (Image slot in imgItem)
            slot.GameObject.SetActive(false);
        foreach (ItemRewardAll row in itemReward.Concat(itemRewardTotal))
            row.Clear();
        foreach (
            GameObject part in new[]
            {
                topSub,
                bonusEvolve,
                unlockMode,
                pieceItem,
                txtGetMore.GameObject,
                txtBuffDamage.GameObject,
                skin2Obj,
            }
        )
            part.SetActive(false);
    }

    /// <summary>
    /// An empty unlockedMode means that there is nothing to announce. It is emptied after use, so
    /// each unlocked mode is announced once.
    /// </summary>
    void AnnounceMode()
    {
        if (ItemManager.unlockedMode == "")
            return;
        unlockMode.SetActive(true);
        txtUnlockMode.Value = Localize("txt_mode_unlocked");
        txtMode.Value = ItemManager.unlockedMode;
        ItemManager.unlockedMode = "";
    }
}
