namespace Vantorix.Game;

/// <summary>The dialog for gift boxes. Each tap opens one.</summary>
public sealed class GiftBoxesPopup : SingletonPopup<GiftBoxesPopup>
{
    static readonly string[] Products = ["easteregg1", "easteregg2", "easteregg3", "easteregg4"];

    public Text TimeLeftText = null!;
    public Text BoxCountText = null!;
    public StageBar Stages = null!;
    public OfferGrid BoxPackOffers = null!;
    public GameObject BoxPicture = null!;

    /// <summary>Null if the dialog is closed.</summary>
    public static GiftBoxesPopup? OpenInstance => HasInstance ? Instance : null;

    public void Show()
    {
        BoxPackOffers.ShowOffers([
            .. Products.Select(sku => new OfferEntry(
                new Prize(RewardType.GiftBox, ProductCatalog.Find(sku)!.Contents.Items[0].Amount),
                [],
                () => ProductStore.Buy(sku, _ => Refresh())
            )
            {
                Product = ProductStore.GetProduct(sku),
            }),
        ]);
        Refresh();
        ShowOnTop();
    }

    protected override void Update()
    {
        string time = GiftBoxes.IsRunning
            ? Localize("txt_end_in", EventTime.FormatTimeLeft(GiftBoxes.TimeLeft))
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
            [
                .. GiftBoxes.Stages.Select(
                    static (stage, i) =>
                        new Stage(
                            stage.OpenedBoxes,
                            new Prize(stage.Picture, 0),
                            GiftBoxes.IsClaimed(i),
                            GiftBoxes.CanClaim(i)
                        )
                ),
            ],
            stage => ShowRewards(GiftBoxes.Claim(stage))
        );
    }

    public void ClickOpenBox()
    {
        SoundManager.SharedInstance.PlayInterfaceSound(Sounds.RewardPopup);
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
