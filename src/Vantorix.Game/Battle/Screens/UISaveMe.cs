using System.Globalization;

namespace Vantorix.Game;

/// <summary>Offers a revive during a countdown, which stops while another popup covers it.</summary>
public sealed class UISaveMe : Component
{
    /// <summary>
    /// Seconds of the countdown if the player can afford none of the offers: long enough to read the prices.
    /// </summary>
    const float SecondsWithoutChoice = 3;

    const float FadeIn = 0.35f;

    /// <summary>
    /// Heights of the panel without and with a free offer, and of the line of prices, which is missing if there is only
    /// the free offer.
    /// </summary>
    const float Room = 480;
    const float RoomWithFree = 620;
    const float PricesHeight = 44;

    const float ChoicesY = 76;

    public static UISaveMe? instance;

    public Button btnSkip = null!;
    public ReviveAnswer[] reviveButtons = [];

    /// <summary>The free offer. It is in the middle, where the mouse pointer reappears.</summary>
    public ReviveAnswer free = null!;
    public UIRect panel = null!;
    public UIRect choices = null!;
    public Image imgAround = null!;
    public Text txtCountdown = null!;
    public Text txtCountSave = null!;
    public Text txtTitle = null!;
    public Text txtWave = null!;
    public Text txtSavings = null!;

    public float timeRun;

    float totalTime;

    protected override void Wake() => instance = this;

    protected override void Start() => btnSkip.OnClick.Set(ClickSkip);

    protected override void OnEnable()
    {
        CanvasGroup group = Get<CanvasGroup>()!;
        group.Alpha = 0;
        group.TweenAlpha(1, FadeIn);
        group.IgnoreTapsUntilPause();
        txtCountSave.Value = $"{GameManager.countSave}/{GameManager.Instance.GetMaxRevive()}";
        ShowProgress();
        AnalyticsManager.Instance.ShowSaveMe();
        List<ReviveOffer> offers = ReviveOffers.Find();
        ReportOffers(offers);
        ReviveOffer? freeOffer = offers.Find(static offer => offer.IsFree || offer.IsVideo);
        free.Show(freeOffer);
        offers.Remove(freeOffer!);
        float unusedHeight = offers.Count == 0 ? PricesHeight : 0;
        panel.SizeDelta = panel.SizeDelta with { Y = (freeOffer != null ? RoomWithFree : Room) - unusedHeight };
        choices.AnchoredPosition = new Vector2(0, ChoicesY - unusedHeight);
        ShowSavings(offers.Exists(static offer => offer.Price.Crystals > 0));
        for (int i = 0; i < reviveButtons.Length; i++)
            reviveButtons[i].Show(i < offers.Count ? offers[i] : null);
        bool hasAffordableOffer = Array.Exists(
            reviveButtons,
            static answer => answer.GameObject.ActiveSelf && answer.button.Interactable
        );
        bool hasChoice = freeOffer != null || hasAffordableOffer;
        totalTime = hasChoice ? ItemManager.time_save_me_count : SecondsWithoutChoice;
        timeRun = totalTime;
    }

    static void ReportOffers(List<ReviveOffer> offers)
    {
        AnalyticsManager analytics = AnalyticsManager.Instance;
        int level = GameManager.levelScene;
        if (GameManager.Instance.dieByBossCampaign != 0)
            analytics.Show_Revive_By_Boss(level, offers.Exists(static offer => offer.Counts) ? "Normal" : "Booster");
        else
            analytics.Show_Revive_By_Wave(level);
        if (offers.Exists(static offer => offer.IsVideo))
            analytics.VideoPopupShow(PlacementName.SaveMe);
    }

    /// <summary>Shows how far the player has come, and so what declining would cost.</summary>
    void ShowProgress()
    {
        txtTitle.Value =
            GameManager.Instance.dieByBossCampaign != 0 && BattleMode.BossHealthLeft() is { } left
                ? Localize("txt_saveme_boss_campaign", left)
                : Localize("title_revive");
        string? wave = WaveTitle();
        // Some modes announce a wave with a word, which does not tell how far the player has come.
        txtWave.Value = wave != null && char.IsAsciiDigit(wave[0]) ? Localize("txt_wave_x", wave) : "";
    }

    static string? WaveTitle()
    {
        if (!LevelManager.instanceExists || LevelManager.Instance.countWave < 1)
            return null;
        int wave = LevelManager.Instance.countWave;
        int waveCount = LevelManager.Instance.waveLength;
        return wave > waveCount ? $"{wave}" : GameManager.Instance.Mode.WaveTitle(wave, waveCount);
    }

    /// <summary>If an offer costs crystals, shows the ship that the player could buy with them.</summary>
    void ShowSavings(bool costsCrystals)
    {
        string? text = costsCrystals ? SavingGoal.ProgressText : null;
        txtSavings.GameObject.SetActive(text != null);
        txtSavings.Value = text ?? "";
    }

    protected override void Update()
    {
        if (!PopupManager.IsScreenFree || UIGameplay.instance is { isInBackground: true })
            return;
        timeRun -= Time.Delta;
        imgAround.Fill = Math.Clamp(timeRun / totalTime, 0, 1);
        string secondsLeft = ((int)Math.Max(0, timeRun)).ToString(CultureInfo.InvariantCulture);
        if (secondsLeft != txtCountdown.Value)
            SoundManager.instance.PlaySoundUI("count", isOneShot: true);
        txtCountdown.Value = secondsLeft;
        if (timeRun <= 0)
            ClickSkip();
    }

    public void ClickSkip()
    {
        SoundManager.PlayClick();
        UIGameplay.instance?.HideSaveMe();
        GameManager.Instance.EndLostBattle();
    }
}

/// <summary>A button for one way to revive, with its price and the amount that the player lacks.</summary>
public sealed class ReviveAnswer : Component
{
    public Button button = null!;
    public Image icon = null!;
    public Image? money;
    public Text? cost;
    public Text? missingAmount;
    public Text? energy;
    public GameObject? needsEnergy;

    /// <summary>
    /// Accepts an offer, after a dialog for missing energy or a high price if necessary. The countdown waits meanwhile.
    /// </summary>
    void Choose(ReviveOffer offer)
    {
        if (!EnergyTimeManager.CheckEnoughEnergy(offer.Energy))
            PopupBonusEnergy.Instance.Show(null, true, () => Show(offer));
        else if (ReviveOffers.ConfirmationFor(offer.Price) is { } question)
            DialogConfirm.Instance.Show(question, () => UIGameplay.instance?.AcceptRevive(offer));
        else
            UIGameplay.instance?.AcceptRevive(offer);
    }

    public void Show(ReviveOffer? offer)
    {
        GameObject.SetActive(offer != null);
        if (offer == null)
            return;
        icon.Sprite = Sprite.Load(offer.Picture, offer.Palette);
        button.OnClick.Set(() => Choose(offer));
        if (cost == null)
            return;
        bool isGold = offer.Price.Gold > 0;
        int price = isGold ? offer.Price.Gold : offer.Price.Crystals;
        int missingMoney = price - DecodeData.Get(isGold ? SaveKeys.GOLD : SaveKeys.CRYSTAl);
        int missingEnergy = 0;
        if (!EnergyTimeManager.CheckEnoughEnergy(offer.Energy))
            missingEnergy = offer.Energy - ItemManager.GetPVPEnergy();
        money!.Sprite = Sprite.Load(isGold ? "icons/gold" : "icons/crystal");
        cost.Value = Number(price);
        needsEnergy!.SetActive(offer.Energy > 0);
        energy!.Value = Number(offer.Energy);
        cost.Color = missingMoney > 0 ? PriceTag.UnaffordableColor : Color.White;
        energy.Color = missingEnergy > 0 ? PriceTag.UnaffordableColor : Color.White;
        button.Interactable = missingMoney <= 0;
        int missing = missingMoney > 0 ? missingMoney : missingEnergy;
        button.Dim(missing > 0);
        missingAmount!.Value = missing > 0 ? Localize("price_lacks", Number(missing)) : "";
    }
}
