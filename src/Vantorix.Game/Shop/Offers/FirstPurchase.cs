namespace Vantorix.Game;

/// <summary>Invites the player to a first purchase, in the second session of a day and twice at most.</summary>
public static class FirstPurchase
{
    const int UnlockLevel = 8;
    const int InvitationSession = 2;
    const int MaxInvitations = 2;
    const string InvitationCountKey = "CountShowFirstInapp";

    /// <summary>Whether the player has not bought anything yet.</summary>
    public static bool IsPending => ProtectedData.Get(SaveKeys.FirstPurchaseState) == 0;

    static bool ShouldInvite =>
        IsPending
        && OperatorSettings.ThankYouOfferSwitch != 0
        && HomeEntries.HighestOpenLevel >= UnlockLevel
        && PlayHistory.GetDaysPlayed() > 1
        && PlayHistory.GetSessionsToday() == InvitationSession
        && !SessionNotices.HasShownFirstPurchaseOffer
        && !BestSale.IsRunning
        && SaveData.GetInt(InvitationCountKey) < MaxInvitations;

    public static bool TryInvite()
    {
        if (!ShouldInvite || !OfferPacing.TryStartOffer())
            return false;
        SessionNotices.HasShownFirstPurchaseOffer = true;
        SaveData.AddInt(InvitationCountKey, 1);
        FirstPurchasePopup.Show();
        return true;
    }
}

/// <summary>Shows what a first purchase brings besides its goods, with a button to the shop.</summary>
public sealed class FirstPurchasePopup : SingletonPopup<FirstPurchasePopup>
{
    public GoodsView Goods = null!;
    public Button ShopButton = null!;
    public Button CloseButton = null!;

    public static void Show() => Instance.ShowOnTop();

    protected override void Start()
    {
        CloseButton.Clicked.SetOnlyListener(Hide);
        ShopButton.Clicked.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            Hide(static () => ShopPopup.Show(ShopContents.Tab.Crystals));
        });
        Goods.Show([.. ThankYouGifts.Tiers[0].Gifts.SelectMany(static gift => PackContents.Parse(gift).Items)]);
    }
}
