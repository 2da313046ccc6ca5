namespace Vantorix.Game;

/// <summary>Welcomes the player among the VIPs and hands over the gift of the first level. It waits until the shop has been introduced.</summary>
public sealed class UIWelcomePaid : SingletonPopup<UIWelcomePaid>
{
    const int FirstLevel = 9, FirstVip = 1;
    const string SeenKey = "WelcomePaidSeen";

    public Image imgVip = null!;
    public GoodsView goods = null!;
    public Button btnClaim = null!;

    /// <summary>Once; who has found the gift by himself needs no welcome.</summary>
    public static bool TryShow()
    {
        if (HomeWays.Level < FirstLevel || MGEncryptedData.GetInt(SeenKey) == 1)
            return false;
        MGEncryptedData.SetInt(SeenKey, 1);
        if (VipLevels.CanClaim(FirstVip))
            Instance.Show(null, true, null);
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
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide();
    }

    /// <summary>The back key takes the gift, too.</summary>
    public override void Hide()
    {
        if (IsShowed)
            Hide(static () => VipLevels.Claim(FirstVip));
    }
}
