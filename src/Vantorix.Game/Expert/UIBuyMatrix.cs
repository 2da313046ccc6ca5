using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Offers a matrix piece for crystals after some victories. The piece is either shown openly or revealed after the
/// purchase.
/// </summary>
public sealed class UIBuyMatrix : SingletonPopup<UIBuyMatrix>
{
    const int FirstLevel = 26;
    const int RevealSteps = 14;

    /// <summary>
    /// For each pack: its chance in percent, its rank, its price, and the maximum number of offers a day.
    /// </summary>
    static readonly (int Chance, MatrixRank Rank, int Crystals, int ADay)[] Packs =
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

    public UIItemMatrix item = null!;
    public GameObject question = null!;
    public Text txtNameItem = null!;
    public Text txtItemDetail = null!;
    public Text txtCostCrystal = null!;
    public Button btnBuy = null!;

    TypeBuyMatrix pack;
    MatrixItem offered = null!;
    bool isBought;

    bool IsFixItem => pack < TypeBuyMatrix.RANDOM_EXPERT;

    /// <summary>Returns the pack to offer after this battle, or null, as for most battles.</summary>
    public static TypeBuyMatrix? Draw()
    {
        if (
            !GameManager.Instance.isCampaign
            || DecodeData.Get(SaveKeys.LEVEL) < FirstLevel
            || Rng.Range(0, 100) >= ItemManager.ratePopupMatrixEndgame
        )
            return null;
        int roll = Rng.Range(0, 100);
        int pack = 0;
        while (roll >= Packs[pack].Chance)
        {
            roll -= Packs[pack].Chance;
            pack++;
        }
        bool isAvailable = ItemManager.GetCountMatrixEndgame(pack) < Packs[pack].ADay;
        return isAvailable && DrawItem(Packs[pack].Rank) != null ? (TypeBuyMatrix)pack : null;
    }

    /// <summary>Returns a random item of the rank that is not complete yet, or null if there is none.</summary>
    static MatrixItem? DrawItem(MatrixRank rank) => Open(rank) is { Length: > 0 } open ? Rng.Pick(open) : null;

    /// <summary>
    /// Returns the incomplete items of the rank that can be drawn. Pieces for the last ships are left out, as they
    /// would help nobody.
    /// </summary>
    static MatrixItem[] Open(MatrixRank rank) =>
        [.. ItemManager.PossibleItems(rank).Where(static item => item is { IsInPieces: true, IsOwned: false })];

    public Func<bool> ShowOffer(TypeBuyMatrix kind)
    {
        pack = kind;
        offered = DrawItem(Packs[(int)kind].Rank)!;
        ItemManager.CountMatrixEndgame((int)kind);
        AnalyticsManager.Instance.PopupMatrixEndgameShow(1, kind);
        ShowOnTop();
        return static () => !hasInstance;
    }

    protected override void Start()
    {
        btnBuy.OnClick.Set(ClickBuy);
        item.button.OnClick.Set(Explain);
        PlainPrice.Show(txtCostCrystal, TypeRewardAll.CRYSTAL, Packs[(int)pack].Crystals);
        item.Show(offered.Rank, offered);
        item.icon.GameObject.SetActive(IsFixItem);
        item.count.GameObject.SetActive(IsFixItem);
        question.SetActive(!IsFixItem);
        txtNameItem.Value = IsFixItem ? NameOfItem : "";
        txtItemDetail.Value = IsFixItem ? DetailsOfItem() : Localize("matrix_offer_random");
    }

    string NameOfItem => ItemInfo.Of(offered.Reward).Name;

    string DetailsOfItem()
    {
        string missingPieces = Localize("matrix_offer_more", offered.Needed - offered.Collected);
        string use = Rewards.MissingWearerText(offered.Reward) ?? ItemInfo.PieceBonusText(offered);
        return $"{missingPieces}\n{use}".TrimEnd();
    }

    void Explain()
    {
        if (isBought)
            return;
        if (IsFixItem)
            UIItemInfo.Show(offered);
        else
            UIListMatrix.ShowPossibleItems(Open(offered.Rank));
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
        offered.AddPieces(1, ItemSource.Matrix, token);
        RewardList rewards = new RewardList(token).ShowPieces(offered, 1);
        if (offered.Gift != TypeRewardAll.NONE)
            rewards.ShowGift(Rewards.Grant(offered.Gift, 1, TransactionSource.MatrixEndGame, token), 1);
        MGEncryptedData.Save(false);
        AnalyticsManager.Instance.PopupMatrixEndgameBuy(1, pack);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnBuyMatrix((int)pack, token);
        btnBuy.GameObject.SetActive(false);
        StartRoutine(Reveal(rewards));
    }

    IEnumerator Reveal(RewardList rewards)
    {
        question.SetActive(false);
        item.icon.GameObject.SetActive(true);
        MatrixItem[] items = [offered, .. Open(offered.Rank)];
        for (int step = 0; step < RevealSteps && !IsFixItem; step++)
        {
            item.icon.Sprite = Rewards.Icon(Rng.Pick(items).Reward);
            SoundManager.Instance.PlaySoundUI(Sounds.SOUND_MINI_FLY);
            yield return Wait.RealSeconds(0.05f + 0.012f * step);
        }
        item.icon.Sprite = Rewards.Icon(offered.Reward);
        txtNameItem.Value = NameOfItem;
        item.Bounce();
        yield return Wait.RealSeconds(0.5f);
        Hide(() => UIRewardAll.instance.Show(rewards));
    }

    /// <summary>
    /// Declines the offer. The close button and the back key do nothing after a purchase, so that the player sees the
    /// whole reveal.
    /// </summary>
    public override void Hide()
    {
        if (isBought || !IsShowed)
            return;
        SoundManager.PlayClick();
        AnalyticsManager.Instance.PopupMatrixEndgameCancel(1, pack);
        base.Hide();
    }
}
