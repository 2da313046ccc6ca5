namespace Vantorix.Game;

/// <summary>Invites to a first purchase: on the second visit of a day, and on two days at most.</summary>
public static class FirstPurchase
{
    const int FirstLevel = 8, SessionOfDay = 2, MostInvitations = 2;
    const string CountKey = "CountShowFirstInapp";

    /// <summary>Nothing has been bought yet.</summary>
    public static bool IsToCome => DecodeData.Get(GAMESTATE.FIRST_BUY_INAPP) == 0;

    static bool IsDue => IsToCome && ItemManager.on_off_grateful != 0 && HomeWays.Level >= FirstLevel && ItemManager.GetDayTotalPlay() > 1 && ItemManager.GetSessionOnDay() == SessionOfDay
        && !ItemManager.isShowFirstInapp && !BestSale.IsRunning && MGEncryptedData.GetInt(CountKey) < MostInvitations;

    public static bool TryInvite()
    {
        if (!IsDue || !Offers.TryBegin())
            return false;
        ItemManager.isShowFirstInapp = true;
        MGEncryptedData.AddInt(CountKey, 1);
        UIFirstInappShow.Show();
        return true;
    }
}

/// <summary>Tells what a first purchase brings besides its goods, and leads to the shop.</summary>
public sealed class UIFirstInappShow : SingletonPopup<UIFirstInappShow>
{
    public GoodsView goods = null!;
    public Button btnShop = null!, btnClose = null!;

    public static void Show() => Instance.Show(null, true, null);

    protected override void Start()
    {
        btnClose.OnClick.Set(Hide);
        btnShop.OnClick.Set(() =>
        {
            SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
            Hide(static () => DialogShop.Show((int)ShopShelves.Tab.Crystals, true, null));
        });
        goods.Show([.. Grateful.Tiers[0].Gifts.SelectMany(static gift => PackGoods.Parse(gift).Goods)]);
    }
}
