namespace Vantorix.Game;

/// <summary>The store asks: this, for that price? Yes takes it from the purse of play money.</summary>
public sealed class UIStoreCard : SingletonPopup<UIStoreCard>
{
    const int Columns = 3;
    const float CellWidth = 150, CellHeight = 182, Above = 110, Below = 262;

    static readonly Color Short = Color.Hex("#FF9C8C"), Enough = Color.Hex("#BFE6FF");

    public Text txtTitle = null!, txtAbout = null!, txtPrice = null!, txtPurse = null!;
    public Button btnBuy = null!, btnCancel = null!, btnClose = null!;
    public UIRect frame = null!, cards = null!;
    public List<ItemRewardAll> items = [];

    Action? yes, no;

    protected override void Start()
    {
        btnBuy.OnClick.Set(() => Answer(yes));
        btnCancel.OnClick.Set(Hide);
        btnClose.OnClick.Set(Hide);
    }

    public void Show(Product product, Action onYes, Action onNo)
    {
        (yes, no) = (onYes, onNo);
        PackGoods pack = product.Goods;
        txtTitle.Value = pack.Title;
        txtAbout.Value = pack.About;
        txtPrice.Value = product.PriceText;
        ShowPurse(product.Price);
        ShowGoods(pack.Goods);
        Show(null, true, null);
    }

    void ShowPurse(int price)
    {
        bool isEnough = PlayMoney.Held >= price;
        txtPurse.Value = LocalizationManager.Instance.GetLocalizedValue(isEnough ? "store_purse" : "store_purse_short", PlayMoney.Text(PlayMoney.Held));
        txtPurse.Color = isEnough ? Enough : Short;
        btnBuy.Interactable = isEnough;
    }

    void ShowGoods(IReadOnlyList<PackGood> goods)
    {
        int count = Math.Min(goods.Count, items.Count), rows = Math.Max(1, (count + Columns - 1) / Columns);
        string unlocked = LocalizationManager.Instance.GetLocalizedValue("txt_unlocked_ship");
        for (int i = 0; i < items.Count; i++)
        {
            items[i].GameObject.SetActive(i < count);
            if (i >= count)
                continue;
            int inRow = Math.Min(Columns, count - i / Columns * Columns);
            items[i].Show(goods[i].Picture, goods[i].ShownAmount, unlocked);
            items[i].GameObject.Get<UIRect>()!.AnchoredPosition = new Vector2((i % Columns - (inRow - 1) / 2f) * CellWidth, ((rows - 1) / 2f - i / Columns) * CellHeight);
        }
        frame.SizeDelta = frame.SizeDelta with { Y = Above + rows * CellHeight + Below };
        cards.AnchoredPosition = new Vector2(0, (Below - Above) / 2);
    }

    void Answer(Action? action)
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        (yes, no) = (null, null);
        Hide(action);
    }

    /// <summary>Every other way out is a no, once.</summary>
    public override void Hide()
    {
        if (IsShowed)
            Answer(no);
    }
}
