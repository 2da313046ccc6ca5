namespace Vantorix.Game;

/// <summary>Invites the player to a first purchase, in the second session of a day and twice at most.</summary>
public static class FirstPurchase
{
    const int FirstLevel = 8;
    const int SessionOfDay = 2;
    const int MaxInvitations = 2;
    const string CountKey = "CountShowFirstInapp";

    /// <summary>Whether the player has not bought anything yet.</summary>
    public static bool IsPending => DecodeData.Get(SaveKeys.FIRST_BUY_INAPP) == 0;

    static bool IsDue =>
        IsPending
        && ItemManager.on_off_grateful != 0
        && HomeEntries.Level >= FirstLevel
        && ItemManager.GetDayTotalPlay() > 1
        && ItemManager.GetSessionOnDay() == SessionOfDay
        && !ItemManager.isShowFirstInapp
        && !BestSale.IsRunning
        && MGEncryptedData.GetInt(CountKey) < MaxInvitations;

    public static bool TryInvite()
    {
        if (!IsDue || !OfferPacing.TryStartOffer())
            return false;
        ItemManager.isShowFirstInapp = true;
        MGEncryptedData.AddInt(CountKey, 1);
        UIFirstInappShow.Show();
        return true;
    }
}

/// <summary>Shows what a first purchase brings besides its goods, with a button to the shop.</summary>
public sealed class UIFirstInappShow : SingletonPopup<UIFirstInappShow>
{
    public GoodsView goods = null!;
    public Button btnShop = null!;
    public Button btnClose = null!;

    public static void Show() => Instance.ShowOnTop();

    protected override void Start()
    {
        btnClose.OnClick.Set(Hide);
        btnShop.OnClick.Set(() =>
        {
            SoundManager.PlayClick();
            Hide(static () => DialogShop.Show((int)ShopShelves.Tab.Crystals, true, null));
        });
        goods.Show([.. Grateful.Tiers[0].Gifts.SelectMany(static gift => PackGoods.Parse(gift).Goods)]);
    }
}
