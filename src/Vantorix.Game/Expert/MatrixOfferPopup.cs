using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Offers a piece of a matrix item (<see cref="MatrixItem"/>) for crystals after some victories. For half of the packs,
/// the player only learns after the purchase which item it belongs to.
/// </summary>
public sealed class MatrixOfferPopup : SingletonPopup<MatrixOfferPopup>
{
    const int MinPlayerLevel = 26;

    /// <summary>Number of pictures that run past before a hidden item appears.</summary>
    const int RevealSteps = 14;

    /// <param name="Rank">The item is a random one of this rank.</param>
    /// <param name="ChancePercent">The chance that this pack is drawn.</param>
    /// <param name="Crystals">The price.</param>
    /// <param name="MaxPerDay">Maximum number of offers a day.</param>
    sealed record PackTerms(MatrixRank Rank, int ChancePercent, int Crystals, int MaxPerDay);

    static readonly Dictionary<MatrixPack, PackTerms> Packs = new()
    {
        [MatrixPack.FixedExpert] = new(MatrixRank.ExpertItem, ChancePercent: 10, Crystals: 40, MaxPerDay: 1),
        [MatrixPack.FixedItemS] = new(MatrixRank.S, ChancePercent: 5, Crystals: 35, MaxPerDay: 1),
        [MatrixPack.FixedItemA] = new(MatrixRank.A, ChancePercent: 5, Crystals: 35, MaxPerDay: 1),
        [MatrixPack.FixedItemB] = new(MatrixRank.B, ChancePercent: 5, Crystals: 35, MaxPerDay: 1),
        [MatrixPack.RandomExpert] = new(MatrixRank.ExpertItem, ChancePercent: 30, Crystals: 35, MaxPerDay: 3),
        [MatrixPack.RandomItemS] = new(MatrixRank.S, ChancePercent: 15, Crystals: 30, MaxPerDay: 2),
        [MatrixPack.RandomItemA] = new(MatrixRank.A, ChancePercent: 15, Crystals: 30, MaxPerDay: 2),
        [MatrixPack.RandomItemB] = new(MatrixRank.B, ChancePercent: 15, Crystals: 30, MaxPerDay: 2),
    };

    public MatrixSlotView ItemView = null!;
    public GameObject HiddenItemMark = null!;
    public Text NameText = null!;
    public Text DetailText = null!;
    public Text PriceText = null!;
    public Button BuyButton = null!;

    MatrixPack pack;
    MatrixItem offeredItem = null!;
    bool isBought;

    PackTerms Terms => Packs[pack];

    /// <summary>Whether the player does not see the item before the purchase.</summary>
    bool IsItemHidden =>
        pack is MatrixPack.RandomExpert or MatrixPack.RandomItemS or MatrixPack.RandomItemA or MatrixPack.RandomItemB;

    /// <summary>Returns the pack to offer after this battle, or null, as for most battles.</summary>
    public static MatrixPack? PickPack()
    {
        if (
            BattleManager.Instance.Mode.CampaignLevel == 0
            || ProtectedData.Get(SaveKeys.CampaignLevel) < MinPlayerLevel
            || GameRandom.Range(0, 100) >= OperatorSettings.MatrixOfferPercent
        )
            return null;
        MatrixPack pack = DrawPack();
        PackTerms terms = Packs[pack];
        if (MatrixStock.GetOffersToday((int)pack) >= terms.MaxPerDay)
            return null;
        bool hasIncompleteItem = PickItem(terms.Rank) != null;
        return hasIncompleteItem ? pack : null;
    }

    static MatrixPack DrawPack()
    {
        int roll = GameRandom.Range(0, 100);
        foreach ((MatrixPack pack, PackTerms terms) in Packs)
        {
            if (roll < terms.ChancePercent)
                return pack;
            roll -= terms.ChancePercent;
        }
        throw new InvalidOperationException("The chances of the matrix packs do not add up to 100%.");
    }

    /// <summary>Returns a random item of the rank that is not complete yet, or null if there is none.</summary>
    static MatrixItem? PickItem(MatrixRank rank) =>
        FindIncompleteItems(rank) is { Length: > 0 } open ? GameRandom.Pick(open) : null;

    /// <summary>Returns the items of the rank that can be drawn and of which the player still needs pieces.</summary>
    static MatrixItem[] FindIncompleteItems(MatrixRank rank) =>
        [
            .. MatrixItemPicker
                .GetPossibleItems(rank)
                .Where(static item => item is { IsInPieces: true, IsFullyUnlocked: false }),
        ];

    /// <summary>Offers a pack. Returns a function that tells whether the offer has been closed.</summary>
    public Func<bool> ShowOffer(MatrixPack offeredPack)
    {
        pack = offeredPack;
        offeredItem = PickItem(Terms.Rank)!;
        MatrixStock.CountOffer((int)offeredPack);
        AnalyticsManager.Instance.ReportMatrixOfferShown(1, offeredPack);
        ShowOnTop();
        return static () => !HasInstance;
    }

    protected override void Start()
    {
        BuyButton.Clicked.SetOnlyListener(ClickBuy);
        ItemView.Button.Clicked.SetOnlyListener(ShowItemInfo);
        PlainPrice.Show(PriceText, RewardType.Crystal, Terms.Crystals);
        ItemView.Show(offeredItem.Rank, offeredItem);
        ItemView.Icon.GameObject.SetActive(!IsItemHidden);
        ItemView.CountText.GameObject.SetActive(!IsItemHidden);
        HiddenItemMark.SetActive(IsItemHidden);
        NameText.Value = IsItemHidden ? "" : OfferedItemName;
        DetailText.Value = IsItemHidden ? Localize("matrix_offer_random") : DescribeOfferedItem();
    }

    string OfferedItemName => ItemInfo.Of(offeredItem.Reward).Name;

    string DescribeOfferedItem()
    {
        string missingPieces = Localize(
            "matrix_offer_more",
            offeredItem.PiecesForNextUnlock - offeredItem.CollectedPieces
        );
        string use = Rewards.FindMissingUnitText(offeredItem.Reward) ?? ItemInfo.FormatPieceBonus(offeredItem);
        return $"{missingPieces}\n{use}".TrimEnd();
    }

    void ShowItemInfo()
    {
        if (isBought)
            return;
        if (IsItemHidden)
            MatrixItemsPopup.ShowPossibleItems(FindIncompleteItems(offeredItem.Rank));
        else
            ItemInfoPopup.Show(offeredItem);
    }

    /// <summary>Pays and grants the piece at once. The animation that follows only shows it.</summary>
    void ClickBuy()
    {
        SoundManager.PlayClick();
        if (isBought)
            return;
        Price price = new(Crystals: Terms.Crystals);
        if (Purchase.TryPay(price, PaymentPurpose.MatrixOffer) is not { } token)
            return;
        isBought = true;
        offeredItem.AddPieces(1, ItemSource.Matrix, token);
        RewardList rewards = new RewardList(token).AddGrantedPieces(offeredItem, 1);
        if (offeredItem.BonusBooster != RewardType.None)
            rewards.AddGrantedGift(
                Rewards.Grant(offeredItem.BonusBooster, 1, TransactionSource.MatrixEndGame, token),
                1
            );
        SaveData.Save();
        AnalyticsManager.Instance.ReportMatrixOfferBought(1, pack);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogMatrixPurchase((int)pack, token);
        BuyButton.GameObject.SetActive(false);
        StartRoutine(ShowPurchase(rewards));
    }

    /// <summary>Reveals the item if it was hidden, and then closes the offer and shows the rewards.</summary>
    IEnumerator ShowPurchase(RewardList rewards)
    {
        if (IsItemHidden)
            yield return RevealItem();
        ItemView.Bounce();
        yield return Wait.RealSeconds(0.5f);
        RewardPopup.Instance.ShowAfterClosing(this, rewards);
    }

    /// <summary>Lets pictures of possible items run past, slower and slower, until the right one appears.</summary>
    IEnumerator RevealItem()
    {
        HiddenItemMark.SetActive(false);
        ItemView.Icon.GameObject.SetActive(true);
        MatrixItem[] items = [offeredItem, .. FindIncompleteItems(offeredItem.Rank)];
        for (int step = 0; step < RevealSteps; step++)
        {
            ItemView.Icon.Sprite = Rewards.FindIcon(GameRandom.Pick(items).Reward);
            SoundManager.Instance.PlayInterfaceSound(Sounds.DroneFlight);
            yield return Wait.RealSeconds(0.05f + 0.012f * step);
        }
        ItemView.Icon.Sprite = Rewards.FindIcon(offeredItem.Reward);
        NameText.Value = OfferedItemName;
    }

    /// <summary>
    /// Declines the offer. The close button and the back key do nothing after a purchase, so that the player sees the
    /// whole animation.
    /// </summary>
    public override void Hide()
    {
        if (isBought || !IsShown)
            return;
        SoundManager.PlayClick();
        AnalyticsManager.Instance.ReportMatrixOfferCancelled(1, pack);
        base.Hide();
    }
}
