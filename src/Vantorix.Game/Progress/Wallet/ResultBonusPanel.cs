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

    /// <summary>
    /// The gold of a battle is not doubled if it is this much. It is also the most that a bonus contains, before it is
    /// raised for ignored offers.
    /// </summary>
    const int MaxGold = 5000;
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

    /// <summary>Whether a wheel appears instead of an offer.</summary>
    public bool ShouldShowWheel;

    /// <summary>Whether that wheel is the one for crystals.</summary>
    public bool ShouldShowCrystalWheel;

    public GameObject? FreeMark;
    public GameObject? BonusSection;
    public GameObject? DoubledSection;
    public GameObject? GoldBonusPanel;
    public GameObject? LastBonusGiftIcon;
    public Button? BonusButton;
    public Text? DoubledGoldText;
    public Text? BonusGoldText;
    public Text? RemainingBonusesText;

    /// <summary>The gold of the bonus on offer.</summary>
    int bonusGold;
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
    static int UsualGold => RoundDownToHundreds(BattleGold.HalfOfCurrentLevel);

    /// <summary>
    /// The same without the pilots' bonus. The gold of a battle is only doubled if it is more than this.
    /// </summary>
    static int DoublingThreshold =>
        RoundDownToHundreds(BattleGold.GetBaseLevelGold(ProtectedData.Get(SaveKeys.CampaignLevel)) / 2);

    static int RoundDownToHundreds(int gold) => gold / 100 * 100;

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
        bool isTooMuch = Math.Min(earned, GetGoldWithoutBonuses(earned)) >= MaxGold;
        if (isTooLittle || isTooMuch)
            return;
        DoubledGold = earned;
        FreeRewardCounters.CountClick();
        FreeRewards.GrantIfEnabled(GrantDoubledGold, FreeRewardPlace.DoubleGold);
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
            DailyChallengeMode => CurrentChallenge.CollectedGold,
            _ => earned,
        };

    /// <summary>Shows the doubled gold. If it was not doubled, decides whether there is an offer, and which.</summary>
    public void Show()
    {
        foreach (GameObject? part in new[] { FreeMark, DoubledSection, GoldBonusPanel })
            part?.SetActive(false);
        isClaimed = ShouldShowWheel = ShouldShowCrystalWheel = false;
        if (!FreeRewards.AreEnabled())
            return;
        BattleWheel.UpdateCrystalLimit();
        if (GameContext.Instance.IsTutorial)
            return;
        if (DoubledGold > 0)
            ShowDoubled();
        else
            ShowOfferIfDue();
    }

    /// <summary>
    /// Soon after the start of the game, there is an offer only if the battle has earned more than usual.
    /// </summary>
    void ShowOfferIfDue()
    {
        int level = ProtectedData.Get(SaveKeys.CampaignLevel);
        int secondsBeforeOffer = Array.Find(SecondsBeforeFirstOffer, row => level <= row.UpTo).Seconds;
        bool isTooEarly = PlayerSession.SecondsPlayed < secondsBeforeOffer;
        if (isTooEarly && BattleEarnings.Gold <= UsualGold)
            return;
        if (BattleEarnings.Gold >= MaxGold)
            OfferBonus(countsIfIgnored: false);
        else if (!IsOnCooldown)
            OfferWheelOrBonus(level);
    }

    static bool IsOnCooldown =>
        PlayerValues.ReadTimestamp(CooldownKey, TrustedTime.Instance.Now) > TrustedTime.Instance.Now;

    /// <summary>Shows the doubling, after the result has counted up to the gold earned in the battle.</summary>
    void ShowDoubled()
    {
        AnalyticsManager.Instance.FreeRewards.ReportDoubleGoldOffer();
        AnalyticsManager.Instance.FreeRewards.ReportOffer(FreeRewardPlace.DoubleGold);
        SetText(DoubledGoldText, "+" + FormatNumber(DoubledGold));
        DoubledGold = 0;
        DoubledSection?.SetActive(true);
        LastBonusGiftIcon?.SetActive(false);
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
        bonusGold = CalculateBonusGold();
        SetText(BonusGoldText, FormatNumber(bonusGold));
        AnalyticsManager.Instance.FreeRewards.ReportOffer(FreeRewardPlace.BonusGold);
        // The last bonus of the day also brings a gift. After a battle with much gold there are further bonuses, but
        // these bring no gift.
        LastBonusGiftIcon?.SetActive(ClaimedBonusesToday == GameNumbers.MaxBattleGiftsPerDay - 1);
        SetText(
            RemainingBonusesText,
            ClaimedBonusesToday < GameNumbers.MaxBattleGiftsPerDay
                ? Localize("free_gift_count_today", $"{ClaimedBonusesToday}/{GameNumbers.MaxBattleGiftsPerDay}")
                : ""
        );
        BonusButton?.GameObject.SetActive(true);
        BonusButton?.Clicked.SetOnlyListener(ClickBonusGold);
        ShowSubscriptionMark();
    }

    static int CalculateBonusGold()
    {
        int usualGold = UsualGold;
        if (usualGold >= MaxGold)
            return MaxGold;
        return usualGold + (int)(usualGold * (PercentPerIgnoredOffer / 100f) * FreeRewardCounters.GetIgnoredOffers());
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

    /// <summary>
    /// Claims the bonus. Only the first click counts, and the offer stays if no free rewards are available. With the
    /// subscription, it is not one of the free rewards.
    /// </summary>
    public void ClickBonusGold()
    {
        AnalyticsManager.Instance.FreeRewards.ReportGoldBonusClick();
        bool isPartOfSubscription = HasBattleSubscription;
        if (isClaimed || (!isPartOfSubscription && !FreeRewards.AreEnabled()))
            return;
        isClaimed = true;
        SoundManager.PlayClick();
        FreeRewardCounters.CountClick();
        if (isPartOfSubscription)
        {
            FreeRewards.CountForQuests();
            StartRoutine(GrantBonusGold());
        }
        else
        {
            FreeRewards.GrantIfEnabled(GrantBonusGold(), FreeRewardPlace.BonusGold);
        }
    }

    /// <summary>Called when the player leaves the result. An ignored offer makes the next one better.</summary>
    public void CountIgnoredOffer()
    {
        if (!OpenScreens.IsBonusOfferOpen || bonusGold < BattleEarnings.Gold)
            return;
        FreeRewardCounters.AddIgnoredOffers(1);
        OpenScreens.IsBonusOfferOpen = false;
    }
}
