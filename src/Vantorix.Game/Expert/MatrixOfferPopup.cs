using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Offers a matrix piece for crystals after some victories. The piece is either shown openly or revealed after the
/// purchase.
/// </summary>
public sealed class MatrixOfferPopup : SingletonPopup<MatrixOfferPopup>
{
    const int MinPlayerLevel = 26;
    const int RevealSteps = 14;

    /// <summary>
    /// For each pack: its chance in percent, its rank, its price, and the maximum number of offers a day.
    /// </summary>
    static readonly (int Chance, MatrixRank Rank, int Crystals, int MaxPerDay)[] Packs =
    [
        (10, MatrixRank.EXPERT_ITEM, 40, 1),
        (5, MatrixRank.RANK_S, 35, 1),
        (5, MatrixRank.RANK_A, 35, 1),
        (5, MatrixRank.RANK_B, 35, 1),
        (30, MatrixRank.EXPERT_ITEM, 35, 3),
        (15, MatrixRank.RANK_S, 30, 2),
        (15, MatrixRank.RANK_A, 30, 2),
        (15, MatrixRank.RANK_B, 30, 2),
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
    public static MatrixPack? DrawPack()
    {
        if (
            !BattleManager.Instance.IsCampaign
            || ProtectedData.Get(SaveKeys.CampaignLevel) < MinPlayerLevel
            || GameRandom.Range(0, 100) >= OperatorSettings.MatrixOfferPercent
        )
            return null;
        int roll = GameRandom.Range(0, 100);
        int pack = 0;
        while (roll >= Packs[pack].Chance)
        {
            roll -= Packs[pack].Chance;
            pack++;
        }
        if (MatrixStock.GetOffersToday(pack) >= Packs[pack].MaxPerDay)
            return null;
        bool hasIncompleteItem = DrawItem(Packs[pack].Rank) != null;
        return hasIncompleteItem ? (MatrixPack)pack : null;
    }

    /// <summary>Returns a random item of the rank that is not complete yet, or null if there is none.</summary>
    static MatrixItem? DrawItem(MatrixRank rank) =>
        IncompleteItems(rank) is { Length: > 0 } open ? GameRandom.Pick(open) : null;

    /// <summary>
    /// Returns the incomplete items of the rank that can be drawn. Pieces for the last ships are left out, as they
    /// would help nobody.
    /// </summary>
    static MatrixItem[] IncompleteItems(MatrixRank rank) =>
        [.. ExpertDraws.PossibleItems(rank).Where(static item => item is { IsInPieces: true, IsOwned: false })];

    /// <summary>Offers a pack. Returns a function that tells whether the offer has been closed.</summary>
    public Func<bool> ShowOffer(MatrixPack kind)
    {
        pack = kind;
        offeredItem = DrawItem(Packs[(int)kind].Rank)!;
        MatrixStock.CountOffer((int)kind);
        AnalyticsManager.Instance.ReportMatrixOfferShown(1, kind);
        ShowOnTop();
        return static () => !HasInstance;
    }

    protected override void Start()
    {
        BuyButton.OnClick.SetOnlyListener(ClickBuy);
        ItemView.Button.OnClick.SetOnlyListener(Explain);
        PlainPrice.Show(PriceText, RewardType.CRYSTAL, Packs[(int)pack].Crystals);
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
        string use = Rewards.MissingWearerText(offeredItem.Reward) ?? ItemInfo.PieceBonusText(offeredItem);
        return $"{missingPieces}\n{use}".TrimEnd();
    }

    void Explain()
    {
        if (isBought)
            return;
        if (IsItemRevealed)
            ItemInfoPopup.Show(offeredItem);
        else
            MatrixItemsPopup.ShowPossibleItems(IncompleteItems(offeredItem.Rank));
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
        RewardList rewards = new RewardList(token).ShowPieces(offeredItem, 1);
        if (offeredItem.BonusBooster != RewardType.NONE)
            rewards.ShowGift(Rewards.Grant(offeredItem.BonusBooster, 1, TransactionSource.MatrixEndGame, token), 1);
        SaveData.Save(false);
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
        MatrixItem[] items = [offeredItem, .. IncompleteItems(offeredItem.Rank)];
        for (int step = 0; step < RevealSteps && !IsItemRevealed; step++)
        {
            ItemView.Icon.Sprite = Rewards.Icon(GameRandom.Pick(items).Reward);
            SoundManager.Instance.PlayInterfaceSound(Sounds.DroneFlight);
            yield return Wait.RealSeconds(0.05f + 0.012f * step);
        }
        ItemView.Icon.Sprite = Rewards.Icon(offeredItem.Reward);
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
