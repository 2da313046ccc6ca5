namespace Vantorix.Game;

/// <summary>
/// Welcomes a new VIP and grants the gift of the first level. It waits until the shop has been introduced.
/// </summary>
public sealed class UIWelcomePaid : SingletonPopup<UIWelcomePaid>
{
    const int FirstLevel = 9;
    const int FirstVip = 1;
    const string SeenKey = "WelcomePaidSeen";

    public Image imgVip = null!;
    public GoodsView goods = null!;
    public Button btnClaim = null!;

    /// <summary>Shows the welcome once, and only if the gift has not been claimed yet.</summary>
    public static bool TryShow()
    {
        if (HomeEntries.Level < FirstLevel || MGEncryptedData.GetInt(SeenKey) == 1)
            return false;
        MGEncryptedData.SetInt(SeenKey, 1);
        if (VipLevels.CanClaim(FirstVip))
            Instance.ShowOnTop();
        return hasInstance;
    }

    protected override void Start()
    {
        imgVip.Sprite = Sprite.Load("icons/vip-" + Math.Max(FirstVip, ItemManager.vip));
        goods.Show(VipLevels.GiftOf(FirstVip).Goods);
        btnClaim.OnClick.Set(ClickClaim);
    }

    void ClickClaim()
    {
        SoundManager.PlayClick();
        Hide();
    }

    /// <summary>The back key claims the gift, too.</summary>
    public override void Hide()
    {
        if (IsShowed)
            Hide(static () => VipLevels.Claim(FirstVip));
    }
}
