namespace Vantorix.Game;

/// <summary>Describes an item in a panel above everything else. Tapping anywhere closes it.</summary>
public sealed class UIItemInfo : Component, IBackStep
{
    static UIItemInfo? live;

    public static UIItemInfo? instance => live.IsAlive() ? live : null;

    const float LowerPanelY = -280;

    public Image imgItem = null!;
    public Image partOf = null!;
    public Image dim = null!;
    public Text txtName = null!;
    public Text txtType = null!;
    public Text txtDetail = null!;
    public Transform panel = null!;

    public static void Show(TypeRewardAll id)
    {
        if (id == TypeRewardAll.NONE)
            return;
        Show(ItemInfo.Of(id), Rewards.Icon(id));
        if (HextechManager.GetShipPartIndex(id, TypeHextechShip.GOLDEN, out int ship, out _))
            live!.ShowAsPartOf(ship);
    }

    public static void Show(Prize prize)
    {
        if (prize.IsPiece)
            Show(prize.Info, prize.Icon);
        else
            Show(prize.Id);
    }

    /// <summary>
    /// Describes a future prize: its condition, and what the player gets instead if the item is already owned.
    /// </summary>
    public static void ShowFuturePrize(Prize prize, string condition = "")
    {
        ItemInfo info = prize.Info;
        string about =
            prize.Payout == prize
                ? info.About
                : $"{info.About}\n{Localize("goods_had", Number(prize.Payout.Amount))}".TrimStart();
        string kind = condition == "" ? info.Kind : condition;
        Show(new(info.Name, kind, about), prize.Icon);
    }

    public static void Show(MatrixItem item) =>
        Show(item.IsInPieces ? ItemInfo.OfPiece(item) : ItemInfo.Of(item.Reward), Rewards.Icon(item.Reward));

    public static void Show(ItemInfo info, Sprite? picture)
    {
        SoundManager.PlayClick();
        instance?.GameObject.Destroy();
        live = Templates.Create("UI/ItemInfo").Get<UIItemInfo>()!;
        live.Fill(info, picture);
    }

    /// <summary>
    /// Shows the panel in the lower half of the screen, because the upper half shows the item itself.
    /// </summary>
    public static void ShowBelow(ItemInfo info, Sprite? picture)
    {
        Show(info, picture);
        live!.panel.GameObject.Get<UIRect>()!.AnchoredPosition = new Vector2(0, LowerPanelY);
        live.dim.Color = Color.Clear;
    }

    void ShowAsPartOf(int ship)
    {
        imgItem.Color = ItemRewardAll.DimmedPartColor;
        partOf.GameObject.SetActive(true);
        partOf.Sprite = Rewards.Icon(TypeRewardAll.GOLDEN_SHIP1 + ship);
    }

    void Fill(ItemInfo info, Sprite? picture)
    {
        imgItem.Sprite = picture;
        partOf.GameObject.SetActive(false);
        txtName.Value = info.Name;
        txtType.Value = info.Kind;
        txtDetail.Value = info.About;
        // Ignore taps at first, so that a double tap does not close the panel at once.
        CanvasGroup taps = GameObject.GetOrAdd<CanvasGroup>();
        taps.ReactsToTaps = false;
        panel.LocalScale = new Vector2(0.7f);
        panel.TweenScale(1, 0.25f).Ease(Ease.OutBack).Unscaled().OnComplete(() => taps.ReactsToTaps = true);
    }

    int IBackStep.BackOrder => int.MaxValue - 1;

    bool IBackStep.GoBack()
    {
        ClickClose();
        return true;
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        GameObject.Destroy();
    }
}
