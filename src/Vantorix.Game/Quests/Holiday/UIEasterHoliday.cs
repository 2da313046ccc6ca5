/*
 * Shows how many boxes the player holds, opens them one at a time, claims stage rewards and sells
 * packs. The dialog keeps no counts of its own: SetInfo reads them again after an opening, a claim
 * or the callback of a purchase. Opening and claiming both end in ShowRewards.
 */
namespace Vantorix.Game;

/// <summary>The dialog for gift boxes. Each tap opens one.</summary>
public sealed class UIEasterHoliday : SingletonPopup<UIEasterHoliday>
{
    static readonly string[] Products = ["easteregg1", "easteregg2", "easteregg3", "easteregg4"];

    public Text txtTimeEnd = null!;
    public Text txtEggCurrent = null!;
    public StageBar stages = null!;
    public OfferGrid packs = null!;
    public GameObject box = null!;

    /// <summary>Null if the dialog is closed.</summary>
    public static UIEasterHoliday? instance => hasInstance ? Instance : null;

    public void Show()
    {
        // The price list is empty because the offer carries a store product instead. The amount
        // comes from the first item of the product's goods, so each listed product needs a
        // catalogue entry with at least one item.
        packs.Fill([
            .. Products.Select(sku => new OfferEntry(
                new Prize(TypeRewardAll.EASTER_EGG, ProductCatalog.Find(sku)!.Goods.Goods[0].Amount),
                [],
                () => InAppManager.Buy(sku, _ => SetInfo())
            )
            {
                Product = InAppManager.GetProduct(sku),
            }),
        ]);
        SetInfo();
        ShowOnTop();
    }

    protected override void Update()
    {
        string time = GiftBoxes.IsRunning
            ? Localize("txt_end_in", EventTime.Text(GiftBoxes.Left))
            : Localize("event_over");
        if (txtTimeEnd.Value != time)
            txtTimeEnd.Value = time;
    }

    public void SetInfo()
    {
        int boxes = ItemManager.GetTotalEasterEgg();
        txtEggCurrent.Value = "x" + Number(boxes);
        box.GetOrAdd<Pulse>().Enabled = boxes > 0;
        // The position i in GiftBoxes.Stages is also the stage number under which claims are
        // stored and checked.
        stages.Show(
            ItemManager.GetEasterEggBreak(),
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

    public void ClickBreakEgg()
    {
        SoundManager.instance.PlaySoundUI(Sounds.SOUND_DAILY_START);
        if (GiftBoxes.OpenBox() is { } rewards)
            ShowRewards(rewards);
        else
            ToastManager.instance.Show(Localize("gift_boxes_none"));
    }

    void ShowRewards(RewardList? rewards)
    {
        // Claim returns null for a stage that is not reached or already claimed, and such a tap
        // changes nothing here.
        if (rewards == null)
            return;
        // The rewards are already granted at this point, so they are saved before the popup
        // appears.
        MGEncryptedData.Save(false);
        UIRewardAll.instance.Show(rewards);
        SetInfo();
    }
}
