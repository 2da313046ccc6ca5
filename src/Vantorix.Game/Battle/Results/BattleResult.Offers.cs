using System.Collections;

namespace Vantorix.Game;

// What comes between the result and the ways out of it: one offer at most, and only then the buttons, so that a quick tap loses nothing.
public sealed partial class BattleResult
{
    const float BeforeOffer = 0.9f, ForGold = 0.9f, BeforeButtons = 0.2f;
    const int LastLevelWithoutOffer = 5;

    /// <summary>A first chest or booster waits in it.</summary>
    public Button btnGift = null!;

    IEnumerator OfferAndOpen(RewardList? gift)
    {
        UIGameplay screen = UIGameplay.instance!;
        ItemManager.countLoseCampaign = isWon ? 0 : ItemManager.countLoseCampaign;
        (buttons.Alpha, buttons.Interactable, screen.holdsPlayer) = (0, false, true);
        yield return Wait.RealSeconds(BeforeOffer);
        if (isWon && GameManager.Instance.isCampaign && screen.frozenGift is { } ice && ice.IsDue(AchivermentManager.levelPassCampaignMode))
        {
            yield return Wait.RealSeconds(ForGold);
            ice.ShowFor(AchivermentManager.levelPassCampaignMode);
            yield return Wait.Until(() => !ice.GameObject.ActiveSelf);
        }
        else if (gift != null)
            yield return StartRoutine(OpenGift(gift));
        else if (!isWon && UIRetryBooster.IsDue())
            yield return Wait.Until(UIRetryBooster.Instance.ShowOffer());
        else if (isWon && ShipRecommender.FindAffordable() is var ship and > 0)
            yield return Wait.Until(UIShipRecommend.Instance.ShowNew(ship));
        else if (isWon && UIBuyMatrix.Draw() is { } pack)
            yield return Wait.Until(UIBuyMatrix.Instance.ShowOffer(pack));
        yield return Wait.Until(static () => PopupManager.Instance.popupStacks.Count == 0 && !(UIRewardAll.hasInstance && UIRewardAll.instance.HoldsTopBar));
        yield return Wait.RealSeconds(BeforeButtons);
        OfferGold(screen);
        (buttons.Interactable, screen.holdsPlayer) = (true, false);
        buttons.TweenAlpha(1, 0.35f).Unscaled();
        PointAtHangar();
    }

    IEnumerator OpenGift(RewardList gift)
    {
        bool isOpened = false;
        btnGift.GameObject.SetActive(true);
        btnGift.Transform.LocalScale = Vector2.Zero;
        btnGift.Transform.TweenScale(1, 0.45f).Ease(Ease.OutBack).Unscaled();
        void Open() => isOpened = true;
        btnGift.OnClick.Set(Open);
        UIGameplay.instance!.backWhileHeld = Open;
        yield return Wait.Until(() => isOpened);
        UIGameplay.instance!.backWhileHeld = null;
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_DAILY_SUCCESS);
        btnGift.GameObject.SetActive(false);
        UIRewardAll.instance.Show(gift);
        yield return Wait.Until(static () => !UIRewardAll.instance.HoldsTopBar);
        UINewChest.ShowFor(gift);
    }

    /// <summary>Not to beginners.</summary>
    static void OfferGold(UIGameplay screen)
    {
        if (GameManager.Instance.Mode.PaysGold && (!GameManager.Instance.isCampaign || DecodeData.Get(GAMESTATE.LEVEL) > LastLevelWithoutOffer || GameManager.difficultLevelCampaign != 0))
            screen.uiDoubleGold?.Show();
    }

    /// <summary>Who lost and can make a ship stronger is shown where.</summary>
    void PointAtHangar()
    {
        if (!btnHangar.ActiveSelf || CheckNotiUpgrade.CountNews() == 0)
            return;
        ItemManager.clickUpgradeHome = 1;
        if (isWon)
            return;
        btnHangar.Get<Image>()!.Sprite = Sprite.Load("ui/button-round-gold");
        btnHangar.Add<Pulse>().grow = 0.08f;
    }
}
