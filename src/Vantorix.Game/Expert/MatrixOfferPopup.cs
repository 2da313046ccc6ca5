using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Offers a piece of a matrix item for crystals after some victories. In half of the packs, the player only learns
/// after the purchase which item it belongs to.
/// </summary>
public sealed class MatrixOfferPopup : SingletonPopup<MatrixOfferPopup>
{
    const int MinPlayerLevel = 26;
    const int RevealSteps = 14;

    /// <param name="Rank">The item is a random one of this rank.</param>
    /// <param name="ChancePercent">The chance that this pack is drawn.</param>
    /// <param name="Crystals">The price.</param>
    /// <param name="MaxPerDay">Maximum number of offers a day.</param>
    sealed record PackTerms(MatrixRank Rank, int ChancePercent, int Crystals, int MaxPerDay);

    /// <summary>In the order of <see cref="MatrixPack"/>.</summary>
    static readonly PackTerms[] Packs =
    [
        new(MatrixRank.ExpertItem, ChancePercent: 10, Crystals: 40, MaxPerDay: 1),
        new(MatrixRank.S, ChancePercent: 5, Crystals: 35, MaxPerDay: 1),
        new(MatrixRank.A, ChancePercent: 5, Crystals: 35, MaxPerDay: 1),
        new(MatrixRank.B, ChancePercent: 5, Crystals: 35, MaxPerDay: 1),
        new(MatrixRank.ExpertItem, ChancePercent: 30, Crystals: 35, MaxPerDay: 3),
        new(MatrixRank.S, ChancePercent: 15, Crystals: 30, MaxPerDay: 2),
        new(MatrixRank.A, ChancePercent: 15, Crystals: 30, MaxPerDay: 2),
        new(MatrixRank.B, ChancePercent: 15, Crystals: 30, MaxPerDay: 2),
    ];

    public MatrixSlotView ItemView = null!;
    public GameObject HiddenItemMark = null!;
    public Text NameText = null!;
    public Text DetailText = null!;
    public Text PriceText = null!;
    public Button BuyButton = null!;

    MatrixPack pack;
    MatrixItem offeredItem = null!;
    bool isBought;

    bool IsItemRevealed => pack < MatrixPack.RandomExpert;

    /// <summary>Returns the pack to offer after this battle, or null, as for most battles.</summary>
    public static MatrixPack? PickPack()
    {
        if (
            BattleManager.Instance.Mode.CampaignLevel == 0
            || ProtectedData.Get(SaveKeys.CampaignLevel) < MinPlayerLevel
            || GameRandom.Range(0, 100) >= OperatorSettings.MatrixOfferPercent
        )
            return null;
        int roll = GameRandom.Range(0, 100);
        int pack = 0;
        while (roll >= Packs[pack].ChancePercent)
        {
            roll -= Packs[pack].ChancePercent;
            pack++;
        }
        if (MatrixStock.GetOffersToday(pack) >= Packs[pack].MaxPerDay)
            return null;
        bool hasIncompleteItem = PickItem(Packs[pack].Rank) != null;
        return hasIncompleteItem ? (MatrixPack)pack : null;
    }

    /// <summary>Returns a random item of the rank that is not complete yet, or null if there is none.</summary>
    static MatrixItem? PickItem(MatrixRank rank) =>
        FindIncompleteItems(rank) is { Length: > 0 } open ? GameRandom.Pick(open) : null;

    /// <summary>
    /// Returns the incomplete items of the rank that can be drawn. Pieces for the last ships are left out, as they
    /// would help nobody.
    /// </summary>
    static MatrixItem[] FindIncompleteItems(MatrixRank rank) =>
        [.. ExpertItemPicker.GetPossibleItems(rank).Where(static item => item is { IsInPieces: true, IsOwned: false })];

    /// <summary>Offers a pack. Returns a function that tells whether the offer has been closed.</summary>
    public Func<bool> ShowOffer(MatrixPack offeredPack)
    {
        pack = offeredPack;
        offeredItem = PickItem(Packs[(int)offeredPack].Rank)!;
        MatrixStock.CountOffer((int)offeredPack);
        AnalyticsManager.Instance.ReportMatrixOfferShown(1, offeredPack);
        ShowOnTop();
        return static () => !HasInstance;
    }

    protected override void Start()
    {
        BuyButton.Clicked.SetOnlyListener(ClickBuy);
        ItemView.Button.Clicked.SetOnlyListener(ShowItemInfo);
        PlainPrice.Show(PriceText, RewardType.Crystal, Packs[(int)pack].Crystals);
        ItemView.Show(offeredItem.Rank, offeredItem);
        ItemView.Icon.GameObject.SetActive(IsItemRevealed);
        ItemView.CountText.GameObject.SetActive(IsItemRevealed);
        HiddenItemMark.SetActive(!IsItemRevealed);
        NameText.Value = IsItemRevealed ? OfferedItemName : "";
        DetailText.Value = IsItemRevealed ? DescribeOfferedItem() : Localize("matrix_offer_random");
    }

    string OfferedItemName => ItemInfo.Of(offeredItem.Reward).Name;

    string DescribeOfferedItem()
    {
        string missingPieces = Localize("matrix_offer_more", offeredItem.NeededPieces - offeredItem.CollectedPieces);
        string use = Rewards.FindMissingWearerText(offeredItem.Reward) ?? ItemInfo.FormatPieceBonus(offeredItem);
        return $"{missingPieces}\n{use}".TrimEnd();
    }

    void ShowItemInfo()
    {
        if (isBought)
            return;
        if (IsItemRevealed)
            ItemInfoPopup.Show(offeredItem);
        else
            MatrixItemsPopup.ShowPossibleItems(FindIncompleteItems(offeredItem.Rank));
    }

    /// <summary>Pays and grants the piece at once. The reveal only shows it.</summary>
    void ClickBuy()
    {
        SoundManager.PlayClick();
        if (isBought)
            return;
        Price price = new(Crystals: Packs[(int)pack].Crystals);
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
        StartRoutine(Reveal(rewards));
    }

    IEnumerator Reveal(RewardList rewards)
    {
        HiddenItemMark.SetActive(false);
        ItemView.Icon.GameObject.SetActive(true);
        MatrixItem[] items = [offeredItem, .. FindIncompleteItems(offeredItem.Rank)];
        for (int step = 0; step < RevealSteps && !IsItemRevealed; step++)
        {
            ItemView.Icon.Sprite = Rewards.FindIcon(GameRandom.Pick(items).Reward);
            SoundManager.Instance.PlayInterfaceSound(Sounds.DroneFlight);
            yield return Wait.RealSeconds(0.05f + 0.012f * step);
        }
        ItemView.Icon.Sprite = Rewards.FindIcon(offeredItem.Reward);
        NameText.Value = OfferedItemName;
        ItemView.Bounce();
        yield return Wait.RealSeconds(0.5f);
        Hide(() => RewardPopup.Instance.Show(rewards));
    }

    /// <summary>
    /// Declines the offer. The close button and the back key do nothing after a purchase, so that the player sees the
    /// whole reveal.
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
