namespace Vantorix.Game;

/// <summary>Thanks for the first purchase: three rows of gifts, one of each.</summary>
public sealed class UIGrateful : SingletonPopup<UIGrateful>
{
    public List<GratefulTier> tiers = [];
    public Text txtTime = null!;
    public Button btnClose = null!;

    public static void Show()
    {
        Grateful.Begin();
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_DAILY_SUCCESS, isOneShot: true);
        Instance.Show(null, true, null);
    }

    protected override void Start()
    {
        btnClose.OnClick.Set(Hide);
        for (int tier = 0; tier < tiers.Count; tier++)
            tiers[tier].Bind(tier);
    }

    protected override void Update()
    {
        TimeSpan left = (Grateful.Ends ?? default) - TimeFromToGoogle.Instance.Now;
        txtTime.Value = UIOffer.TimeText(left);
        if (left <= TimeSpan.Zero)
            Hide();
    }
}

/// <summary>Three gifts, of which one can be taken.</summary>
public sealed class GratefulTier : Component
{
    public List<Button> gifts = [];
    public Text txtState = null!;

    int tier;

    public void Bind(int tier)
    {
        this.tier = tier;
        for (int i = 0; i < gifts.Count; i++)
        {
            int gift = i;
            gifts[i].GameObject.Get<GoodsView>()!.Show(PackGoods.Parse(Grateful.Tiers[tier].Gifts[i]).Goods);
            gifts[i].OnClick.Set(() => Grateful.Claim(tier, gift));
        }
    }

    protected override void Update()
    {
        LocalizationManager texts = LocalizationManager.Instance;
        txtState.Value = Grateful.IsClaimed(tier) ? texts.GetLocalizedValue("txt_claimed")
            : Grateful.CanClaim(tier) ? texts.GetLocalizedValue("txt_choose_gift")
            : texts.GetLocalizedValue("grateful_more", Grateful.Tiers[tier].Points - Grateful.Points);
        foreach (Button gift in gifts)
            gift.Interactable = Grateful.CanClaim(tier);
    }
}
