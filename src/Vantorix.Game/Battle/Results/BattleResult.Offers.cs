using System.Collections;

namespace Vantorix.Game;

// The offers beside the result: doubled gold, and at most one other that opens when it is clicked. The player can
// ignore both and go on.
public sealed partial class BattleResult
{
    const float ButtonsDelay = 1.1f;
    const int LastLevelWithoutOffer = 5;

    /// <summary>Opens the other offer.</summary>
    public Button OfferButton = null!;
    public Image OfferImage = null!;
    public Text OfferNameText = null!;

    IEnumerator ShowOffersAndButtons()
    {
        BattleScreen screen = BattleScreen.Instance!;
        if (IsWon)
            GameSession.LossesSinceRetryOffer = 0;
        Buttons.Alpha = 0;
        Buttons.Interactable = false;
        screen.IsResultLocked = true;
        yield return Wait.RealSeconds(ButtonsDelay);
        if (ShouldOfferDoubledGold)
            screen.DoubleGoldOffer?.Show();
        if (FindDueOffer(screen) is var (picture, name, open))
            ShowOffer(picture, name, open);
        Buttons.Interactable = true;
        screen.IsResultLocked = false;
        Buttons.TweenAlpha(1, 0.35f).RunWhilePaused();
        HighlightHelp();
        SmallNewsCard.ShowBelow(Transform);
        if (screen.HasPressedBack)
            screen.ClickHome();
    }

    /// <summary>Shows an offer. Once it is opened, a waiting spin of the bonus wheel takes its place.</summary>
    void ShowOffer(Sprite? picture, string nameKey, Action open)
    {
        bool isWheel = open == OpenBonusWheel;
        OfferImage.Sprite = picture;
        OfferNameText.Key = nameKey;
        OfferButton.GameObject.SetActive(true);
        OfferButton.Transform.LocalScale = Vector2.Zero;
        OfferButton.Transform.TweenScale(1, 0.45f).Ease(Ease.OutBack).RunWhilePaused();
        OfferButton.OnClick.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            OfferButton.GameObject.SetActive(false);
            open();
            if (!isWheel && BattleWheelPopup.EarnedTurns > 0 && BattleWheelPopup.ShouldOffer)
                ShowOffer(Sprite.Load("icons/wheel"), "gacha_wheel", OpenBonusWheel);
        });
    }

    static readonly Action OpenBonusWheel = static () => BattleWheelPopup.Show(null);

    /// <summary>Returns the first offer that is due, or null.</summary>
    (Sprite? Picture, string NameKey, Action Open)? FindDueOffer(BattleScreen screen)
    {
        BattleManager battle = BattleManager.Instance;
        int campaignLevel = BattleManager.PlayedLevel;
        if (battle.Mode is CampaignMode && campaignLevel > 0)
        {
            // Comes before the gifts: it is only due at every seventh defeat, and they are due again after the next.
            int ship = ShipRecommender.CountResultAndRecommendShip(
                campaignLevel,
                BattleManager.CampaignDifficultyIndex,
                IsWon
            );
            if (ship > 0)
                return ShipOffer(ship, () => ShipRecommendationPopup.Instance.RecommendForLevel(ship, 0, null));
        }
        if (IsWon && battle.IsCampaign && screen.FrozenGift is { } gift)
        {
            int giftLevel = FrozenGiftPanel.FindUnopenedGiftLevel(AchievementManager.CampaignLevelsWon);
            if (giftLevel > 0)
                return (Sprite.Load("icons/chest-frozen"), "frozen_title", () => gift.ShowFor(giftLevel));
        }
        if (!IsWon && RetryOfferPopup.IsDueAfterDefeat())
            return (Sprite.Load("icons/gift"), "btn_free", static () => RetryOfferPopup.Instance.DrawAndShowOffer());
        if (BattleWheelPopup.ShouldOffer)
            return (Sprite.Load("icons/wheel"), "gacha_wheel", OpenBonusWheel);
        int newShip = IsWon ? ShipRecommender.FindAffordableNewShip() : 0;
        if (newShip > 0)
            return ShipOffer(newShip, () => ShipRecommendationPopup.Instance.OfferNewShip(newShip));
        if (IsWon && MatrixOfferPopup.DrawPack() is { } pack)
            return (Sprite.Load("icons/piece"), "home_offers", () => MatrixOfferPopup.Instance.ShowOffer(pack));
        if (!IsWon && battle.Mode is (CampaignMode or EndlessMode) && ResultOffers.NextOffer() is { } offer)
            return (Sprite.Load(offer.Picture), "home_offers", offer.Open);
        return null;
    }

    static (Sprite? Picture, string NameKey, Action Open) ShipOffer(int ship, Action open) =>
        (Sprite.Load(ShipLooks.SpriteOf(ship)), "pack_ship", open);

    /// <summary>Whether doubled gold is offered. Beginners do not get the offer.</summary>
    static bool ShouldOfferDoubledGold =>
        BattleManager.Instance.Mode.HasGoldReward
        && (
            !BattleManager.Instance.IsCampaign
            || ProtectedData.Get(SaveKeys.CampaignLevel) > LastLevelWithoutOffer
            || BattleManager.CampaignDifficulty != CampaignDifficulty.Medium
        );

    /// <summary>
    /// After a defeat, highlights the button that leads to help: "Again" if the loadout recommends something, otherwise
    /// the hangar, where a ship can be upgraded.
    /// </summary>
    void HighlightHelp()
    {
        bool hasNews = PrepareHangar();
        // A gift taken here may pay for an upgrade, so check again after each popup.
        HangarButton.GetOrAdd<RefreshWhenUncovered>().Refresh = () =>
        {
            bool hasShipBeenOffered = GameSession.ShipToShowInHangar != 0;
            if (!hasShipBeenOffered)
                PrepareHangar();
            HangarButton.Get<HangarRedDot>()!.Show();
        };
        if (IsWon)
            return;
        if (AvailableHelp != null)
            Highlight(Buttons.Transform.Find("Replay")!.GameObject);
        else if (hasNews)
            Highlight(HangarButton);

        static void Highlight(GameObject button) => button.Add<Pulse>().MaxScale = 0.08f;
    }

    /// <summary>
    /// Lets the hangar open at the ship that the remark recommends, or else at what is new there. Returns false if
    /// there is nothing new.
    /// </summary>
    bool PrepareHangar()
    {
        const int NewTarget = 1;
        bool hasNews = HangarButton.IsActiveItself && HangarRedDot.CountNewsAndChooseTarget() > 0;
        if (hasNews)
            GameSession.HangarTargetState = NewTarget;
        if (!IsWon && Advice is { } advice && RemarkText.Value.EndsWith(advice.Text, StringComparison.Ordinal))
        {
            GameSession.RedDotShip = advice.Ship;
            GameSession.RedDotDrone = 0;
            GameSession.HangarTargetState = NewTarget;
        }
        return hasNews;
    }
}
