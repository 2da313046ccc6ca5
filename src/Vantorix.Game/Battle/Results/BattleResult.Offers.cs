using System.Collections;

namespace Vantorix.Game;

// The offers beside the result: doubled gold, and at most one other that opens when it is clicked. The player can
// ignore both and go on.
public sealed partial class BattleResult
{
    const float ButtonsDelay = 1.1f;
    const int LastLevelWithoutOffer = 5;

    /// <summary>The other offer, with its picture and name.</summary>
    public Button OfferButton = null!;
    public Image OfferImage = null!;
    public Text OfferNameText = null!;

    IEnumerator ShowOffersAndButtons()
    {
        BattleScreen screen = BattleScreen.Instance!;
        if (IsWon)
            PlayerState.LossesSinceRetryOffer = 0;
        Buttons.Alpha = 0;
        Buttons.Interactable = false;
        screen.IsResultLocked = true;
        yield return Wait.RealSeconds(ButtonsDelay);
        if (ShouldOfferDoubledGold)
            screen.DoubleGoldOffer?.Show();
        ShowOffer(screen);
        Buttons.Interactable = true;
        screen.IsResultLocked = false;
        Buttons.TweenAlpha(1, 0.35f).RunWhilePaused();
        HighlightHelp();
        SmallNewsCard.ShowBelow(Transform);
        if (screen.HasPressedBack)
            screen.ClickHome();
    }

    void ShowOffer(BattleScreen screen)
    {
        if (FindDueOffer(screen) is { } extra)
            ShowOffer(extra.Picture, extra.Name, extra.Open);
    }

    /// <summary>Shows an offer. Once it is opened, a waiting spin of the bonus wheel takes its place.</summary>
    void ShowOffer(Sprite? picture, string name, Action open)
    {
        bool isWheel = open == OpenBonusWheel;
        OfferImage.Sprite = picture;
        OfferNameText.Key = name;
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

    /// <summary>Returns the first offer that is due, or null. The name is a text key.</summary>
    (Sprite? Picture, string Name, Action Open)? FindDueOffer(BattleScreen screen)
    {
        BattleManager battle = BattleManager.Instance;
        int campaignLevel = BattleManager.PlayedLevel;
        if (battle.Mode is CampaignMode && campaignLevel > 0)
        {
            // Comes only at every seventh defeat, so it takes precedence over the gifts, which are due again after the
            // next one.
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
        if (IsWon && ShipRecommender.FindAffordableNewShip() is > 0 and var affordableShip)
            return ShipOffer(affordableShip, () => ShipRecommendationPopup.Instance.OfferNewShip(affordableShip));
        if (IsWon && MatrixOfferPopup.DrawPack() is { } pack)
            return (Sprite.Load("icons/piece"), "home_offers", () => MatrixOfferPopup.Instance.ShowOffer(pack));
        if (!IsWon && battle.Mode is (CampaignMode or EndlessMode) && ResultOffers.NextOffer() is { } offer)
            return (Sprite.Load(offer.Picture), "home_offers", offer.Open);
        return null;
    }

    static (Sprite? Picture, string Name, Action Open) ShipOffer(int ship, Action open) =>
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
        // A gift taken here may pay for an upgrade, so check again. A ship that was offered in the meantime remains the
        // hangar's target.
        HangarButton.GetOrAdd<RefreshWhenUncovered>().Refresh = () =>
        {
            if (PlayerState.ShipToShowInHangar == 0)
                PrepareHangar();
            HangarButton.Get<HangarRedDot>()!.Show();
        };
        if (IsWon || (AvailableHelp == null && !hasNews))
            return;
        GameObject button = AvailableHelp != null ? Buttons.Transform.Find("Replay")!.GameObject : HangarButton;
        button.Add<Pulse>().MaxScale = 0.08f;
    }

    /// <summary>Lets the hangar open at what is new there. Returns false if there is nothing new.</summary>
    bool PrepareHangar()
    {
        bool hasNews = HangarButton.IsActiveItself && HangarRedDot.CountNewsAndChooseTarget() > 0;
        if (hasNews)
            PlayerState.HangarTargetState = 1;
        // Open the hangar at the ship that the remark recommends.
        if (!IsWon && Advice is { } advice && RemarkText.Value.EndsWith(advice.Text, StringComparison.Ordinal))
        {
            PlayerState.RedDotShip = advice.Ship;
            PlayerState.RedDotDrone = 0;
            PlayerState.HangarTargetState = 1;
        }
        return hasNews;
    }
}
