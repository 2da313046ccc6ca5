/*
 * Lets the player pick one gift per tier while a countdown runs. Show starts the offer and opens
 * the popup, and Start gives each ThankYouGiftTier its index. From then on the tiers read their
 * state from ThankYouGifts in every Update, so a claim or new points appear without a refresh
 * call.
 */
namespace Vantorix.Game;

/// <summary>Shows the gifts after the first purchase: three tiers, with one gift to choose from each.</summary>
public sealed class ThankYouGiftsPopup : SingletonPopup<ThankYouGiftsPopup>
{
    public List<ThankYouGiftTier> Tiers = [];
    public Text CountdownText = null!;
    public Button CloseButton = null!;

    public static void Show()
    {
        // Must come before the popup opens: without a started offer EndTime is null, Update takes
        // the time left as zero and closes the popup. Later calls leave the running countdown as
        // it is.
        ThankYouGifts.StartOffer();
        SoundManager.Instance.PlayInterfaceSound(Sounds.RewardClaim, isOneShot: true);
        Instance.ShowOnTop();
    }

    protected override void Start()
    {
        CloseButton.Clicked.SetOnlyListener(Hide);
        for (int i = 0; i < Tiers.Count; i++)
            Tiers[i].ShowTier(i);
    }

    protected override void Update()
    {
        TimeSpan left = ThankYouGifts.EndTime is { } endTime ? endTime - TrustedTime.Instance.Now : TimeSpan.Zero;
        CountdownText.Value = OfferPopup.FormatTimeLeft(left);
        if (left <= TimeSpan.Zero)
            Hide();
    }
}

/// <summary>A tier of three gifts, of which the player can choose one.</summary>
public sealed class ThankYouGiftTier : Component
{
    const float LockedAlpha = 0.4f;

    public List<Button> GiftButtons = [];
    public Text StateText = null!;

    int tier;

    public void ShowTier(int tier)
    {
        this.tier = tier;
        for (int i = 0; i < GiftButtons.Count; i++)
        {
            // The handlers need their own copy, because they would share the loop variable and all
            // see its final value.
            int gift = i;
            GoodsView view = GiftButtons[i].GameObject.Get<GoodsView>()!;
            view.Show(PackContents.Parse(ThankYouGifts.Tiers[tier].Gifts[i]).Items);
            view.SetClickAction(() => ClaimOrOpenShop(gift));
            GiftButtons[i].Clicked.SetOnlyListener(() => ClaimOrOpenShop(gift));
        }
    }

    /// <summary>Further purchases unlock the next tier, so a tap on a locked one opens the shop.</summary>
    void ClaimOrOpenShop(int gift)
    {
        SoundManager.PlayClick();
        // Three cases: a claimable tier grants the gift, a claimed one only clicks, and one that
        // is neither leads to the shop.
        if (ThankYouGifts.CanClaim(tier))
            ThankYouGifts.Claim(tier, gift);
        else if (!ThankYouGifts.IsClaimed(tier))
            ShopPopup.Show(ShopContents.Tab.Crystals);
    }

    protected override void Update()
    {
        StateText.Value = DescribeState();
        // Claimed tiers are dimmed like locked ones, since CanClaim is false for both.
        float alpha = ThankYouGifts.CanClaim(tier) ? 1 : LockedAlpha;
        foreach (Button gift in GiftButtons)
            gift.GameObject.GetOrAdd<ControlGroup>().Alpha = alpha;
    }

    string DescribeState()
    {
        LocalizationManager texts = LocalizationManager.Instance;
        // Has to be checked first, because CanClaim is also false for a claimed tier, which would
        // then show missing points. For an unclaimed tier that needs 5 points, 3 earned points
        // leave 2 to show.
        if (ThankYouGifts.IsClaimed(tier))
            return texts.GetText("thank_you_gifts_claimed");
        if (ThankYouGifts.CanClaim(tier))
            return texts.GetText("thank_you_gifts_choose");
        return texts.GetText(
            "thank_you_gifts_missing_points",
            ThankYouGifts.Tiers[tier].Points - ThankYouGifts.EarnedPoints
        );
    }
}
