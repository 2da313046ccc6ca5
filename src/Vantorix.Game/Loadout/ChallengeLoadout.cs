using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The loadout for a daily challenge. It has its own difficulties, an entrance fee, and a ship drawn from those that it
/// allows.
/// </summary>
public sealed class ChallengeLoadout : BattleLoadout
{
    const string SelectionKey = "DailyChalegen";

    /// <summary>The place of the ships if the challenge has no difficulties.</summary>
    static readonly Vector2 PositionWithoutDifficulties = new(0, -5);

    public DifficultySelector Difficulty = null!;

    /// <summary>The gold and stones of a campaign level, which a challenge does not grant.</summary>
    public GameObject CampaignRewards = null!;
    public GameObject ShipRow = null!;

    /// <summary>The ships from which one is drawn. A ship that the player lacks leads to the hangar.</summary>
    public Button[] ShipButtons = [];

    /// <summary>The kind of reward, and the bonus for the selected difficulty.</summary>
    public PrizeTag RewardTag = null!;

    DailyChallenge challenge = null!;

    /// <summary>
    /// Whether the turn was free when the loadout was opened. It stays free, even if a new day has begun since.
    /// </summary>
    bool wasOfferedFree;

    public override int Energy => PlayerEnergy.CampaignCost * Difficulty.Selected;
    public override bool HasEntranceFee => !wasOfferedFree;
    public override bool AllowsStartingShip => false;

    /// <summary>The save key of the difficulty that was selected last.</summary>
    string DifficultyKey => "SelectDifficultMode" + challenge.Prize;

    public override Action<LoadoutPopup> ShowAgain
    {
        get
        {
            DailyChallenge lastChallenge = challenge;
            bool isFree = wasOfferedFree;
            return popup => popup.Show(lastChallenge, isFree);
        }
    }

    internal void Choose(DailyChallenge challenge, bool isFree)
    {
        this.challenge = challenge;
        wasOfferedFree = isFree;
        CurrentChallenge.Prize = challenge.Prize;
    }

    public override void SetUp()
    {
        LoadoutBoosters.RestoreSelection(SelectionKey);
        Popup.TitleText.Value = Localize(challenge.TitleKey);
        CampaignRewards.SetActive(false);
        ShipRow.SetActive(true);
        for (int i = 0; i < ShipButtons.Length; i++)
            ShowShip(ShipButtons[i], challenge.Ships[i]);
        Difficulty.Initialize(Difficulties.FromStored(SaveData.GetInt(DifficultyKey)), Refresh);
        Refresh();
    }

    void ShowShip(Button button, int ship)
    {
        bool canBeDrawn = challenge.CanPickShip(ship);
        button.Clicked.SetOnlyListener(() =>
        {
            if (!canBeDrawn)
                Popup.ShowShipInHangar(ship);
        });
        button.Transform.Find("Icon")!.GameObject.Get<Image>()!.Sprite = Sprite.Load($"pickups/ship-{ship:00}");
        button.Transform.Find("Lock")!.GameObject.SetActive(!canBeDrawn);
    }

    /// <summary>Shows the selected difficulty, with its reward and price.</summary>
    void Refresh()
    {
        Difficulty.Show(challenge.PassedDifficulties);
        Popup.StartButton.Dim(
            !Difficulty.IsUnlocked(challenge.PassedDifficulties) || !challenge.Ships.Any(challenge.CanPickShip)
        );
        if (!challenge.HasDifficulties)
        {
            Difficulty.Hide();
            ShipRow.Get<UIRect>()!.AnchoredPosition = PositionWithoutDifficulties;
            ShipRow.Transform.LocalScale = new Vector2(1.2f);
        }
        RewardTag.Show(new Prize(challenge.PrizeItem, 1));
        RewardTag.AmountText.Value = DailyChallengeRewards.GetBonusText(challenge.Prize, Difficulty.Selected);
        SaveData.SetInt(DifficultyKey, Difficulties.ToStored(Difficulty.Selected));
        Popup.EnergyText.Value = Energy.ToString(CultureInfo.InvariantCulture);
    }

    public override void Play()
    {
        // A new day may have started since the challenge was opened.
        ChallengeDays.RefillTurns();
        if (Popup.IsLeaving || challenge.TurnsLeft <= 0 || Difficulty.ExplainIfLocked(challenge.PassedDifficulties))
            return;
        int ship = challenge.PickShip();
        if (ship == 0)
        {
            ToastManager.Instance.Show(Localize("loadout_ship_missing"));
            return;
        }
        // The payment fails if the player has spent the money on boosters in the meantime.
        if (TryPayTurn() is not { } token)
            return;
        SetUpBattle(ship, token);
        Popup.PayAndStartBattle(BattleMode.Challenge, Energy);
    }

    /// <summary>
    /// Uses up a turn and pays for it, if it is not free. Returns a token that links the payment to the rewards, or
    /// null if the player cannot pay.
    /// </summary>
    string? TryPayTurn()
    {
        bool isFree = wasOfferedFree || challenge.IsNextTurnFree;
        string? token = isFree ? BindingTokens.Create() : Purchase.TryPay(challenge.Price, PaymentPurpose.Challenge);
        if (token == null)
            return null;
        challenge.TurnsLeft--;
        challenge.HasFreeTurnLeft = false;
        PaidEntry.AddPayment(isFree ? PaidEntry.FreeChallengeTurn : PaidEntry.ChallengeTurn, (int)challenge.Prize);
        return token;
    }

    void SetUpBattle(int ship, string token)
    {
        CurrentChallenge.Token = token;
        CurrentBattle.Level = (int)challenge.Prize;
        BattleEquipment.StartShip = ship;
        CurrentChallenge.Difficulty = Difficulty.Selected;
        CurrentChallenge.GrantedAmount = 0;
        CurrentChallenge.CollectedGold = 0;
        CurrentChallenge.PrizeWave = 0;
        // The log notes the start of a challenge as a reward of 0. The rewards that drop later have the same token.
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogDailyChallengeReward(challenge.Prize, Difficulty.Selected, amount: 0, token);
        AnalyticsManager.Instance.ReportDailyChallengeStart(challenge.Prize.ToString());
    }

    public override void SaveBoosterSelection() => LoadoutBoosters.SaveSelection(SelectionKey);
}
