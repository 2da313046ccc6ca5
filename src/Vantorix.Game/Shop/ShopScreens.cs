namespace Vantorix.Game;

// The shop's screens, as other features open them.

[Unbuilt("the offer of a subscription")]
public partial class UiSubscription : Component
{
    public static void Show(SubscriptionState kind, Action? callback) => callback?.Invoke();
}

[Unbuilt("the three-day starter pack")]
public partial class UIStarterPack3Day : Component
{
    public static void Show(Action? callback = null) => callback?.Invoke();
}

[Unbuilt("the thanks for a first purchase")]
public partial class UIWelcomePaid : Component
{
    public static void Show(bool getVip, bool getSkin, int getCrystals, bool showAtChooseLevel)
    {
        if (showAtChooseLevel)
            UICustomItem.Instance.Show(false);
    }
}

[Unbuilt("flash sales")]
public partial class FlashSaleManager : Component
{
    /// <summary>The skin whose pieces are on offer.</summary>
    public static SkinMatrixSale currentSkinFlash;

    public static void ShowCrystalFlashSale(int crystal, bool isShowNow) { }
}

[Unbuilt("the choice of sale packs by what the player lacks")]
public static partial class SalePackRecommender
{
    public static SalePackType GetRecommendSalePack() => SalePackType.OfferPack;
}
