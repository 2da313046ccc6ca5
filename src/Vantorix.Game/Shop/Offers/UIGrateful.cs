/*
 * Presents the tiers of Grateful, each with gifts to choose from, under a common countdown. Show
 * begins the offer and opens the popup, and Start binds each GratefulTier to its index. The tiers
 * keep no state but that index: they ask Grateful in every Update whether they are claimed,
 * claimable or locked.
 */
namespace Vantorix.Game;

/// <summary>Shows the gifts after the first purchase: three tiers, with one gift to choose from each.</summary>
public sealed class UIGrateful : SingletonPopup<UIGrateful>
{
    public List<GratefulTier> tiers = [];
    public Text txtTime = null!;
    public Button btnClose = null!;

    public static void Show()
    {
        // Runs before the popup opens, because Update needs an end time to count down to.
        Grateful.Begin();
        SoundManager.instance.PlaySoundUI(Sounds.SOUND_DAILY_SUCCESS, isOneShot: true);
        Instance.ShowOnTop();
    }

    protected override void Start()
    {
        btnClose.OnClick.Set(Hide);
        for (int tier = 0; tier < tiers.Count; tier++)
            tiers[tier].Bind(tier);
    }

    protected override void Update()
    {
        // Without an end time, default stands for the earliest possible date. The difference is
        // then negative, and the popup closes.
        TimeSpan left = (Grateful.Ends ?? default) - TrustedTime.Instance.Now;
        txtTime.Value = UIOffer.TimeText(left);
        if (left <= TimeSpan.Zero)
            Hide();
    }
}

/// <summary>A tier of three gifts, of which the player can choose one.</summary>
public sealed class GratefulTier : Component
{
    const float LockedAlpha = 0.4f;

    public List<Button> gifts = [];
    public Text txtState = null!;

    /// <summary>
    /// Index into Grateful.Tiers, set by Bind. The click handlers and Update use it.
    /// </summary>
    int tier;

    public void Bind(int tier)
    {
        this.tier = tier;
        for (int i = 0; i < gifts.Count; i++)
        {
            // A copy per pass: handlers that captured the loop variable would all receive its
            // value after the loop.
            int gift = i;
            GoodsView view = gifts[i].GameObject.Get<GoodsView>()!;
            view.Show(PackGoods.Parse(Grateful.Tiers[tier].Gifts[i]).Goods);
            view.SetClickAction(() => Press(gift));
            gifts[i].OnClick.Set(() => Press(gift));
        }
    }

    /// <summary>Further purchases unlock the next tier, so a tap on a locked one opens the shop.</summary>
    void Press(int gift)
    {
        SoundManager.PlayClick();
        // Only an unclaimed tier that cannot be claimed leads to the shop. A tap on a claimed tier
        // does nothing beyond the click sound.
        if (Grateful.CanClaim(tier))
            Grateful.Claim(tier, gift);
        else if (!Grateful.IsClaimed(tier))
            DialogShop.Show((int)ShopShelves.Tab.Crystals, true, null);
    }

    protected override void Update()
    {
        txtState.Value = StateText();
        float alpha = Grateful.CanClaim(tier) ? 1 : LockedAlpha;
        foreach (Button gift in gifts)
            gift.GameObject.GetOrAdd<CanvasGroup>().Alpha = alpha;
    }

    string StateText()
    {
        LocalizationManager texts = LocalizationManager.Instance;
        // This check precedes CanClaim so that a claimed tier never falls through to the missing
        // points. Those are the tier's threshold minus the points earned, so 15 needed and 6
        // earned show 9.
        if (Grateful.IsClaimed(tier))
            return texts.GetLocalizedValue("txt_claimed");
        if (Grateful.CanClaim(tier))
            return texts.GetLocalizedValue("txt_choose_gift");
        return texts.GetLocalizedValue("grateful_more", Grateful.Tiers[tier].Points - Grateful.Points);
    }
}
