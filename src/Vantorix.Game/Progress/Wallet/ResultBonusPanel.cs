using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// What the player gets after a battle on top of its gold. The gold is doubled without a click. If the battle has
/// earned too little or too much for that, there may be an offer instead: a wheel, or a bonus to claim. The number of
/// wheels and bonuses per day is limited.
/// </summary>
public partial class ResultBonusPanel : Component
{
    const string CooldownKey = "CountDownDoubleGold";
    const int FirstLevelWithWheel = 6;
    const int MaxWheelOffers = 19;
    const int WheelPercent = 70;
    const int CrystalWheelPercent = 10;
    const int PercentPerIgnoredOffer = 5;
    const float DoublingDelaySeconds = 0.6f;

    /// <summary>Seconds that the app must have run before the first offer, by campaign level.</summary>
    static readonly (int UpTo, int Seconds)[] SecondsBeforeFirstOffer =
    [
        (25, 60),
        (50, 90),
        (80, 120),
        (81, 180),
        (120, 150),
        (int.MaxValue, 180),
    ];

    /// <summary>The usual gold of a battle at the player's level, later raised to the bonus on offer.</summary>
    public int BonusGold;

    /// <summary>The gold of a battle is not doubled if it is this much. This is also the highest bonus.</summary>
    public int MaxBonusGold = 5000;

    /// <summary>Whether a wheel appears instead of an offer.</summary>
    public bool ShouldShowWheel;

    /// <summary>Whether that wheel is the one for crystals.</summary>
    public bool ShouldShowCrystalWheel;

    public GameObject? FreeMark;
    public GameObject? BonusSection;
    public GameObject? DoubledSection;
    public GameObject? GoldBonusPanel;
    public GameObject? CrystalBonusPanel;
    public GameObject? LastBonusGift;
    public Button? BonusButton;
    public Text? DoubledGoldText;
    public Text? BonusGoldText;
    public Text? RemainingBonusesText;

    bool isClaimed;

    /// <summary>Extra gold from doubling that is already granted but not shown yet.</summary>
    public int DoubledGold { get; private set; }

    static int ClaimedBonusesToday
    {
        get => SaveData.GetInt(SaveKeys.GoldBonusesToday);
        set => SaveData.SetInt(SaveKeys.GoldBonusesToday, value);
    }

    static bool HasBattleSubscription => Subscriptions.IsActive(SubscriptionKind.BattleSubscription);

    /// <summary>
    /// Gold that a battle at the player's level usually earns: half the level's gold, rounded down to hundreds.
    /// </summary>
    static int UsualGold
    {
        get
        {
            int tenthOfLevelGold = BattleGold.GetLevelGold(
                ProtectedData.Get(SaveKeys.CampaignLevel),
                Difficulties.Normal,
                divisor: 10
            );
            return tenthOfLevelGold * 5 / 100 * 100;
        }
    }

    /// <summary>
    /// The usual gold without the pilots' bonus. The gold of a battle is not doubled if it is no more than this.
    /// </summary>
    static int DoublingThreshold => BattleGold.GetBaseLevelGold(ProtectedData.Get(SaveKeys.CampaignLevel)) / 200 * 100;

    /// <summary>
    /// Grants the battle's gold a second time, unless it is very little or very much. As it is free and nobody would
    /// decline, it happens without a click, even if the player skips the result.
    /// </summary>
    public void DoubleBattleGold()
    {
        int earned = BattleEarnings.Gold;
        if (!FreeRewards.AreEnabled() || GameContext.Instance.IsTutorial)
            return;
        bool isTooLittle = earned <= DoublingThreshold;
        bool isTooMuch = Math.Min(earned, GetGoldWithoutBonuses(earned)) >= MaxBonusGold;
        if (isTooLittle || isTooMuch)
            return;
        DoubledGold = earned;
        FreeRewardCounters.CountClick();
        FreeRewards.GrantIfEnabled(GrantDoubledGold(), FreeRewardPlace.DoubleGold);
    }

    /// <summary>
    /// Returns the battle's gold without bonuses, such as those for a boss, the difficulty, pilots or the player's
    /// level. Only this gold is compared with the limit for doubling. Otherwise a bonus could lift the gold above the
    /// limit, and the player would end up with less.
    /// </summary>
    static int GetGoldWithoutBonuses(int earned) =>
        (BattleManager.HasInstance ? BattleManager.Instance.Mode : null) switch
        {
            CampaignMode => BattleGold.GetBaseLevelGold(CurrentBattle.Level),
            EndlessMode or BossCampaignMode => BattleGold.RemovePilotBonus(BattleGold.IsDoubled ? earned / 2 : earned),
            PlanetMode => BattleGold.RemovePilotBonus(earned),
            DailyChallengeMode => CurrentChallenge.RewardGold,
            _ => earned,
        };

    /// <summary>Shows the doubled gold, or else decides whether there is an offer, and which.</summary>
    public void Show()
    {
        foreach (GameObject? part in new[] { FreeMark, DoubledSection, GoldBonusPanel, CrystalBonusPanel })
            part?.SetActive(false);
        isClaimed = ShouldShowWheel = ShouldShowCrystalWheel = false;
        if (!FreeRewards.AreEnabled())
            return;
        BattleWheel.UpdateCrystalLimit();
        if (GameContext.Instance.IsTutorial)
            return;
        BonusGold = UsualGold;
        if (DoubledGold > 0)
        {
            ShowDoubled();
            return;
        }
        int earned = BattleEarnings.Gold;
        int level = ProtectedData.Get(SaveKeys.CampaignLevel);
        int secondsBeforeOffer = Array.Find(SecondsBeforeFirstOffer, row => level <= row.UpTo).Seconds;
        bool isTooEarly = PlayerSession.SecondsPlayed < secondsBeforeOffer;
        if (isTooEarly && earned <= BonusGold)
            return;
        if (earned >= MaxBonusGold)
            OfferBonus(countsIfIgnored: false);
        else if (!IsOnCooldown)
            OfferWheelOrBonus(level);
    }

    static bool IsOnCooldown =>
        Counters.ReadTimestamp(CooldownKey, TrustedTime.Instance.Now) > TrustedTime.Instance.Now;

    /// <summary>Shows the doubling, after the result has counted up to the gold earned in the battle.</summary>
    void ShowDoubled()
    {
        AnalyticsManager.Instance.FreeRewards.ReportDoubleGoldOffer();
        AnalyticsManager.Instance.FreeRewards.ReportOffer(FreeRewardPlace.DoubleGold);
        SetText(DoubledGoldText, "+" + FormatNumber(DoubledGold));
        DoubledGold = 0;
        DoubledSection?.SetActive(true);
        LastBonusGift?.SetActive(false);
        if (GoldDoublingView.HasInstance)
            GoldDoublingView.Instance.CallLater(
                GoldDoublingView.Instance.ShowDoubling,
                DoublingDelaySeconds,
                unscaled: true
            );
    }

    /// <summary>
    /// Chooses at random between the usual wheel, the one for crystals and a bonus, as far as the limits allow.
    /// </summary>
    void OfferWheelOrBonus(int level)
    {
        int spins = SaveData.GetInt(SaveKeys.ResultWheelSpinsToday);
        int shown = BattleWheelCounters.ShownToday;
        bool canSpin =
            spins < GameNumbers.MaxBattleGiftsPerDay && shown <= MaxWheelOffers && !ResultWheelPopup.IsOnCooldown;
        if (canSpin && level >= FirstLevelWithWheel && GameRandom.Range(0, 100) < WheelPercent)
        {
            ShouldShowWheel = true;
            return;
        }
        // Now there is either a bonus or, now and then, the wheel for crystals.
        bool hasBonus = !BattleManager.HasInstance || BattleManager.Instance.Mode.HasGoldReward;
        if (!hasBonus || ClaimedBonusesToday >= GameNumbers.MaxBattleGiftsPerDay)
            return;
        if (
            canSpin
            && GameRandom.Range(0, 100) < CrystalWheelPercent
            && PlayHistory.GetCrystalBonusesToday() < OperatorSettings.MaxCrystalBonusesPerDay
        )
            ShouldShowWheel = ShouldShowCrystalWheel = true;
        else
            OfferBonus(countsIfIgnored: true);
    }

    /// <summary>Offers a bonus, which grows with each offer that was ignored.</summary>
    /// <param name="countsIfIgnored">Whether the next bonus grows if the player ignores this one.</param>
    void OfferBonus(bool countsIfIgnored)
    {
        GoldBonusPanel?.SetActive(true);
        if (countsIfIgnored)
            OpenScreens.IsBonusOfferOpen = true;
        if (BonusGold >= MaxBonusGold)
            BonusGold = MaxBonusGold;
        else
            BonusGold += (int)(BonusGold * (PercentPerIgnoredOffer / 100f) * FreeRewardCounters.GetIgnoredOffers());
        SetText(BonusGoldText, FormatNumber(BonusGold));
        AnalyticsManager.Instance.FreeRewards.ReportOffer(FreeRewardPlace.BonusGold);
        // The last bonus of the day also brings a gift. After a battle with much gold there are further bonuses, but
        // these bring no gift.
        LastBonusGift?.SetActive(ClaimedBonusesToday == GameNumbers.MaxBattleGiftsPerDay - 1);
        SetText(
            RemainingBonusesText,
            ClaimedBonusesToday < GameNumbers.MaxBattleGiftsPerDay
                ? Localize("txt_video_watched", $"{ClaimedBonusesToday}/{GameNumbers.MaxBattleGiftsPerDay}")
                : ""
        );
        BonusButton?.GameObject.SetActive(true);
        BonusButton?.Clicked.SetOnlyListener(ClickBonusGold);
        ShowSubscriptionMark();
    }

    void ShowSubscriptionMark()
    {
        FreeMark?.SetActive(HasBattleSubscription);
        BonusSection?.SetActive(!HasBattleSubscription);
    }

    static void SetText(Text? text, string value)
    {
        if (text != null)
            text.Value = value;
    }

    public void ClickBonusGold()
    {
        AnalyticsManager.Instance.FreeRewards.ReportBonusClick("");
        Claim(GrantBonusGold(), FreeRewardPlace.BonusGold, isFree: HasBattleSubscription);
    }

    public void ClickBonusCrystal()
    {
        AnalyticsManager.Instance.FreeRewards.ReportCrystalBonusClick();
        Claim(GrantBonusCrystal(), FreeRewardPlace.BonusCrystal, isFree: false);
    }

    /// <summary>
    /// Claims the offer. Only the first click counts, and the offer stays if no free rewards are available.
    /// </summary>
    /// <param name="isFree">
    /// Whether a subscription pays for the bonus, so that it is not one of the free rewards.
    /// </param>
    void Claim(IEnumerator grant, FreeRewardPlace placement, bool isFree)
    {
        if (isClaimed || (!isFree && !FreeRewards.AreEnabled()))
            return;
        isClaimed = true;
        SoundManager.PlayClick();
        FreeRewardCounters.CountClick();
        if (isFree)
        {
            FreeRewards.CountForQuests();
            StartRoutine(grant);
        }
        else
        {
            FreeRewards.GrantIfEnabled(grant, placement);
        }
    }

    /// <summary>Called when the player leaves the result. An ignored offer makes the next one better.</summary>
    public void CountIgnoredOffer()
    {
        if (!OpenScreens.IsBonusOfferOpen || BonusGold < BattleEarnings.Gold)
            return;
        FreeRewardCounters.AddIgnoredOffers(1);
        OpenScreens.IsBonusOfferOpen = false;
    }

    /// <summary>Makes the wheel for crystals appear instead of an offer.</summary>
    public void OfferCrystalWheel() => ShouldShowWheel = ShouldShowCrystalWheel = true;
}
