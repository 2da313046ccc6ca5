using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>Displays a card of the daily challenge, with its reward, price and remaining turns.</summary>
public sealed class DailyChallengeCardView : Component
{
    const string ComeBackTomorrowKey = "time_come_back_tomorrow";

    public Image PrizeImage = null!;
    public Image CurrencyImage = null!;
    public Text NameText = null!;
    public Text PriceText = null!;
    public Text TurnsLeftText = null!;
    public GameObject ClosedMask = null!;
    public GameObject FreeTurnMark = null!;
    public GameObject PricePanel = null!;
    public Button PlayButton = null!;
    public Button FreeRewardButton = null!;

    DailyChallenge card = null!;

    /// <summary>
    /// Whether the player can get the next turn as a free reward, which is a gift for pressing <see
    /// cref="FreeRewardButton"/>. Only the cards for gold and crystals offer that, once the free turn of the day is
    /// over.
    /// </summary>
    bool CanTakeFreeReward =>
        card.Prize is ChallengePrize.Gold or ChallengePrize.Crystal && card.TurnsLeft > 0 && !card.IsNextTurnFree;

    internal void Show(DailyChallenge card, bool isOpen)
    {
        this.card = card;
        PrizeImage.Sprite = Rewards.FindIcon(card.PrizeItem);
        TooltipTarget.Attach(PrizeImage.GameObject, card.PrizeItem);
        NameText.Value = Localize(card.TitleKey);
        ClosedMask.SetActive(!isOpen);
        PlayButton.GameObject.SetActive(isOpen);
        FreeRewardButton.GameObject.SetActive(isOpen && CanTakeFreeReward);
        FreeRewardButton.Clicked.SetOnlyListener(ClickFreeReward);
        string turns =
            card.TurnsLeft > 0 ? Localize("daily_challenge_turns", card.TurnsLeft) : Localize(ComeBackTomorrowKey);
        TurnsLeftText.Value = isOpen ? turns : "";
        ShowPrice();
        PlayButton.Interactable = card.TurnsLeft > 0;
        PlayButton.Get<ContinueKeyTarget>()!.Enabled = card.IsNextTurnFree;
        PlayButton.Clicked.SetOnlyListener(() => Play(card.IsNextTurnFree));
        if (FreeRewardButton.GameObject.IsActiveSelf)
            AnalyticsManager.Instance.FreeRewards.ReportOffer(FreeRewardPlace.DailyChallenge);
    }

    void ShowPrice()
    {
        FreeTurnMark.SetActive(card.IsNextTurnFree);
        PricePanel.SetActive(!card.IsNextTurnFree);
        RewardType currency = card.Price.Gold > 0 ? RewardType.Gold : RewardType.Crystal;
        CurrencyImage.Sprite = Rewards.FindIcon(currency);
        PlainPrice.Show(PriceText, currency, card.IsNextTurnFree ? 0 : Math.Max(card.Price.Gold, card.Price.Crystals));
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

    void ClickFreeReward()
    {
        SoundManager.PlayClick();
        FreeRewards.GrantIfEnabled(GrantAndPlayFreeTurn(), FreeRewardPlace.DailyChallenge);
    }

    /// <summary>A routine, because most free rewards are animated. This one has nothing to wait for.</summary>
    IEnumerator GrantAndPlayFreeTurn()
    {
        card.HasFreeTurnLeft = true;
        SaveData.Save();
        if (this.Exists())
        {
            Show(card, isOpen: true);
            Play(isFree: true);
        }
        yield break;
    }
}
