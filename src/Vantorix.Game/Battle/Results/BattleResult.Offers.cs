using System.Collections;

namespace Vantorix.Game;

// The offers beside the result: doubled gold, and at most one other that opens when it is clicked. The player can
// ignore both and go on.
public sealed partial class BattleResult
{
    const float ButtonsDelay = 1.1f;
    const int LastLevelWithoutOffer = 5;

    /// <summary>The other offer, with its picture and name.</summary>
    public Button btnExtra = null!;
    public Image imgExtra = null!;
    public Text txtExtra = null!;

    IEnumerator ShowOffersAndButtons()
    {
        UIGameplay screen = UIGameplay.instance!;
        if (isWon)
            ItemManager.countLoseCampaign = 0;
        buttons.Alpha = 0;
        buttons.Interactable = false;
        screen.isResultLocked = true;
        yield return Wait.RealSeconds(ButtonsDelay);
        if (OffersGold)
            screen.uiDoubleGold?.Show();
        ShowExtra(screen);
        buttons.Interactable = true;
        screen.isResultLocked = false;
        buttons.TweenAlpha(1, 0.35f).Unscaled();
        HighlightHelp();
        NewsCardSmall.ShowBelow(Transform);
        if (screen.wantsHome)
            screen.ClickHome();
    }

    void ShowExtra(UIGameplay screen)
    {
        if (FindExtra(screen) is { } extra)
            ShowExtra(extra.Picture, extra.Name, extra.Open);
    }

    /// <summary>Shows an offer. Once it is opened, a waiting spin of the bonus wheel takes its place.</summary>
    void ShowExtra(Sprite? picture, string name, Action open)
    {
        bool isWheel = open == TurnWheel;
        imgExtra.Sprite = picture;
        txtExtra.Key = name;
        btnExtra.GameObject.SetActive(true);
        btnExtra.Transform.LocalScale = Vector2.Zero;
        btnExtra.Transform.TweenScale(1, 0.45f).Ease(Ease.OutBack).Unscaled();
        btnExtra.OnClick.Set(() =>
        {
            SoundManager.PlayClick();
            btnExtra.GameObject.SetActive(false);
            open();
            if (!isWheel && UISpinEndgame.Waiting > 0 && UISpinEndgame.IsDue)
                ShowExtra(Sprite.Load("icons/wheel"), "gacha_wheel", TurnWheel);
        });
    }

    static readonly Action TurnWheel = static () => UISpinEndgame.Show(null);

    /// <summary>Returns the first offer that is due, or null. The name is a text key.</summary>
    (Sprite? Picture, string Name, Action Open)? FindExtra(UIGameplay screen)
    {
        GameManager battle = GameManager.Instance;
        int campaignLevel = GameManager.levelScene;
        if (battle.Mode is CampaignMode && campaignLevel > 0)
        {
            // Comes only at every seventh defeat, so it takes precedence over the gifts, which are due again after the
            // next one.
            int ship = ShipRecommender.GetRecommendShip(campaignLevel, GameManager.difficultLevelCampaign, isWon);
            if (ship > 0)
                return ShipOffer(ship, () => UIShipRecommend.Instance.ShowForLevel(ship, 0, null));
        }
        if (isWon && battle.isCampaign && screen.frozenGift is { } gift)
        {
            int giftLevel = UIFrozenGift.UnopenedGiftLevel(AchievementManager.levelPassCampaignMode);
            if (giftLevel > 0)
                return (Sprite.Load("icons/chest-frozen"), "frozen_title", () => gift.ShowFor(giftLevel));
        }
        if (!isWon && UIRetryBooster.IsDue())
            return (Sprite.Load("icons/gift"), "btn_free", static () => UIRetryBooster.Instance.ShowOffer());
        if (UISpinEndgame.IsDue)
            return (Sprite.Load("icons/wheel"), "gacha_wheel", TurnWheel);
        if (isWon && ShipRecommender.FindAffordable() is > 0 and var affordableShip)
            return ShipOffer(affordableShip, () => UIShipRecommend.Instance.ShowNew(affordableShip));
        if (isWon && UIBuyMatrix.Draw() is { } pack)
            return (Sprite.Load("icons/piece"), "home_offers", () => UIBuyMatrix.Instance.ShowOffer(pack));
        if (!isWon && battle.Mode is (CampaignMode or EndlessMode) && ResultOffers.Next() is { } offer)
            return (Sprite.Load(offer.Picture), "home_offers", offer.Open);
        return null;
    }

    static (Sprite? Picture, string Name, Action Open) ShipOffer(int ship, Action open) =>
        (Sprite.Load(ShipLooks.SpriteOf(ship)), "pack_ship", open);

    /// <summary>Whether doubled gold is offered. Beginners do not get the offer.</summary>
    static bool OffersGold =>
        GameManager.Instance.Mode.PaysGold
        && (
            !GameManager.Instance.isCampaign
            || DecodeData.Get(SaveKeys.LEVEL) > LastLevelWithoutOffer
            || GameManager.CampaignDifficulty != CampaignDifficulty.Medium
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
        btnHangar.GetOrAdd<RefreshWhenUncovered>().Look = () =>
        {
            if (ItemManager.shipRecommend == 0)
                PrepareHangar();
            btnHangar.Get<CheckNotiUpgrade>()!.Show();
        };
        if (isWon || (AvailableHelp == null && !hasNews))
            return;
        GameObject button = AvailableHelp != null ? buttons.Transform.Find("Replay")!.GameObject : btnHangar;
        button.Add<Pulse>().grow = 0.08f;
    }

    /// <summary>Lets the hangar open at what is new there. Returns false if there is nothing new.</summary>
    bool PrepareHangar()
    {
        bool hasNews = btnHangar.ActiveSelf && CheckNotiUpgrade.CountNews() > 0;
        if (hasNews)
            ItemManager.clickUpgradeHome = 1;
        // Open the hangar at the ship that the remark recommends.
        if (!isWon && Advice is { } advice && remark.Value.EndsWith(advice.Text, StringComparison.Ordinal))
        {
            ItemManager.shipNotiRequire = advice.Ship;
            ItemManager.droneNotiRequire = 0;
            ItemManager.clickUpgradeHome = 1;
        }
        return hasNews;
    }
}
