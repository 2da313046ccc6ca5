using System.Collections;

namespace Vantorix.Game;

/// <summary>Offers a player who keeps losing another try with a random booster or a borrowed skin.</summary>
public sealed class RetryOfferPopup : SingletonPopup<RetryOfferPopup>
{
    /// <summary>Values of <see cref="RetryGift.Booster"/>; 0 is none.</summary>
    internal const int Shield = 1;
    internal const int Bomb = 2;
    internal const int Life = 3;

    const int BoosterChancePercent = 40;
    const int MaxSkinPicks = 5;
    const int SkinsPerShip = 2;
    const int LastShip = 9;
    const int LastLevelWithoutOffer = 8;
    const int MinLossesForOffer = 3;
    const int MaxLossesForOffer = 5;

    static readonly string[] BoosterSprites = ["icons/booster-shield", "icons/booster-bomb", "icons/booster-life"];
    static readonly RewardType[] BoosterRewards = [RewardType.Shield, RewardType.BombBooster, RewardType.ExtraLife];

    public Image PrizeImage = null!;
    public GameObject QuestionMark = null!;
    public GameObject AcceptButton = null!;
    public Text OfferText = null!;

    bool isAccepted;

    internal static bool IsUsableInBattle => BattleManager.Instance.Mode.CampaignLevel > 0;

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

    /// <summary>Draws a prize and offers it. Returns a function that tells whether the popup has been closed.</summary>
    public Func<bool> PickAndShowOffer()
    {
        RetryGift.LossesSinceOffer = 0;
        ClearOffer();
        RetryGift.IsOfferOpen = true;
        AnalyticsManager.Instance.FreeRewards.ReportOffer(FreeRewardPlace.RetryBooster);
        bool isSkin = GameRandom.Range(0, 100) >= BoosterChancePercent && TryPickUnownedSkin();
        if (!isSkin)
            RetryGift.Booster = GameRandom.Range(1, BoosterSprites.Length + 1);
        OfferText.Key = RetryGift.Booster > 0 ? "txt_retry_with_booster" : "txt_retry_with_ship";
        PrizeImage.Sprite = GetPrizeSprite();
        PrizeImage.Color = Color.Black;
        Show();
        return static () => !HasInstance;
    }

    /// <summary>
    /// Moves a booster that was won, but cannot be used in a battle, into the player's stock, and returns it. An offer
    /// that was not accepted is dropped.
    /// </summary>
    internal static LoadoutBooster? MovePrizeToStock()
    {
        if (HasInstance && !Instance.isAccepted)
            ClearOffer();
        if (RetryGift.Booster == 0)
            return null;
        RewardType reward = BoosterRewards[RetryGift.Booster - 1];
        Rewards.Grant(reward, 1, TransactionSource.None, null);
        RetryGift.Booster = 0;
        return Array.Find(LoadoutBoosters.All, booster => booster.Item == reward);
    }

    static void ClearOffer()
    {
        RetryGift.Booster = 0;
        RetryGift.Ship = 0;
        RetryGift.Skin = 0;
        RetryGift.Drone = 0;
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

    static Sprite GetPrizeSprite() =>
        RetryGift.Booster > 0
            ? Sprite.Load(BoosterSprites[RetryGift.Booster - 1])
            : Sprite.Load(ShipLooks.GetSpriteName(RetryGift.Ship), ShipLooks.GetPalette(RetryGift.Skin));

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
        Hide(ResultButtons.Replay);
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }

    /// <summary>
    /// Also called by the back key, which declines the offer. Once accepted, it can no longer be closed.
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
        RetryGift.IsOfferOpen = false;
        // The popup may have been closed by something else.
        if (!isAccepted)
            ClearOffer();
        base.OnDestroy();
    }
}
