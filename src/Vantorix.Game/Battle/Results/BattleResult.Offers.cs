using System.Collections;

namespace Vantorix.Game;

// What lies beside the result: more gold, and one thing at most that opens when it is pressed. Nobody has to look at either on his way on.
public sealed partial class BattleResult
{
    const float BeforeButtons = 1.1f;
    const int LastLevelWithoutOffer = 5;

    /// <summary>The one thing more, its picture and its name.</summary>
    public Button btnExtra = null!;
    public Image imgExtra = null!;
    public Text txtExtra = null!;

    IEnumerator OfferAndOpen()
    {
        UIGameplay screen = UIGameplay.instance!;
        ItemManager.countLoseCampaign = isWon ? 0 : ItemManager.countLoseCampaign;
        (buttons.Alpha, buttons.Interactable, screen.holdsPlayer) = (0, false, true);
        yield return Wait.RealSeconds(BeforeButtons);
        if (OffersGold)
            screen.uiDoubleGold?.Show();
        ShowExtra(screen);
        (buttons.Interactable, screen.holdsPlayer) = (true, false);
        buttons.TweenAlpha(1, 0.35f).Unscaled();
        PointAtHelp();
        NewsCardSmall.ShowBelow(Transform);
        if (screen.wantsHome)
            screen.ClickHome();
    }

    void ShowExtra(UIGameplay screen)
    {
        if (FindExtra(screen) is { } extra)
            ShowExtra(extra.Picture, extra.Name, extra.Open);
    }

    /// <summary>The wheel that was paid for comes after whatever else there is.</summary>
    void ShowExtra(Sprite? picture, string name, Action open)
    {
        bool isWheel = open == TurnWheel;
        (imgExtra.Sprite, txtExtra.Key) = (picture, name);
        btnExtra.GameObject.SetActive(true);
        btnExtra.Transform.LocalScale = Vector2.Zero;
        btnExtra.Transform.TweenScale(1, 0.45f).Ease(Ease.OutBack).Unscaled();
        btnExtra.OnClick.Set(() =>
        {
            SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
            btnExtra.GameObject.SetActive(false);
            open();
            if (!isWheel && UISpinEndgame.Waiting > 0 && UISpinEndgame.IsDue)
                ShowExtra(Sprite.Load("icons/wheel"), "gacha_wheel", TurnWheel);
        });
    }

    static readonly Action TurnWheel = static () => UISpinEndgame.Show(null);

    (Sprite? Picture, string Name, Action Open)? FindExtra(UIGameplay screen)
    {
        // Once in seven defeats, so it goes before the gifts, which are due again with the next.
        if (GameManager.Instance.Mode is CampaignMode && GameManager.levelScene > 0
            && ShipRecommender.GetRecommendShip(GameManager.levelScene, GameManager.difficultLevelCampaign, isWon) is var stronger and > 0)
            return (Sprite.Load(ShipLooks.SpriteOf(stronger)), "pack_ship", () => UIShipRecommend.Instance.ShowForLevel(stronger, 0, null));
        if (isWon && GameManager.Instance.isCampaign && screen.frozenGift is { } ice && UIFrozenGift.Waiting(AchievementManager.levelPassCampaignMode) is > 0 and var level)
            return (Sprite.Load("icons/chest-frozen"), "frozen_title", () => ice.ShowFor(level));
        if (!isWon && UIRetryBooster.IsDue())
            return (Sprite.Load("icons/gift"), "btn_free", static () => UIRetryBooster.Instance.ShowOffer());
        if (UISpinEndgame.IsDue)
            return (Sprite.Load("icons/wheel"), "gacha_wheel", TurnWheel);
        if (isWon && ShipRecommender.FindAffordable() is var ship and > 0)
            return (Sprite.Load(ShipLooks.SpriteOf(ship)), "pack_ship", () => UIShipRecommend.Instance.ShowNew(ship));
        if (isWon && UIBuyMatrix.Draw() is { } pack)
            return (Sprite.Load("icons/piece"), "home_offers", () => UIBuyMatrix.Instance.ShowOffer(pack));
        if (!isWon && GameManager.Instance.Mode is (CampaignMode or EndlessMode) && ResultOffers.Next() is { } offer)
            return (Sprite.Load(offer.Picture), "home_offers", offer.Open);
        return null;
    }

    /// <summary>Not to beginners.</summary>
    static bool OffersGold => GameManager.Instance.Mode.PaysGold
        && (!GameManager.Instance.isCampaign || DecodeData.Get(GAMESTATE.LEVEL) > LastLevelWithoutOffer || GameManager.difficultLevelCampaign != 0);

    /// <summary>Who lost is shown where help is: behind "Again", or in the hangar, where a ship can be made stronger.</summary>
    void PointAtHelp()
    {
        bool hasNews = LeadToHangar();
        // A gift that was taken here may pay for more. Who is on his way to a ship that was offered to him finds that one.
        btnHangar.GetOrAdd<LooksAgain>().Look = () =>
        {
            if (ItemManager.shipRecommend == 0)
                LeadToHangar();
            btnHangar.Get<CheckNotiUpgrade>()!.Show();
        };
        if (isWon || (Retry == null && !hasNews))
            return;
        (Retry != null ? buttons.Transform.Find("Replay")!.GameObject : btnHangar).Add<Pulse>().grow = 0.08f;
    }

    /// <summary>False if nothing new is to be had there.</summary>
    bool LeadToHangar()
    {
        bool hasNews = btnHangar.ActiveSelf && CheckNotiUpgrade.CountNews() > 0;
        if (hasNews)
            ItemManager.clickUpgradeHome = 1;
        // The hangar opens on the ship that was just named.
        if (!isWon && Advice is { } advice && remark.Value.EndsWith(advice.Words, StringComparison.Ordinal))
            (ItemManager.shipNotiRequire, ItemManager.droneNotiRequire, ItemManager.clickUpgradeHome) = (advice.Ship, 0, 1);
        return hasNews;
    }
}
