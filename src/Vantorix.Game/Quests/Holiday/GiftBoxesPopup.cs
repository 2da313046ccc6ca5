namespace Vantorix.Game;

/// <summary>Shows the player's gift boxes, and opens one with each tap. More boxes are for sale here.</summary>
public sealed class GiftBoxesPopup : SingletonPopup<GiftBoxesPopup>
{
    /// <summary>Packs of gift boxes. The shop still calls the boxes Easter eggs.</summary>
    static readonly string[] Products = ["easteregg1", "easteregg2", "easteregg3", "easteregg4"];

    public Text TimeLeftText = null!;
    public Text BoxCountText = null!;
    public StageBar Stages = null!;
    public OfferGrid BoxPackOffers = null!;
    public GameObject BoxPicture = null!;

    /// <summary>Null if the popup is closed.</summary>
    public static GiftBoxesPopup? OpenInstance => HasInstance ? Instance : null;

    public void Show()
    {
        BoxPackOffers.ShowOffers([.. Products.Select(CreateOffer)]);
        Refresh();
        ShowOnTop();
    }

    OfferEntry CreateOffer(string sku)
    {
        int boxes = ProductCatalog.Find(sku)!.Contents.Items[0].Amount;
        // The list of prices is for items and stays empty. The product has a price in money.
        return new(new Prize(RewardType.GiftBox, boxes), Price: [], () => ProductStore.Buy(sku, _ => Refresh()))
        {
            Product = ProductStore.GetProduct(sku),
        };
    }

    protected override void Update()
    {
        string time = GiftBoxes.IsRunning
            ? Localize("time_ends_in", EventTime.FormatTimeLeft(GiftBoxes.TimeLeft))
            : Localize("event_over");
        if (TimeLeftText.Value != time)
            TimeLeftText.Value = time;
    }

    public void Refresh()
    {
        int boxes = EventCounters.GetGiftBoxes();
        BoxCountText.Value = "x" + FormatNumber(boxes);
        BoxPicture.GetOrAdd<Pulsing>().Enabled = boxes > 0;
        Stages.Show(
            EventCounters.GetOpenedGiftBoxes(),
            [.. Enumerable.Range(0, GiftBoxes.Stages.Length).Select(CreateStage)],
            stage => ShowRewards(GiftBoxes.Claim(stage))
        );
    }

    static Stage CreateStage(int index)
    {
        (int openedBoxes, RewardType picture, _) = GiftBoxes.Stages[index];
        return new(openedBoxes, new Prize(picture, 0), GiftBoxes.IsClaimed(index), GiftBoxes.CanClaim(index));
    }

    public void ClickOpenBox()
    {
        SoundManager.Instance.PlayInterfaceSound(Sounds.RewardPopup);
        if (GiftBoxes.OpenBox() is { } rewards)
            ShowRewards(rewards);
        else
            ToastManager.Instance.Show(Localize("gift_boxes_none"));
    }

    void ShowRewards(RewardList? rewards)
    {
        if (rewards == null)
            return;
        SaveData.Save();
        RewardPopup.Instance.Show(rewards);
        Refresh();
    }
}
