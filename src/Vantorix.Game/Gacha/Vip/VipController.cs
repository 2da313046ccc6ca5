/*
 * Shows one VIP level per page, with the progress towards it, its benefits and its gift. Enter
 * leads here from a popup and loads the scene from the callback of HideAllPopup. Start only picks
 * the page; Update calls Fill whenever the stored points differ from those last drawn. TurnPage
 * and Claim call Fill themselves, because a new page or a claimed gift need not change the points.
 */
namespace Vantorix.Game;

/// <summary>The VIP screen: a page for each level, with its one-time gift and its permanent benefits.</summary>
public sealed class VipController : Component
{
    public Image imgVip = null!;
    public Image imgProgress = null!;
    public Text txtTitle = null!;
    public Text txtProgress = null!;
    public Text txtNeeds = null!;
    public Text txtBenefits = null!;
    public Button btnNext = null!;
    public Button btnBack = null!;
    public Button btnClaim = null!;
    public Button btnShop = null!;
    public Button btnHome = null!;
    public GoodsView gift = null!;
    public GameObject done = null!;

    const string SceneName = "Vip";

    int page;
    /// <summary>
    /// No total of zero or more equals -1, so the first Update fills the page.
    /// </summary>
    int shownPoints = -1;

    /// <summary>Closes the popup and opens the VIP screen, unless a battle is running or a wheel is turning.</summary>
    /// <param name="reopen">Reopens the popup when the player returns.</param>
    public static void Enter(BasePopup popup, Action? reopen = null)
    {
        SoundManager.PlayClick();
        if (UIGameplay.instance.IsAlive() || (HomeController.instanceExists && HomeController.Instance.isSpinning))
            return;
        // The VIP screen is already underneath, so closing the popups is enough to return to it.
        if (Scenes.Active == SceneName)
        {
            PopupManager.Instance.HideAllPopup();
            return;
        }
        // Cleared before leaving, so that code guarded by this flag, such as
        // SpinController.OnDestroy, leaves the home controller alone.
        ItemManager.isHome = false;
        popup.HideUntilReturn(
            static () => PopupManager.Instance.HideAllPopup(static () => WaitScene.LoadScene(SceneName)),
            reopen ?? (static () => { })
        );
    }

    protected override void Start()
    {
        SoundManager.Instance.PlayMenuMusicBg();
        btnNext.OnClick.Set(() => TurnPage(1));
        btnBack.OnClick.Set(() => TurnPage(-1));
        btnClaim.OnClick.Set(Claim);
        btnShop.OnClick.Set(static () => DialogShop.Show((int)ShopShelves.Tab.Crystals, true, null));
        btnHome.OnClick.Set(static () =>
        {
            SoundManager.PlayClick();
            SceneHistory.GoBack();
        });
        page = VipLevels.PageToOpen;
        WaitScene.HideLoading();
    }

    /// <summary>Points can come while the screen is open.</summary>
    protected override void Update()
    {
        if (shownPoints != DecodeData.Get(SaveKeys.VIP_POINT))
            Fill();
    }

    void TurnPage(int by)
    {
        SoundManager.PlayClick();
        page = Math.Clamp(page + by, 1, VipLevels.Last);
        Fill();
    }

    void Claim()
    {
        VipLevels.Claim(page);
        // Moves on to another gift that can be claimed; if there is none, the page stays and shows
        // its gift as claimed.
        if (VipLevels.HasUnclaimedGift)
            page = VipLevels.PageToOpen;
        Fill();
    }

    void Fill()
    {
        LocalizationManager texts = LocalizationManager.Instance;
        shownPoints = DecodeData.Get(SaveKeys.VIP_POINT);
        int level = DecodeData.Get(SaveKeys.VIP);
        int needed = ItemManager.PointsForVipLevel(page);
        imgVip.Sprite = Sprite.Load("icons/vip-" + page);
        txtTitle.Value = texts.GetLocalizedValue("msg_vip_feature", page);
        txtBenefits.Value = string.Join("\n", VipBenefits.Of(page).Select(static line => "• " + line));
        // The cast avoids integer division, which would give 0 for 50 of 100 points. Both minimums
        // cap a surplus: 150 of 100 points fills the bar and reads 100 / 100.
        imgProgress.Fill = Math.Min(1, (float)shownPoints / needed);
        txtProgress.Value = $"{Number(Math.Min(shownPoints, needed))} / {Number(needed)}";
        txtNeeds.Value =
            page > level
                ? texts.GetLocalizedValue("msg_you_need_more_vip_point", Number(needed - shownPoints), page)
                : "";
        gift.Show(VipLevels.GiftOf(page).Goods, VipLevels.IsClaimed(page));
        // A claimed gift swaps the button for the done mark; one that cannot be claimed yet keeps
        // the button visible but disabled.
        btnClaim.GameObject.SetActive(!VipLevels.IsClaimed(page));
        btnClaim.Interactable = VipLevels.CanClaim(page);
        done.SetActive(VipLevels.IsClaimed(page));
        btnBack.GameObject.SetActive(page > 1);
        btnNext.GameObject.SetActive(page < VipLevels.Last);
    }
}
