/*
 * Fills one card of the daily challenge and handles its two buttons. Show has to run first,
 * because it stores the card that the other methods read and connects the buttons. A click on the
 * play button leads to Play, which opens either a purchase offer or the loadout. The free button
 * runs a routine that marks the turn as paid, redraws the card and then enters Play as well.
 */
using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>Displays a card of the daily challenge, with its reward, price and remaining turns.</summary>
public sealed class DailyChallengeCard : Component
{
    const string ComeBackTomorrowKey = "clan_txt88";

    public Image PrizeImage = null!;
    public Image CurrencyImage = null!;
    public Text NameText = null!;
    public Text PriceText = null!;
    public Text TurnsLeftText = null!;
    public GameObject ClosedMask = null!;
    public GameObject FreeTurnMark = null!;
    public GameObject PricePanel = null!;
    public Button PlayButton = null!;
    public Button FreePlayButton = null!;

    DailyChallenge card = null!;

    /// <summary>Whether the player can take the next turn as a free reward instead of paying for it.</summary>
    bool CanPlayForFree =>
        card.Kind is ChallengeGood.Gold or ChallengeGood.Crystal && card.TurnsLeft > 0 && !card.IsFree;

    internal void Show(DailyChallenge card, bool isOpen)
    {
        // Has to come first, since CanPlayForFree reads this field.
        this.card = card;
        PrizeImage.Sprite = Rewards.Icon(card.Prize);
        TooltipTarget.Attach(PrizeImage.GameObject, card.Prize);
        NameText.Value = Localize(card.TitleKey);
        ClosedMask.SetActive(!isOpen);
        PlayButton.GameObject.SetActive(isOpen);
        FreePlayButton.GameObject.SetActive(isOpen && CanPlayForFree);
        string turns = card.TurnsLeft > 0 ? Localize("txt_turn", card.TurnsLeft) : Localize(ComeBackTomorrowKey);
        TurnsLeftText.Value = isOpen ? turns : "";
        FreeTurnMark.SetActive(card.IsFree);
        PricePanel.SetActive(!card.IsFree);
        // Expects a price in a single currency: with 5000 gold and 0 crystals, the larger amount
        // is 5000 and the icon is gold.
        RewardType currency = card.Price.Gold > 0 ? RewardType.GOLD : RewardType.CRYSTAL;
        CurrencyImage.Sprite = Rewards.Icon(currency);
        PlainPrice.Show(PriceText, currency, card.IsFree ? 0 : Math.Max(card.Price.Gold, card.Price.Crystals));
        PlayButton.Interactable = card.TurnsLeft > 0;
        PlayButton.Get<ContinueKeyTarget>()!.Enabled = card.IsFree;
        // The lambda reads IsFree at the click, whereas the mark and price above keep the state
        // from this call.
        PlayButton.OnClick.SetOnlyListener(() => Play(card.IsFree));
        FreePlayButton.OnClick.SetOnlyListener(ClickPlayForFree);
        if (FreePlayButton.GameObject.IsActiveItself)
            AnalyticsManager.Instance.ReportFreeRewardOffer(FreeRewardPlace.DailyChallenge);
    }

    /// <summary>Opens the loadout if the player can afford the turn. The payment itself takes place there.</summary>
    void Play(bool isFree)
    {
        SoundManager.PlayClick();
        if (!isFree && !Wallet.HasCrystals(card.Price.Crystals))
            PurchasePopup.OfferMissingCrystals(card.Price.Crystals);
        else if (!isFree && !Wallet.HasGold(card.Price.Gold))
            PurchasePopup.OfferMissingGold(card.Price.Gold);
        else
            LoadoutPopup.Instance.Show(card, isFree);
    }

    void ClickPlayForFree()
    {
        SoundManager.PlayClick();
        FreeRewards.GrantIfEnabled(PlayForFree(), FreeRewardPlace.DailyChallenge);
    }

    IEnumerator PlayForFree()
    {
        // Comes before the check below, so the turn is marked and saved even if this component is
        // gone by then.
        card.IsPaid = true;
        SaveData.Save();
        if (this.Exists())
        {
            // The free button only appears on open cards, so this one must be open.
            Show(card, isOpen: true);
            Play(isFree: true);
        }
        // Makes the method an iterator, whose body runs only once it is enumerated.
        yield break;
    }
}
