using System.Globalization;

namespace Vantorix.Game;

/// <summary>Offers a revive during a countdown, which stops while another popup covers it.</summary>
public sealed class ReviveOfferPanel : Component
{
    /// <summary>
    /// Seconds of the countdown if the player can afford none of the offers: long enough to read the prices.
    /// </summary>
    const float SecondsWithoutChoice = 3;

    const float FadeInSeconds = 0.35f;

    const float PanelHeight = 480;
    const float PanelHeightWithFreeOffer = 620;

    /// <summary>Height of the line of prices, which is missing if there is only the free offer.</summary>
    const float PricesHeight = 44;

    const float ButtonRowY = 76;

    public static ReviveOfferPanel? Instance;

    public Button SkipButton = null!;
    public ReviveOfferButton[] PaidOfferButtons = [];

    /// <summary>The free offer. It is in the middle, where the mouse pointer reappears.</summary>
    public ReviveOfferButton FreeOfferButton = null!;
    public UIRect Panel = null!;
    public UIRect ButtonRow = null!;
    public Image CountdownRing = null!;
    public Text CountdownText = null!;
    public Text ReviveCountText = null!;
    public Text TitleText = null!;
    public Text WaveText = null!;
    public Text SavingsText = null!;

    public float SecondsLeft;

    float totalSeconds;

    protected override void Wake() => Instance = this;

    protected override void Start() => SkipButton.Clicked.SetOnlyListener(ClickSkip);

    protected override void OnEnable()
    {
        ControlGroup group = Get<ControlGroup>()!;
        group.Alpha = 0;
        group.TweenAlpha(1, FadeInSeconds);
        group.IgnoreClicksUntilPause();
        BattleManager battle = BattleManager.Instance;
        ReviveCountText.Value = $"{battle.Revives.OffersMade}/{Revives.GetMaxOffers(battle.Mode)}";
        ShowProgress();
        AnalyticsManager.Instance.ReportReviveOffer();
        List<ReviveOffer> offers = ReviveOffers.CreateOffers();
        ReportOffers(offers);
        bool hasChoice = ShowOffers(offers);
        totalSeconds = hasChoice ? OperatorSettings.ReviveChoiceSeconds : SecondsWithoutChoice;
        SecondsLeft = totalSeconds;
    }

    /// <summary>Puts the offers on their buttons. Returns whether the player can accept one of them.</summary>
    bool ShowOffers(List<ReviveOffer> offers)
    {
        ReviveOffer? freeOffer = offers.Find(static offer => offer.CostsNothing);
        List<ReviveOffer> paidOffers = offers.FindAll(static offer => !offer.CostsNothing);
        FitHeight(hasFreeOffer: freeOffer != null, hasPaidOffers: paidOffers.Count > 0);
        ShowSavings(paidOffers.Exists(static offer => offer.Price.Crystals > 0));
        FreeOfferButton.Show(freeOffer);
        for (int i = 0; i < PaidOfferButtons.Length; i++)
            PaidOfferButtons[i].Show(i < paidOffers.Count ? paidOffers[i] : null);
        bool hasAffordableOffer = Array.Exists(
            PaidOfferButtons,
            static offer => offer.GameObject.IsActiveSelf && offer.Button.Interactable
        );
        return freeOffer != null || hasAffordableOffer;
    }

    void FitHeight(bool hasFreeOffer, bool hasPaidOffers)
    {
        float height = hasFreeOffer ? PanelHeightWithFreeOffer : PanelHeight;
        float unusedHeight = hasPaidOffers ? 0 : PricesHeight;
        Panel.SizeDelta = Panel.SizeDelta with { Y = height - unusedHeight };
        ButtonRow.AnchoredPosition = new Vector2(0, ButtonRowY - unusedHeight);
    }

    static void ReportOffers(List<ReviveOffer> offers)
    {
        AnalyticsManager analytics = AnalyticsManager.Instance;
        int level = CurrentBattle.Level;
        bool isAtBoss = BattleManager.Instance.Revives.LastOfferBoss != 0;
        bool hasOrdinaryOffer = offers.Exists(static offer => offer.IsCountedAsRevive);
        if (isAtBoss)
            analytics.ReportReviveOfferAtBoss(level, hasOrdinaryOffer ? "Normal" : "Booster");
        else
            analytics.ReportReviveOfferAtWave(level);
        if (offers.Exists(static offer => offer.IsFreeReward))
            analytics.FreeRewards.ReportOffer(FreeRewardPlace.SaveMe);
    }

    /// <summary>Shows how far the player has come, and so what declining would cost.</summary>
    void ShowProgress()
    {
        if (BattleManager.Instance.Revives.LastOfferBoss != 0 && BattleMode.GetBossHealthPercent() is { } healthLeft)
            TitleText.Value = Localize("txt_saveme_boss_campaign", healthLeft);
        else
            TitleText.Value = Localize("revive_title");
        string? wave = GetWaveTitle();
        // Some modes announce a wave with a word, which does not tell how far the player has come.
        bool isNumber = wave != null && char.IsAsciiDigit(wave[0]);
        WaveText.Value = isNumber ? Localize("battle_wave", wave!) : "";
    }

    static string? GetWaveTitle()
    {
        if (!LevelManager.HasInstance || LevelManager.Instance.WaveNumber < 1)
            return null;
        int wave = LevelManager.Instance.WaveNumber;
        int waveCount = LevelManager.Instance.WaveCount;
        return wave > waveCount ? $"{wave}" : BattleManager.Instance.Mode.GetWaveTitle(wave, waveCount);
    }

    /// <summary>If an offer costs crystals, shows the ship that the player could buy with them.</summary>
    void ShowSavings(bool costsCrystals)
    {
        string? text = costsCrystals ? SavingsGoal.ProgressText : null;
        SavingsText.GameObject.SetActive(text != null);
        SavingsText.Value = text ?? "";
    }

    protected override void Update()
    {
        if (!PopupManager.IsScreenFree || BattleScreen.Instance is { Pause.IsInBackground: true })
            return;
        SecondsLeft -= Time.Delta;
        CountdownRing.Fill = Math.Clamp(SecondsLeft / totalSeconds, 0, 1);
        string secondsLeft = ((int)Math.Max(0, SecondsLeft)).ToString(CultureInfo.InvariantCulture);
        if (secondsLeft != CountdownText.Value)
            SoundManager.Instance.PlayInterfaceSound("count", isOneShot: true);
        CountdownText.Value = secondsLeft;
        if (SecondsLeft <= 0)
            ClickSkip();
    }

    public void ClickSkip()
    {
        SoundManager.PlayClick();
        BattleScreen.Instance?.ReviveDialog.Hide();
        BattleManager.Instance.EndLostBattle();
    }
}

/// <summary>A button for one way to revive, with its price and the amount that the player lacks.</summary>
public sealed class ReviveOfferButton : Component
{
    public Button Button = null!;
    public Image Icon = null!;
    public Image? CurrencyIcon;
    public Text? PriceText;
    public Text? MissingAmountText;
    public Text? EnergyText;
    public GameObject? EnergyPanel;

    public void Show(ReviveOffer? offer)
    {
        GameObject.SetActive(offer != null);
        if (offer == null)
            return;
        Icon.Sprite = Sprite.Load(offer.Picture, offer.Palette);
        Button.Clicked.SetOnlyListener(() => ConfirmAndAccept(offer));
        // The button of the free offer has no price.
        if (PriceText != null)
            ShowPrice(offer, PriceText);
    }

    /// <summary>
    /// Accepts an offer, after a dialog for missing energy or a high price if necessary. The countdown waits meanwhile.
    /// </summary>
    void ConfirmAndAccept(ReviveOffer offer)
    {
        if (!EnergyRegeneration.RegenerateAndCheckEnergy(offer.Energy))
            EnergyOfferPopup.Instance.Show(null, true, () => Show(offer));
        else if (ReviveOffers.GetConfirmationQuestion(offer.Price) is { } question)
            ConfirmPopup.Instance.Show(question, () => BattleScreen.Instance?.ReviveDialog.Accept(offer));
        else
            BattleScreen.Instance?.ReviveDialog.Accept(offer);
    }

    /// <summary>
    /// Shows the price in money and energy, and what the player lacks. Only a lack of money disables the button. If
    /// energy is missing, a click offers some.
    /// </summary>
    void ShowPrice(ReviveOffer offer, Text priceText)
    {
        bool isGold = offer.Price.Gold > 0;
        int price = isGold ? offer.Price.Gold : offer.Price.Crystals;
        int missingMoney = price - ProtectedData.Get(isGold ? SaveKeys.Gold : SaveKeys.Crystals);
        CurrencyIcon!.Sprite = Sprite.Load(isGold ? "icons/gold" : "icons/crystal");
        priceText.Value = FormatNumber(price);
        priceText.Color = missingMoney > 0 ? PriceTag.UnaffordableColor : Color.White;
        Button.Interactable = missingMoney <= 0;

        bool hasEnergy = EnergyRegeneration.RegenerateAndCheckEnergy(offer.Energy);
        int missingEnergy = hasEnergy ? 0 : offer.Energy - PlayerEnergy.GetAmount();
        EnergyPanel!.SetActive(offer.Energy > 0);
        EnergyText!.Value = FormatNumber(offer.Energy);
        EnergyText.Color = hasEnergy ? Color.White : PriceTag.UnaffordableColor;

        int missing = missingMoney > 0 ? missingMoney : missingEnergy;
        Button.Dim(missing > 0);
        MissingAmountText!.Value = missing > 0 ? Localize("revive_missing_amount", FormatNumber(missing)) : "";
    }
}
