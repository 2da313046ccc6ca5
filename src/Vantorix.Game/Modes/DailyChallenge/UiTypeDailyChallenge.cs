/*
 * Fills one card from a DailyChallenge and handles its two ways to play. Show stores the card and
 * sets the click handlers, so it has to run before any click. The normal button goes straight to
 * Play, which checks the balance and opens the loadout. The video button hands DoneVideo to
 * FreeGifts, and that routine marks the turn as paid, redraws the card and enters Play as free.
 */
using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>A card of the daily challenge, with its reward, price and remaining turns.</summary>
public sealed class UiTypeDailyChallenge : Component
{
    public Image icon = null!;
    public Image iconPrice = null!;
    public Text txtName = null!;
    public Text txtPrice = null!;
    public Text txtRemainingTurn = null!;
    public GameObject ojMask = null!;
    public GameObject ojFreeTurn = null!;
    public GameObject ojPrice = null!;
    public Button btnPlay = null!;
    public Button btnPlayByAds = null!;

    DailyChallenge card = null!;

    /// <summary>
    /// Whether the player can watch a video instead of paying. Only the cards for gold and crystals offer this.
    /// </summary>
    bool HasVideo => card.Kind <= TypeChallenge.Crystal && card.Left > 0 && !card.IsFree;

    internal void Show(DailyChallenge card, bool isOpen)
    {
        this.card = card;
        icon.Sprite = Rewards.Icon(card.Prize);
        TooltipTarget.Attach(icon.GameObject, card.Prize);
        txtName.Value = Localize(card.Title);
        ojMask.SetActive(!isOpen);
        btnPlay.GameObject.SetActive(isOpen);
        btnPlayByAds.GameObject.SetActive(isOpen && HasVideo);
        string turns = card.Left > 0 ? Localize("txt_turn", card.Left) : Localize("clan_txt88");
        txtRemainingTurn.Value = isOpen ? turns : "";
        ojFreeTurn.SetActive(card.IsFree);
        ojPrice.SetActive(!card.IsFree);
        // Expects a price in one currency: with 0 gold and 30 crystals, the crystal icon and 30
        // appear.
        TypeRewardAll currency = card.Price.Gold > 0 ? TypeRewardAll.GOLD : TypeRewardAll.CRYSTAL;
        iconPrice.Sprite = Rewards.Icon(currency);
        PlainPrice.Show(txtPrice, currency, card.IsFree ? 0 : Math.Max(card.Price.Gold, card.Price.Crystals));
        btnPlay.Interactable = card.Left > 0;
        btnPlay.Get<ContinueKeyTarget>()!.Enabled = card.IsFree;
        // IsFree is read at the click, not when the card is drawn.
        btnPlay.OnClick.Set(() => Play(card.IsFree));
        btnPlayByAds.OnClick.Set(PlayByAds);
        if (btnPlayByAds.GameObject.ActiveSelf)
            AnalyticsManager.Instance.VideoPopupShow(PlacementName.DailyChallenge);
    }

    /// <summary>Opens the loadout if the player can afford the turn. The payment itself takes place there.</summary>
    void Play(bool isFree)
    {
        SoundManager.PlayClick();
        if (!isFree && !Wallet.CheckCrystal(card.Price.Crystals))
            UIDialogBuyItem.ShowNotEnoughCrystal(card.Price.Crystals);
        else if (!isFree && !Wallet.CheckGold(card.Price.Gold))
            UIDialogBuyItem.CallShowGoldEnough(card.Price.Gold);
        else
            UILoadout.Instance.Show(card, isFree);
    }

    void PlayByAds()
    {
        SoundManager.PlayClick();
        FreeGifts.Give(DoneVideo(), PlacementName.DailyChallenge);
    }

    /// <summary>
    /// As an iterator, it does nothing when PlayByAds calls it; the turn is marked only once
    /// FreeGifts runs it.
    /// </summary>
    IEnumerator DoneVideo()
    {
        card.IsPaid = true;
        // Saved before the check below, so the turn is kept even if the card is gone by then.
        MGEncryptedData.Save(false);
        if (this.IsAlive())
        {
            Show(card, isOpen: true);
            Play(isFree: true);
        }
        // Without any yield, the method would not compile as an iterator.
        yield break;
    }
}
