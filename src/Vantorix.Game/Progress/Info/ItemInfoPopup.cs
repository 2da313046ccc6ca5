namespace Vantorix.Game;

/// <summary>Describes an item in a panel above everything else. Tapping anywhere closes it.</summary>
public sealed class ItemInfoPopup : Component, IBackStep
{
    static ItemInfoPopup? lastInstance;

    public static ItemInfoPopup? Instance => lastInstance.Exists() ? lastInstance : null;

    const float LowerHalfPanelY = -280;

    public Image ItemImage = null!;
    public Image GoldenShipImage = null!;
    public Image Backdrop = null!;
    public Text NameText = null!;
    public Text TypeText = null!;
    public Text DescriptionText = null!;
    public Transform Panel = null!;

    public static void Show(RewardType id)
    {
        if (id == RewardType.None)
            return;
        Show(ItemInfo.Of(id), Rewards.FindIcon(id));
        if (GoldenShipStock.TryFindPart(id, out int ship, out _))
            lastInstance!.ShowGoldenShipBehind(ship);
    }

    public static void Show(Prize prize)
    {
        if (prize.IsPiece)
            Show(prize.Info, prize.Icon);
        else
            Show(prize.Id);
    }

    /// <summary>
    /// Describes a prize that the player has not won yet. If the item is already owned, this includes what the player
    /// will get instead.
    /// </summary>
    /// <param name="condition">What the player must do for the prize. It replaces the item's type.</param>
    public static void ShowFuturePrize(Prize prize, string condition = "")
    {
        ItemInfo info = prize.Info;
        if (condition != "")
            info = info with { Type = condition };
        bool isAlreadyOwned = prize.Payout != prize;
        if (isAlreadyOwned)
        {
            string replacement = Localize("item_owned_instead", FormatNumber(prize.Payout.Amount));
            info = info with { Description = $"{info.Description}\n{replacement}".TrimStart() };
        }
        Show(info, prize.Icon);
    }

    public static void Show(MatrixItem item) =>
        Show(
            item.IsInPieces ? ItemInfo.OfIncompleteItem(item) : ItemInfo.Of(item.Reward),
            Rewards.FindIcon(item.Reward)
        );

    public static void Show(ItemInfo info, Sprite? picture)
    {
        SoundManager.PlayClick();
        Instance?.GameObject.Destroy();
        lastInstance = Templates.Create("UI/ItemInfoPopup").Get<ItemInfoPopup>()!;
        lastInstance.ShowTexts(info, picture);
    }

    /// <summary>
    /// Shows the panel in the lower half of the screen, because the upper half shows the item itself.
    /// </summary>
    public static void ShowBelow(ItemInfo info, Sprite? picture)
    {
        Show(info, picture);
        lastInstance!.Panel.GameObject.Get<UIRect>()!.AnchoredPosition = new Vector2(0, LowerHalfPanelY);
        lastInstance.Backdrop.Color = Color.Transparent;
    }

    void ShowGoldenShipBehind(int ship)
    {
        ItemImage.Color = RewardCard.DimmedPartColor;
        GoldenShipImage.GameObject.SetActive(true);
        GoldenShipImage.Sprite = Rewards.FindIcon(NumberedRewards.FindGoldenShip(ship));
    }

    void ShowTexts(ItemInfo info, Sprite? picture)
    {
        ItemImage.Sprite = picture;
        GoldenShipImage.GameObject.SetActive(false);
        NameText.Value = info.Name;
        TypeText.Value = info.Type;
        DescriptionText.Value = info.Description;
        // Ignore taps at first, so that a double tap does not close the panel at once.
        ControlGroup taps = GameObject.GetOrAdd<ControlGroup>();
        taps.IsReadyForClicks = false;
        Panel.LocalScale = new Vector2(0.7f);
        Panel.TweenScale(1, 0.25f).Ease(Ease.OutBack).RunWhilePaused().OnComplete(() => taps.IsReadyForClicks = true);
    }

    /// <summary>The panel covers everything else, so it closes first.</summary>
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
