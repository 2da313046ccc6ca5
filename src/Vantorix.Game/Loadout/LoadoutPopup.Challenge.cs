using System.Globalization;

namespace Vantorix.Game;

// The daily challenge: its own difficulties, an entrance fee, and a ship drawn from those of the card.
public partial class LoadoutPopup
{
    public GameObject RewardRow = null!;
    public GameObject ChallengeShipRow = null!;

    /// <summary>The ships from which one is drawn. A ship that the player lacks leads to the hangar.</summary>
    public Button[] ChallengeShipButtons = [];

    /// <summary>The kind of reward, and the bonus for the selected difficulty.</summary>
    public PrizeTag ChallengeRewardTag = null!;

    const string ChallengeSelectionKey = "DailyChalegen";

    /// <summary>The place of the ships if the challenge has no difficulties.</summary>
    static readonly Vector2 InPlaceOfDifficulties = new(0, -5);

    /// <summary>The card that the player has opened. Null if this loadout is for another battle.</summary>
    DailyChallenge? challengeCard;

    /// <summary>Whether the next turn of the card costs nothing.</summary>
    bool isFreeChallenge;

    int ChallengeEnergy => PlayerEnergy.CampaignCost * (selectedDifficulty + 1);

    /// <summary>Returns the save key of the difficulty that was selected last.</summary>
    static string DifficultyKey(DailyChallenge card) => "SelectDifficultMode" + card.Kind;

    internal void Show(DailyChallenge card, bool isFree)
    {
        challengeCard = card;
        isFreeChallenge = isFree;
        GameSession.ChallengeGood = card.Kind;
        ShowOnTop();
    }

    /// <summary>Prepares the loadout for a challenge when it opens.</summary>
    void SetUpChallenge(DailyChallenge card)
    {
        LoadoutBoosters.RestoreSelection(ChallengeSelectionKey);
        TitleText.Value = Localize(card.TitleKey);
        selectedDifficulty = Math.Clamp(SaveData.GetInt(DifficultyKey(card)), 0, MaxDifficulty);
        StartingShipButton.GameObject.SetActive(false);
        RewardRow.SetActive(false);
        ChallengeShipRow.SetActive(true);
        for (int i = 0; i < ChallengeShipButtons.Length; i++)
            ShowChallengeShip(ChallengeShipButtons[i], card, card.Ships[i]);
        RefreshChallenge(card);
    }

    void ShowChallengeShip(Button button, DailyChallenge card, int ship)
    {
        bool canBeDrawn = card.CanDrawShip(ship);
        button.OnClick.SetOnlyListener(() =>
        {
            if (!canBeDrawn)
                OpenHangarFor(ship);
        });
        button.Transform.Find("Icon")!.GameObject.Get<Image>()!.Sprite = Sprite.Load($"pickups/ship-{ship:00}");
        button.Transform.Find("Lock")!.GameObject.SetActive(!canBeDrawn);
    }

    /// <summary>Shows the selected difficulty, with its reward and price.</summary>
    void RefreshChallenge(DailyChallenge card)
    {
        ShowDifficulty(card.PassedDifficulties);
        StartButton.Dim(selectedDifficulty > card.PassedDifficulties || !card.Ships.Any(card.CanDrawShip));
        if (!card.HasDifficulties)
        {
            EasierButton.GameObject.SetActive(false);
            HarderButton.GameObject.SetActive(false);
            DifficultyPlate.GameObject.SetActive(false);
            foreach (Image star in DifficultyStars)
                star.GameObject.SetActive(false);
            ChallengeShipRow.Get<UIRect>()!.AnchoredPosition = InPlaceOfDifficulties;
            ChallengeShipRow.Transform.LocalScale = new Vector2(1.2f);
        }
        ChallengeRewardTag.Show(new Prize(card.Prize, 1));
        ChallengeRewardTag.AmountText.Value = DailyChallengeRewards.BonusText(card.Kind, selectedDifficulty);
        SaveData.SetInt(DifficultyKey(card), selectedDifficulty);
        EnergyText.Value = ChallengeEnergy.ToString(CultureInfo.InvariantCulture);
    }

    void OpenHangarFor(int ship)
    {
        SoundManager.PlayClick();
        LoadoutBoosters.ReturnAllToStock();
        isLeaving = true;
        GameSession.ShipToShowInHangar = ship;
        GameSession.ShouldOpenHangarAtRedDot = false;
        HideUntilReturn(static () => LoadingOverlay.LoadScene("Upgrade"), Reopen);
    }

    void PlayChallenge(DailyChallenge card)
    {
        // A new day may have started since the card was opened.
        ChallengeDays.RefillTurns();
        if (isLeaving || card.TurnsLeft <= 0 || !CheckDifficultyUnlocked(card.PassedDifficulties))
            return;
        int ship = card.DrawShip();
        if (ship == 0)
        {
            ToastManager.Instance.Show(Localize("txt_condition_daily"));
            return;
        }
        // The payment fails if the player has spent the money on boosters in the meantime.
        if (TryPayTurn(card) is not { } token)
            return;
        SetUpChallengeBattle(card, ship, token);
        PayAndStartBattle(BattleMode.Challenge, ChallengeEnergy);
    }

    /// <summary>
    /// Uses up a turn and pays for it, if it is not free. Returns a token that links the payment to the rewards, or
    /// null if the player cannot pay.
    /// </summary>
    string? TryPayTurn(DailyChallenge card)
    {
        isFreeChallenge |= card.IsFree;
        string? token = isFreeChallenge
            ? GameUtilities.NewActionToken()
            : Purchase.TryPay(card.Price, PaymentPurpose.Challenge);
        if (token == null)
            return null;
        card.TurnsLeft--;
        card.IsPaid = false;
        PaidEntry.AddPayment(isFreeChallenge ? PaidEntry.FreeCard : PaidEntry.Card, (int)card.Kind);
        return token;
    }

    void SetUpChallengeBattle(DailyChallenge card, int ship, string token)
    {
        DailyChallenge.PaymentToken = token;
        BattleManager.PlayedLevel = (int)card.Kind;
        GameSession.StartShipIndex = ship - 1;
        GameSession.ChallengeDifficulty = selectedDifficulty;
        GameSession.ChallengeRewardAmount = 0;
        GameSession.ChallengeRewardGold = 0;
        GameSession.ChallengeRewardStones.Clear();
        GameSession.LuckyWaves.Clear();
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogDailyChallengeReward(card.Kind, selectedDifficulty, 0, token);
        AnalyticsManager.Instance.ReportDailyChallengeStart(card.Kind.ToString());
    }
}
