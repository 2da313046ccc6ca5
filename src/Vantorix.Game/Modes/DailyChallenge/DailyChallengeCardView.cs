using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>Displays a card of the daily challenge, with its reward, price and remaining turns.</summary>
public sealed class DailyChallengeCardView : Component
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
    public Button FreeRewardButton = null!;

    DailyChallenge card = null!;

    /// <summary>Whether the player can take the next turn as a free reward instead of paying for it.</summary>
    bool CanTakeFreeReward =>
        card.Kind is ChallengePrize.Gold or ChallengePrize.Crystal && card.TurnsLeft > 0 && !card.IsNextTurnFree;

    internal void Show(DailyChallenge card, bool isOpen)
    {
        this.card = card;
        PrizeImage.Sprite = Rewards.FindIcon(card.PrizeId);
        TooltipTarget.Attach(PrizeImage.GameObject, card.PrizeId);
        NameText.Value = Localize(card.TitleKey);
        ClosedMask.SetActive(!isOpen);
        PlayButton.GameObject.SetActive(isOpen);
        FreeRewardButton.GameObject.SetActive(isOpen && CanTakeFreeReward);
        string turns = card.TurnsLeft > 0 ? Localize("txt_turn", card.TurnsLeft) : Localize(ComeBackTomorrowKey);
        TurnsLeftText.Value = isOpen ? turns : "";
        FreeTurnMark.SetActive(card.IsNextTurnFree);
        PricePanel.SetActive(!card.IsNextTurnFree);
        RewardType currency = card.Price.Gold > 0 ? RewardType.Gold : RewardType.Crystal;
        CurrencyImage.Sprite = Rewards.FindIcon(currency);
        PlainPrice.Show(PriceText, currency, card.IsNextTurnFree ? 0 : Math.Max(card.Price.Gold, card.Price.Crystals));
        PlayButton.Interactable = card.TurnsLeft > 0;
        PlayButton.Get<ContinueKeyTarget>()!.Enabled = card.IsNextTurnFree;
        PlayButton.Clicked.SetOnlyListener(() => Play(card.IsNextTurnFree));
        FreeRewardButton.Clicked.SetOnlyListener(ClickFreeReward);
        if (FreeRewardButton.GameObject.IsActiveSelf)
            AnalyticsManager.Instance.FreeRewards.ReportOffer(FreeRewardPlace.DailyChallenge);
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
        FreeRewards.GrantIfEnabled(PlayAsFreeReward(), FreeRewardPlace.DailyChallenge);
    }

    IEnumerator PlayAsFreeReward()
    {
        card.IsNextTurnPaid = true;
        SaveData.Save();
        if (this.Exists())
        {
            Show(card, isOpen: true);
            Play(isFree: true);
        }
        yield break;
    }
}
