namespace Vantorix.Game;

/// <summary>Shows one <see cref="OfferEntry"/>.</summary>
public sealed class OfferCard : Component
{
    const float PriceAlone = 88;
    const float PriceOfTwo = 67;
    const float PriceHeight = 44;

    public PrizeTag prize = null!;
    public PrizeTag[] price = [];

    /// <summary>The price, shown while the offer is locked.</summary>
    public PrizeTag[] later = [];

    public Text count = null!;
    public Text word = null!;
    public Text locked = null!;
    public Button button = null!;
    public GameObject cover = null!;
    public GameObject owned = null!;
    public GameObject notice = null!;
    public Image mark = null!;
    public Image partOf = null!;

    const int FramesBetweenChecks = 30;

    OfferEntry? shown;

    public void Show(OfferEntry entry)
    {
        bool isLocked = entry.LockText != "" && !entry.IsUsedUp;
        bool canBuy = !isLocked && !entry.IsUsedUp;
        prize.Show(entry.Prize);
        ShowPart(entry.Prize.Id);
        Action explain = entry.Explain ?? (() => UIItemInfo.Show(entry.Prize));
        prize.Get<Button>()?.OnClick.Set(explain);
        if (entry.Label != "")
            prize.amount.Value = entry.Label;
        mark.GameObject.SetActive(entry.Mark != "");
        if (entry.Mark != "")
            mark.Sprite = Sprite.Load(entry.Mark);
        (int bought, int limit) = entry.Count;
        count.Value = limit > 1 ? $"{Math.Min(bought, limit)}/{limit}" : "";
        cover.SetActive(isLocked);
        locked.Value = entry.LockText;
        owned.SetActive(entry.IsUsedUp);
        notice.SetActive(entry.HasRedDot);
        button.GameObject.SetActive(canBuy);
        word.Value = entry.Product?.PriceText ?? "";
        ShowPrice(price, entry);
        ShowPrice(later, entry);
        shown = entry;
        MarkMissing();
        GameObject.GetOrAdd<CanvasGroup>().Alpha = entry.IsUsedUp ? 0.55f : 1;
        button.OnClick.Set(() =>
        {
            SoundManager.PlayClick();
            entry.Press();
        });
    }

    static void ShowPrice(PrizeTag[] parts, OfferEntry entry)
    {
        for (int i = 0; i < parts.Length; i++)
        {
            parts[i].Show(entry.Product == null ? entry.Price.ElementAtOrDefault(i) : null);
            parts[i].GameObject.Get<UIRect>()!.SizeDelta = new Vector2(
                entry.Price.Count > 1 ? PriceOfTwo : PriceAlone,
                PriceHeight
            );
        }
    }

    /// <summary>
    /// All parts of golden ships have the same icon, so the ship and the number of the part are shown, too.
    /// </summary>
    void ShowPart(TypeRewardAll id)
    {
        bool isPart = HextechManager.GetShipPartIndex(id, TypeHextechShip.GOLDEN, out int ship, out int part);
        partOf.GameObject.SetActive(isPart);
        if (!isPart)
            return;
        prize.icon.Color = ItemRewardAll.DimmedPartColor;
        partOf.Sprite = Rewards.Icon(TypeRewardAll.GOLDEN_SHIP1 + ship);
        prize.amount.Value = ItemRewardAll.Numerals[part];
    }

    /// <summary>The player may have bought the missing currency meanwhile.</summary>
    protected override void Update()
    {
        if (shown != null && Time.Frame % FramesBetweenChecks == 0)
            MarkMissing();
    }

    /// <summary>Shows whether the player can afford the price. If not, the number is red and the button grey.</summary>
    void MarkMissing()
    {
        bool canPayMoney = shown!.Product is not { } product || PlayMoney.Balance >= product.Price;
        word.Color = canPayMoney ? Color.White : PriceTag.UnaffordableColor;
        for (int i = 0; i < shown.Price.Count; i++)
            price[i].amount.Color = CanAfford(shown.Price[i]) ? Color.White : PriceTag.UnaffordableColor;
        button.Dim(!canPayMoney || !shown.Price.All(CanAfford));
    }

    bool CanAfford(Prize cost) => (shown!.OwnedAmount ?? Rewards.Owned(cost.Id)) >= cost.Amount;
}
