namespace Vantorix.Game;

// What a battle gives beside its own: what a wheel won for it, and the offers after it.
public partial class UIGameplay
{
    const float BeforeGift = 3, AboveView = 8, BeforeOffer = 1.4f;
    const int LastLevelWithoutOffer = 5;

    /// <summary>Once the result has been read: a frozen gift after some levels, then gold for a video.</summary>
    public void OfferAfterBattle(bool isWon) => Invoke(() =>
    {
        if (isWon && GameManager.Instance.isCampaign && frozenGift?.ShowFor(AchivermentManager.levelPassCampaignMode) == true)
            frozenGift.Closed.Set(OfferGold);
        else
            OfferGold();
    }, BeforeOffer, unscaled: true);

    /// <summary>Not to beginners.</summary>
    void OfferGold()
    {
        if (!GameManager.Instance.isCampaign || DecodeData.Get(GAMESTATE.LEVEL) > LastLevelWithoutOffer || GameManager.difficultLevelCampaign != 0)
            uiDoubleGold?.Show();
    }

    public void DropPower() => Invoke(static () =>
    {
        Drop(BonusController.BULLET_ITEM_INDEX, -2);
        Drop(BonusController.BULLET_ITEM_INDEX, 2);
    }, BeforeGift);

    public void DropSuper() => Invoke(static () => Drop(BonusController.SUPER_ITEM_INDEX, Rng.Range(-2.5f, 2.5f)), BeforeGift);

    /// <summary>The counter of the weekly hunt.</summary>
    public GameObject? uiQuest;

    public void ShowQuests(bool isShown) => uiQuest?.SetActive(isShown);

    static void Drop(int kind, float x) => Pools.Spawn<BonusController>("Bonus", new Vector2(x, AboveView)).SetType(kind, false, -1);
}
