/*
 * Runs the loadout for a daily challenge card. Show stores the card before Start reads it to pick
 * the set-up. SetUpChallenge then wires the ship buttons once, while ShowChallenge runs again
 * after each change of difficulty. ClickStart checks the energy and calls PlayChallenge, which
 * settles the entrance fee, fills the static values for the battle and leaves the energy to
 * StartBattle.
 */
using System.Globalization;

namespace Vantorix.Game;

// The daily challenge: its own difficulties, an entrance fee, and a ship drawn from those of the card.
public partial class UILoadout
{
    public GameObject payRow = null!;
    public GameObject shipRow = null!;

    /// <summary>The ships of a card. A ship that the player lacks leads to the hangar.</summary>
    public Button[] challengeShips = [];

    /// <summary>The kind of reward, and the bonus for the selected difficulty.</summary>
    public PrizeTag challengePrize = null!;

    const string ChallengeSelectionKey = "DailyChalegen";

    static readonly Vector2 InPlaceOfDifficulties = new(0, -5);

    DailyChallenge? challenge;
    bool isFreeTurn;

    /// <summary>
    /// Costs one, two or three times the campaign energy for index 0, 1 or 2. The label, the check
    /// in ClickStart and the payment all read this, so they agree.
    /// </summary>
    int ChallengeEnergy => ItemManager.costEnergyCampaign * (index + 1);

    static string DifficultyKey(DailyChallenge card) => "SelectDifficultMode" + card.Kind;

    internal void Show(DailyChallenge card, bool isFree)
    {
        challenge = card;
        isFreeTurn = isFree;
        ItemManager.typeChallenge = card.Kind;
        ShowOnTop();
    }

    void SetUpChallenge(DailyChallenge card)
    {
        LoadoutBoosters.RestoreSelection(ChallengeSelectionKey);
        txtLevelCampaign.Value = Localize(card.Title);
        // A saved value outside 0 to 2 would make ShowDifficulty read past the end of
        // DifficultyKeys.
        index = Math.Clamp(MGEncryptedData.GetInt(DifficultyKey(card)), 0, MaxDifficulty);
        btnSpaceship.GameObject.SetActive(false);
        payRow.SetActive(false);
        shipRow.SetActive(true);
        // Buttons and ships are matched by position, so the card needs at least as many ships as
        // there are buttons.
        for (int i = 0; i < challengeShips.Length; i++)
        {
            int ship = card.Ships[i];
            bool isAllowed = card.Allows(ship);
            challengeShips[i]
                .OnClick.Set(() =>
                {
                    if (!isAllowed)
                        OpenHangarFor(ship);
                });
            challengeShips[i].Transform.Find("Icon")!.GameObject.Get<Image>()!.Sprite = Sprite.Load(
                $"pickups/ship-{ship:00}"
            );
            challengeShips[i].Transform.Find("Lock")!.GameObject.SetActive(!isAllowed);
        }
        ShowChallenge(card);
    }

    void ShowChallenge(DailyChallenge card)
    {
        ShowDifficulty(card.Passed);
        // With Passed at 1, difficulties 0 and 1 are open and 2 is dimmed. PlayChallenge tests
        // both conditions again and explains a refusal with a toast.
        btnStart.Dim(index > card.Passed || !card.Ships.Any(card.Allows));
        // Must come after ShowDifficulty, which sets the arrows by index and would show them
        // again.
        if (!card.HasDifficulties)
        {
            btnBack.GameObject.SetActive(false);
            btnNext.GameObject.SetActive(false);
            modePlate.GameObject.SetActive(false);
            Array.ForEach(stars, static star => star.GameObject.SetActive(false));
            shipRow.Get<UIRect>()!.AnchoredPosition = InPlaceOfDifficulties;
            shipRow.Transform.LocalScale = new Vector2(1.2f);
        }
        challengePrize.Show(new Prize(card.Prize, 1));
        challengePrize.amount.Value = UiEndGameDailyChallenge.BonusText(card.Kind, index);
        MGEncryptedData.SetInt(DifficultyKey(card), index);
        txtEnergy.Value = ChallengeEnergy.ToString(CultureInfo.InvariantCulture);
    }

    void OpenHangarFor(int ship)
    {
        // The boosters are refunded here, and isClickPlay then keeps RefundUnused from doing it a
        // second time. Reopen captures the card and the free turn for the way back.
        SoundManager.PlayClick();
        LoadoutBoosters.RefundAll();
        isClickPlay = true;
        ItemManager.shipRecommend = ship;
        ItemManager.clickUpgradeHome = 2;
        HideUntilReturn(static () => WaitScene.LoadScene("Upgrade"), Reopen);
    }

    void PlayChallenge(DailyChallenge card)
    {
        // A new day may have started since the card was opened.
        ChallengeDays.RefillTurns();
        // StartBattle also checks isClickPlay, but only after the fee, so a second press has to be
        // stopped here.
        if (isClickPlay || card.Left <= 0 || !CheckDifficultyUnlocked(card.Passed))
            return;
        // A result of 0 means that no ship could be drawn. This is settled before the payment, so
        // the player loses neither money nor a turn.
        int ship = card.DrawShip();
        if (ship == 0)
        {
            ToastManager.instance.Show(Localize("txt_condition_daily"));
            return;
        }
        isFreeTurn |= card.IsFree;
        // The player may have spent the money on boosters meanwhile, so the payment can fail.
        string? token = isFreeTurn
            ? MGUtils.NewId_FromRandomLong()
            : Purchase.TryPay(card.Price, PaymentPurpose.Challenge);
        if (token == null)
            return;
        // Reached only with a token, so a failed payment leaves the turn unused.
        card.Left--;
        card.IsPaid = false;
        PaidEntry.AddPayment(isFreeTurn ? PaidEntry.FreeCard : PaidEntry.Card, (int)card.Kind);
        DailyChallenge.Token = token;
        GameManager.levelScene = (int)card.Kind;
        // Ships count from 1 on the card but from 0 here, so ship 3 is stored as 2.
        ItemManager.startShip = ship - 1;
        ItemManager.ChallengeDifficulty = index;
        ItemManager.totalReward = 0;
        ItemManager.totalRewardGold = 0;
        ItemManager.totalRewardStone.Clear();
        ItemManager.listLuckyWave.Clear();
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimDailyChallenge(card.Kind, index, 0, token);
        AnalyticsManager.Instance.PlayDailyChallenge(card.Kind.ToString());
        StartBattle(BattleMode.Challenge, ChallengeEnergy);
    }
}
