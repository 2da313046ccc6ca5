namespace Vantorix.Game;

/// <summary>Welcomes the player as a VIP, and grants the gift of the first VIP level.</summary>
public sealed class VipWelcomePopup : SingletonPopup<VipWelcomePopup>
{
    /// <summary>The campaign level at which the welcome comes. By then, the shop has been introduced.</summary>
    const int UnlockLevel = 9;
    const int FirstVip = 1;
    const string SeenKey = "WelcomePaidSeen";

    public Image VipIcon = null!;
    public GoodsView GiftView = null!;
    public Button ClaimButton = null!;

    /// <summary>
    /// Shows the welcome once, and only if the gift has not been claimed yet. Returns whether the popup has been
    /// opened.
    /// </summary>
    public static bool TryShow()
    {
        if (HomeEntries.HighestOpenLevel < UnlockLevel || SaveData.GetInt(SeenKey) == 1)
            return false;
        SaveData.SetInt(SeenKey, 1);
        if (VipGifts.CanClaim(FirstVip))
            Instance.ShowOnTop();
        return HasInstance;
    }

    protected override void Start()
    {
        VipIcon.Sprite = Sprite.Load("icons/vip-" + Math.Max(FirstVip, VipStatus.Level));
        GiftView.Show(VipGifts.GetGift(FirstVip).Items);
        ClaimButton.Clicked.SetOnlyListener(ClickClaim);
    }

    void ClickClaim()
    {
        SoundManager.PlayClick();
        Hide();
    }

    /// <summary>The back key claims the gift, too.</summary>
    public override void Hide()
    {
        if (IsShown)
            Hide(static () => VipGifts.Claim(FirstVip));
    }
}
