using System.Collections;

namespace Vantorix.Game;

// The offers beside the result: doubled gold, and at most one other that opens when it is clicked. The player can
// ignore both and go on.
public sealed partial class BattleResult
{
    const float ButtonsDelay = 1.1f;

    public Image OfferImage = null!;
    public Text OfferNameText = null!;

    /// <summary>An offer on the result panel. A click on its picture opens it.</summary>
    /// <param name="NameKey">Key of the text below the picture.</param>
    readonly record struct ResultOffer(Sprite? Picture, string NameKey, Action Open);

    static readonly Action OpenBonusWheel = static () => ResultWheelPopup.Show(null);

    static ResultOffer BonusWheel => new(Sprite.Load("icons/wheel"), "gacha_wheel", OpenBonusWheel);

    IEnumerator ShowOffersAndButtons()
    {
        BattleScreen screen = BattleScreen.Instance!;
        if (IsWon)
            RetryGift.LossesSinceOffer = 0;
        Buttons.Alpha = 0;
        Buttons.Interactable = false;
        screen.IsResultLocked = true;
        yield return Wait.RealSeconds(ButtonsDelay);
        if (ShouldOfferDoubledGold)
            screen.DoubleGoldOffer?.Show();
        if (CountBattleAndChooseOffer(screen) is { } offer)
            ShowOffer(offer);
        Buttons.Interactable = true;
        screen.IsResultLocked = false;
        Buttons.TweenAlpha(1, 0.35f).RunWhilePaused();
        HighlightHelp();
        SmallNewsCard.ShowBelow(Transform);
        if (screen.ShouldLeaveResult)
            ResultButtons.LeaveBattle();
    }

    /// <summary>Shows an offer. Once it is opened, a waiting spin of the bonus wheel takes its place.</summary>
    void ShowOffer(ResultOffer offer)
    {
        bool isWheel = offer.Open == OpenBonusWheel;
        OfferImage.Sprite = offer.Picture;
        OfferNameText.Key = offer.NameKey;
        OfferButton.GameObject.SetActive(true);
        OfferButton.Transform.LocalScale = Vector2.Zero;
        OfferButton.Transform.TweenScale(1, 0.45f).Ease(Ease.OutBack).RunWhilePaused();
        OfferButton.Clicked.SetOnlyListener(() =>
        {
            SoundManager.PlayClick();
            OfferButton.GameObject.SetActive(false);
            offer.Open();
            if (!isWheel && ResultWheelPopup.EarnedSpins > 0 && ResultWheelPopup.ShouldOffer)
                ShowOffer(BonusWheel);
        });
    }

    /// <summary>
    /// Returns the first offer that is due, or null. Rare offers come first, because the others are soon due again.
    /// Some offers depend on the number of defeats in a row, so their methods also count the battle.
    /// </summary>
    ResultOffer? CountBattleAndChooseOffer(BattleScreen screen) =>
        CountBattleAndRecommendShip()
        ?? FindFrozenGift(screen)
        ?? CountDefeatAndRollRetryGift()
        ?? DueBonusWheel
        ?? FindNewShip()
        ?? PickMatrixPack()
        ?? RollHelpAfterDefeat();

    ResultOffer? CountBattleAndRecommendShip()
    {
        int level = BattleManager.Instance.Mode.CampaignLevel;
        if (level == 0)
            return null;
        int ship = ShipRecommender.CountResultAndRecommendShip(level, CurrentBattle.CampaignDifficulty, IsWon);
        if (ship <= 0)
            return null;
        return CreateShipOffer(ship, () => ShipRecommendationPopup.Instance.RecommendForLevel(ship, 0, null));
    }

    ResultOffer? FindFrozenGift(BattleScreen screen)
    {
        if (!IsWon || BattleManager.Instance.Mode.CampaignLevel == 0 || screen.FrozenGift is not { } gift)
            return null;
        int giftLevel = FrozenGiftPanel.FindUnopenedGiftLevel(AchievementManager.CampaignLevelsWon);
        if (giftLevel <= 0)
            return null;
        return new ResultOffer(Sprite.Load("icons/chest-frozen"), "frozen_gift_title", () => gift.ShowFor(giftLevel));
    }

    ResultOffer? CountDefeatAndRollRetryGift()
    {
        if (IsWon || !RetryOfferPopup.CountDefeatAndRollOffer())
            return null;
        return new ResultOffer(
            Sprite.Load("icons/gift"),
            "btn_free",
            static () => RetryOfferPopup.Instance.PickAndShowOffer()
        );
    }

    static ResultOffer? DueBonusWheel => ResultWheelPopup.ShouldOffer ? BonusWheel : null;

    ResultOffer? FindNewShip()
    {
        int ship = IsWon ? ShipRecommender.FindAffordableNewShip() : 0;
        return ship > 0 ? CreateShipOffer(ship, () => ShipRecommendationPopup.Instance.OfferNewShip(ship)) : null;
    }

    ResultOffer? PickMatrixPack()
    {
        if (!IsWon || MatrixOfferPopup.PickPack() is not { } pack)
            return null;
        return new ResultOffer(
            Sprite.Load("icons/piece"),
            "home_offers",
            () => MatrixOfferPopup.Instance.ShowOffer(pack)
        );
    }

    ResultOffer? RollHelpAfterDefeat()
    {
        if (IsWon || !BattleManager.Instance.Mode.HasShopOffers || ResultOffers.RollNextOffer() is not { } offer)
            return null;
        return new ResultOffer(Sprite.Load(offer.Picture), "home_offers", offer.Open);
    }

    static ResultOffer CreateShipOffer(int ship, Action open) =>
        new(Sprite.Load(ShipLooks.GetSpriteName(ship)), "pack_ship", open);

    /// <summary>
    /// After a defeat, highlights the button that leads to help: "Again" if the loadout recommends something, otherwise
    /// the hangar, where a ship can be upgraded.
    /// </summary>
    void HighlightHelp()
    {
        ChooseShipInHangar();
        // A gift taken here may pay for an upgrade, so check again after each popup.
        HangarButton.GetOrAdd<RefreshWhenUncovered>().Refresh = () =>
        {
            bool hasShipBeenOffered = NextScreen.ShipInHangar != 0;
            if (!hasShipBeenOffered)
                ChooseShipInHangar();
            HangarButton.Get<HangarRedDot>()!.Refresh();
        };
        if (IsWon)
            return;
        if (AvailableHelp != null)
            Highlight(Buttons.Transform.Find("Replay")!.GameObject);
        else if (HasHangarNews)
            Highlight(HangarButton);

        static void Highlight(GameObject button) => button.Add<Pulsing>().MaxScale = 0.08f;
    }

    bool HasHangarNews => HangarButton.IsActiveSelf && HangarNews.HasAny;

    /// <summary>
    /// Lets the hangar open at the ship that the remark recommends, or else at what is new there.
    /// </summary>
    void ChooseShipInHangar()
    {
        if (ShownAdvice is { } advice)
        {
            (NextScreen.RedDotShip, NextScreen.RedDotDrone) = (advice.Ship, 0);
            NextScreen.ShouldOpenHangarAtRedDot = true;
            return;
        }
        if (HangarButton.IsActiveSelf)
            (NextScreen.RedDotShip, NextScreen.RedDotDrone) = HangarNews.TargetAfterBattle;
        if (HasHangarNews)
            NextScreen.ShouldOpenHangarAtRedDot = true;
    }

    /// <summary>
    /// The advice for a defeated player, if the remark contains it. In some modes, a sentence of their own comes first.
    /// </summary>
    (string Text, int Ship)? ShownAdvice =>
        !IsWon && Advice is { } advice && RemarkText.Value.EndsWith(advice.Text, StringComparison.Ordinal)
            ? advice
            : null;
}
