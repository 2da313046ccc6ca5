using System.Globalization;

namespace Vantorix.Game;

// The daily challenge: its own difficulties, an entrance fee, and a ship drawn from those that it allows.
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

    /// <summary>The challenge that the player has opened. Null if this loadout is for another battle.</summary>
    DailyChallenge? shownChallenge;

    /// <summary>Whether the next turn of the challenge costs nothing.</summary>
    bool isFreeChallenge;

    int ChallengeEnergy => PlayerEnergy.CampaignCost * (selectedDifficulty + 1);

    /// <summary>Returns the save key of the difficulty that was selected last.</summary>
    static string DifficultyKey(DailyChallenge challenge) => "SelectDifficultMode" + challenge.Kind;

    internal void Show(DailyChallenge challenge, bool isFree)
    {
        shownChallenge = challenge;
        isFreeChallenge = isFree;
        CurrentChallenge.Prize = challenge.Kind;
        ShowOnTop();
    }

    /// <summary>Prepares the loadout for a challenge when it opens.</summary>
    void SetUpChallenge(DailyChallenge challenge)
    {
        LoadoutBoosters.RestoreSelection(ChallengeSelectionKey);
        TitleText.Value = Localize(challenge.TitleKey);
        selectedDifficulty = Math.Clamp(SaveData.GetInt(DifficultyKey(challenge)), 0, MaxDifficulty);
        StartingShipButton.GameObject.SetActive(false);
        RewardRow.SetActive(false);
        ChallengeShipRow.SetActive(true);
        for (int i = 0; i < ChallengeShipButtons.Length; i++)
            ShowChallengeShip(ChallengeShipButtons[i], challenge, challenge.Ships[i]);
        RefreshChallenge(challenge);
    }

    void ShowChallengeShip(Button button, DailyChallenge challenge, int ship)
    {
        bool canBeDrawn = challenge.CanDrawShip(ship);
        button.Clicked.SetOnlyListener(() =>
        {
            if (!canBeDrawn)
                OpenHangarFor(ship);
        });
        button.Transform.Find("Icon")!.GameObject.Get<Image>()!.Sprite = Sprite.Load($"pickups/ship-{ship:00}");
        button.Transform.Find("Lock")!.GameObject.SetActive(!canBeDrawn);
    }

    /// <summary>Shows the selected difficulty, with its reward and price.</summary>
    void RefreshChallenge(DailyChallenge challenge)
    {
        ShowDifficulty(challenge.PassedDifficulties);
        StartButton.Dim(
            selectedDifficulty > challenge.PassedDifficulties || !challenge.Ships.Any(challenge.CanDrawShip)
        );
        if (!challenge.HasDifficulties)
        {
            EasierButton.GameObject.SetActive(false);
            HarderButton.GameObject.SetActive(false);
            DifficultyPlate.GameObject.SetActive(false);
            foreach (Image star in DifficultyStars)
                star.GameObject.SetActive(false);
            ChallengeShipRow.Get<UIRect>()!.AnchoredPosition = InPlaceOfDifficulties;
            ChallengeShipRow.Transform.LocalScale = new Vector2(1.2f);
        }
        ChallengeRewardTag.Show(new Prize(challenge.PrizeId, 1));
        ChallengeRewardTag.AmountText.Value = DailyChallengeRewards.BonusText(challenge.Kind, selectedDifficulty);
        SaveData.SetInt(DifficultyKey(challenge), selectedDifficulty);
        EnergyText.Value = ChallengeEnergy.ToString(CultureInfo.InvariantCulture);
    }

    void OpenHangarFor(int ship)
    {
        SoundManager.PlayClick();
        LoadoutBoosters.ReturnAllToStock();
        isLeaving = true;
        NextScreen.ShipInHangar = ship;
        NextScreen.ShouldOpenHangarAtRedDot = false;
        HideUntilReturn(static () => LoadingOverlay.LoadScene("Upgrade"), Reopen);
    }

    void PlayChallenge(DailyChallenge challenge)
    {
        // A new day may have started since the challenge was opened.
        ChallengeDays.RefillTurns();
        if (isLeaving || challenge.TurnsLeft <= 0 || !CheckDifficultyUnlocked(challenge.PassedDifficulties))
            return;
        int ship = challenge.DrawShip();
        if (ship == 0)
        {
            ToastManager.Instance.Show(Localize("txt_condition_daily"));
            return;
        }
        // The payment fails if the player has spent the money on boosters in the meantime.
        if (TryPayTurn(challenge) is not { } token)
            return;
        SetUpChallengeBattle(challenge, ship, token);
        PayAndStartBattle(BattleMode.Challenge, ChallengeEnergy);
    }

    /// <summary>
    /// Uses up a turn and pays for it, if it is not free. Returns a token that links the payment to the rewards, or
    /// null if the player cannot pay.
    /// </summary>
    string? TryPayTurn(DailyChallenge challenge)
    {
        isFreeChallenge |= challenge.IsNextTurnFree;
        string? token = isFreeChallenge
            ? GameUtilities.NewBindingToken()
            : Purchase.TryPay(challenge.Price, PaymentPurpose.Challenge);
        if (token == null)
            return null;
        challenge.TurnsLeft--;
        challenge.IsNextTurnPaid = false;
        PaidEntry.AddPayment(
            isFreeChallenge ? PaidEntry.FreeChallengeTurn : PaidEntry.ChallengeTurn,
            (int)challenge.Kind
        );
        return token;
    }

    void SetUpChallengeBattle(DailyChallenge challenge, int ship, string token)
    {
        DailyChallenge.PaymentToken = token;
        CurrentBattle.Level = (int)challenge.Kind;
        BattleEquipment.StartShipIndex = ship - 1;
        CurrentChallenge.Difficulty = selectedDifficulty;
        CurrentChallenge.RewardAmount = 0;
        CurrentChallenge.RewardGold = 0;
        CurrentChallenge.RewardStones.Clear();
        CurrentChallenge.LuckyWaves.Clear();
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogDailyChallengeReward(challenge.Kind, selectedDifficulty, 0, token);
        AnalyticsManager.Instance.ReportDailyChallengeStart(challenge.Kind.ToString());
    }
}
