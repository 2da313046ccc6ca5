using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Offers a player who keeps losing another try with a random booster or a borrowed skin. The prize is kept in
/// <see cref="RetryGift"/>.
/// </summary>
public sealed class RetryOfferPopup : SingletonPopup<RetryOfferPopup>
{
    const int BoosterChancePercent = 40;
    const int MaxSkinPicks = 5;
    const int SkinsPerShip = 2;
    const int LastShip = 9;
    const int LastLevelWithoutOffer = 8;
    const int MinLossesForOffer = 3;
    const int MaxLossesForOffer = 5;

    /// <param name="Item">What the player gets instead if the booster cannot be used at once.</param>
    sealed record BoosterPrize(RetryBooster Booster, string Picture, RewardType Item);

    static readonly BoosterPrize[] BoosterPrizes =
    [
        new(RetryBooster.Shield, "icons/booster-shield", RewardType.Shield),
        new(RetryBooster.Bomb, "icons/booster-bomb", RewardType.BombBooster),
        new(RetryBooster.ExtraLife, "icons/booster-life", RewardType.ExtraLife),
    ];

    public Image PrizeImage = null!;
    public GameObject QuestionMark = null!;
    public GameObject AcceptButton = null!;
    public Text OfferText = null!;

    /// <summary>Whether the prize belongs to the player. Until then, it is lost when the popup closes.</summary>
    bool isAccepted;

    internal static bool IsUsableInBattle => BattleManager.Instance.Mode.CampaignLevel > 0;

    static BoosterPrize? OfferedBooster =>
        Array.Find(BoosterPrizes, static prize => prize.Booster == RetryGift.Booster);

    /// <summary>
    /// Returns whether the offer is due, which takes three to five campaign defeats in a row. Each call counts as a
    /// defeat.
    /// </summary>
    public static bool CountDefeatAndRollOffer()
    {
        if (!IsUsableInBattle || ProtectedData.Get(SaveKeys.CampaignLevel) <= LastLevelWithoutOffer)
            return false;
        RetryGift.LossesSinceOffer++;
        int requiredLosses = GameRandom.Range(MinLossesForOffer, MaxLossesForOffer + 1);
        return RetryGift.LossesSinceOffer >= requiredLosses && FreeRewards.AreEnabled();
    }

    /// <summary>Draws a prize and offers it.</summary>
    public void PickAndShowOffer()
    {
        RetryGift.LossesSinceOffer = 0;
        ClearOffer();
        AnalyticsManager.Instance.FreeRewards.ReportOffer(FreeRewardPlace.RetryBooster);
        bool isSkin = GameRandom.Range(0, 100) >= BoosterChancePercent && TryPickUnownedSkin();
        if (!isSkin)
            RetryGift.Booster = GameRandom.Pick(BoosterPrizes).Booster;
        OfferText.Key = isSkin ? "txt_retry_with_ship" : "txt_retry_with_booster";
        PrizeImage.Sprite = OfferedBooster is { } booster
            ? Sprite.Load(booster.Picture)
            : Sprite.Load(ShipLooks.GetSpriteName(RetryGift.Ship), ShipLooks.GetPalette(RetryGift.Skin));
        PrizeImage.Color = Color.Black;
        Show();
    }

    /// <summary>
    /// Offers a skin that the player does not own, for a ship that is available. Returns false if none was found.
    /// </summary>
    static bool TryPickUnownedSkin()
    {
        int[] ships = [.. Enumerable.Range(1, LastShip).Where(Ships.IsAvailable)];
        for (int attempt = 0; attempt < MaxSkinPicks && ships.Length > 0; attempt++)
        {
            int ship = ships[GameRandom.Range(0, ships.Length)];
            int skin = GameRandom.Range(1, SkinsPerShip + 1);
            if (Game.Skins.IsOwned(ship, skin))
                continue;
            RetryGift.Ship = ship;
            RetryGift.Skin = skin;
            return true;
        }
        return false;
    }

    /// <summary>
    /// Moves a booster that was won, but cannot be used in a battle, into the player's stock, and returns it. An offer
    /// that was not accepted is dropped.
    /// </summary>
    internal static LoadoutBooster? MovePrizeToStock()
    {
        if (HasInstance && !Instance.isAccepted)
            ClearOffer();
        if (OfferedBooster is not { } prize)
            return null;
        Rewards.Grant(prize.Item, 1, TransactionSource.None, null);
        RetryGift.Booster = RetryBooster.None;
        return LoadoutBoosters.Find(prize.Item);
    }

    static void ClearOffer()
    {
        RetryGift.Booster = RetryBooster.None;
        RetryGift.Ship = 0;
        RetryGift.Skin = 0;
    }

    public void ClickAccept()
    {
        SoundManager.PlayClick();
        if (!isAccepted)
            FreeRewards.GrantIfEnabled(RevealPrizeAndRestart(), FreeRewardPlace.RetryBooster);
    }

    /// <summary>Reveals the prize, and restarts the level with it.</summary>
    IEnumerator RevealPrizeAndRestart()
    {
        if (!this.Exists())
            yield break;
        isAccepted = true;
        AcceptButton.SetActive(false);
        PrizeImage.Transform.ShakeRotation(1, 16, 14).RunWhilePaused();
        yield return Wait.RealSeconds(1);
        QuestionMark.SetActive(false);
        PrizeImage.Color = Color.White;
        PrizeImage.Transform.BounceScale(new Vector2(0.35f), 0.6f, 3).RunWhilePaused();
        SoundManager.Instance.PlayInterfaceSound(Sounds.RewardClaim);
        yield return Wait.RealSeconds(1.1f);
        Hide(whenHidden: ResultButtons.Replay);
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }

    /// <summary>
    /// Declines the offer. The back key calls this, too. It does nothing once the offer is accepted, because the level
    /// is about to restart.
    /// </summary>
    public override void Hide()
    {
        if (isAccepted)
            return;
        ClearOffer();
        base.Hide();
    }

    protected override void OnDestroy()
    {
        // The popup may have been closed by something else.
        if (!isAccepted)
            ClearOffer();
        base.OnDestroy();
    }
}
