namespace Vantorix.Game;

/// <summary>
/// The popup for founding a clan, and for changing everything but its name. The template contains the texts for a new
/// clan. What <see cref="Edit"/> changes is gone with the popup, which is destroyed when it closes.
/// </summary>
public sealed class ClanEditorPopup : SingletonPopup<ClanEditorPopup>
{
    const int MinNameLength = 3;

    // Founding a clan costs gold and crystals. With a golden emblem it costs more crystals.
    const int FoundingGold = 100_000;
    const int FoundingCrystals = 10;
    const int FoundingCrystalsForGoldenEmblem = 20;

    // Changing to a common emblem costs gold, to a golden one crystals.
    const int EmblemChangeGold = 10_000;
    const int GoldenEmblemChangeCrystals = 10;

    public const int FreeEmblemVipLevel = 10;

    public InputField NameField = null!;
    public InputField DescriptionField = null!;
    public Image EmblemImage = null!;
    public Text TitleText = null!;
    public Text SubmitButtonText = null!;
    public Text EmblemPriceText = null!;
    public Stepper RequiredLevelStepper = null!;
    public Stepper JoinFeeStepper = null!;
    public PriceTag PriceTag = null!;

    /// <summary>
    /// What the player has last entered for a new clan. It is kept until the server has founded the clan, so that
    /// nobody has to type it again if the name is taken, the connection fails or the popup was closed.
    /// </summary>
    static ClanInfo? draft;

    Action<ClanInfo>? onSubmit;

    /// <summary>Null while a new clan is founded.</summary>
    ClanInfo? editedClan;
    int chosenEmblem;

    static ClanEditorPopup() => World.OnReset(static () => draft = null);

    protected override InputField? RequestedField => editedClan == null ? NameField : null;

    ClanInfo EnteredClan =>
        new()
        {
            Name = NameField.Value.Trim(),
            Description = DescriptionField.Value.Trim(),
            Emblem = chosenEmblem,
            RequiredLevel = RequiredLevelStepper.Value,
            JoinFee = JoinFeeStepper.Value,
        };

    protected override void Start() => NameField.Submitted.Add(_ => DescriptionField.Focus());

    /// <summary>Opens the popup for a new clan.</summary>
    public void Show(Action<ClanInfo> onSubmit)
    {
        this.onSubmit = onSubmit;
        ClanInfo clan = draft ?? new() { Emblem = GameRandom.Range(0, ClanRules.CommonEmblemCount) };
        NameField.Value = clan.Name;
        DescriptionField.Value = clan.Description;
        ShowTerms(clan);
        ShowOnTop();
    }

    /// <summary>Opens the popup for an existing clan.</summary>
    public void Edit(ClanInfo clan, Action<ClanInfo> onSubmit)
    {
        this.onSubmit = onSubmit;
        editedClan = clan;
        NameField.Value = clan.Name;
        NameField.Interactable = false;
        DescriptionField.Value = ClanTexts.GetMotto(clan);
        TitleText.Key = "clan_edit";
        SubmitButtonText.Key = "clan_save";
        PriceTag.GameObject.SetActive(false);
        ShowTerms(clan);
        ShowOnTop();
    }

    /// <summary>Shows the emblem, and what new members need: a campaign level and a fee.</summary>
    void ShowTerms(ClanInfo clan)
    {
        ShowEmblem(clan.Emblem);
        // A leader can require at most half of their own level, rounded down to a full step.
        int steps = HomeEntries.HighestOpenLevel / 2 / ClanRules.RequiredLevelStep;
        int maxLevel = Math.Min(ClanRules.MaxRequiredLevel, steps * ClanRules.RequiredLevelStep);
        RequiredLevelStepper.Show(
            clan.RequiredLevel,
            min: 0,
            max: Math.Max(clan.RequiredLevel, maxLevel),
            step: ClanRules.RequiredLevelStep,
            static needed => needed == 0 ? Localize("clan_need_none") : Localize("clan_need_level", needed)
        );
        JoinFeeStepper.Show(
            clan.JoinFee,
            min: 0,
            max: ClanRules.MaxDonatedGold,
            step: ClanRules.DonationStep,
            static gold => gold == 0 ? Localize("clan_fee_none") : Localize("clan_fee", FormatNumber(gold))
        );
    }

    static bool IsGolden(int emblem) => emblem >= ClanRules.CommonEmblemCount;

    static int GetFoundingCrystals(int emblem) => IsGolden(emblem) ? FoundingCrystalsForGoldenEmblem : FoundingCrystals;

    /// <summary>Returns the price of changing the emblem: gold for a common one, crystals for a golden one.</summary>
    static (int Gold, int Crystals) GetEmblemChangePrice(int emblem)
    {
        if (VipStatus.Level >= FreeEmblemVipLevel)
            return (0, 0);
        return IsGolden(emblem) ? (0, GoldenEmblemChangeCrystals) : (EmblemChangeGold, 0);
    }

    public static void PayEmblemChange(int emblem)
    {
        (int gold, int crystals) = GetEmblemChangePrice(emblem);
        Wallet.TryPay(gold, GoldUse.ChangeAvatar);
        Wallet.TryPay(crystals, CrystalUse.ChangeAvatar, null, TransactionSource.None);
    }

    void ShowEmblem(int emblem)
    {
        chosenEmblem = emblem;
        EmblemImage.Sprite = ClanScreen.GetEmblemSprite(emblem);
        if (editedClan == null)
            PriceTag.Show(new(FoundingGold, GetFoundingCrystals(emblem)));
        bool isChange = editedClan != null && emblem != editedClan.Emblem;
        EmblemPriceText.Value = isChange ? DescribeEmblemPrice(emblem) : "";
    }

    static string DescribeEmblemPrice(int emblem) =>
        GetEmblemChangePrice(emblem) switch
        {
            (0, 0) => "",
            (0, var crystals) => Localize("clan_emblem_price_golden", FormatNumber(crystals)),
            var (gold, _) => Localize("clan_emblem_price", FormatNumber(gold)),
        };

    public void ChooseEmblem()
    {
        SoundManager.PlayClick();
        ChooseEmblemPopup.Instance.Show(chosenEmblem, DescribeEmblemPrices(), ShowEmblem);
    }

    (string Common, string Golden) DescribeEmblemPrices()
    {
        const int AnyCommonEmblem = 0;
        const int AnyGoldenEmblem = ClanRules.CommonEmblemCount;
        if (editedClan != null)
            return (DescribeEmblemPrice(AnyCommonEmblem), DescribeEmblemPrice(AnyGoldenEmblem));
        return (
            Localize("clan_create_price", FoundingCrystals),
            Localize("clan_create_price", FoundingCrystalsForGoldenEmblem)
        );
    }

    /// <summary>Checks what the player has entered, and whether they can pay for it. Then submits it.</summary>
    public void SubmitClan()
    {
        SoundManager.PlayClick();
        ClanInfo clan = EnteredClan;
        bool isClean = ProfanityFilter.CheckAndNotify(clan.Name) && ProfanityFilter.CheckAndNotify(clan.Description);
        if (!isClean)
            return;
        // Simulated leaders have a translated motto. Unless it was edited, keep its text key.
        if (editedClan != null && clan.Description == ClanTexts.GetMotto(editedClan))
            clan.Description = editedClan.Description;
        if (clan.Name.Length < MinNameLength)
            ToastManager.Instance.Show(Localize("player_name_too_short", MinNameLength));
        else if (editedClan != null)
            SaveChanges(clan);
        else if (!Wallet.HasGold(FoundingGold))
            PurchasePopup.OfferMissingGold(FoundingGold);
        else if (!Wallet.HasCrystals(GetFoundingCrystals(chosenEmblem)))
            PurchasePopup.OfferMissingCrystals(GetFoundingCrystals(chosenEmblem));
        else
            SubmitNewClan(clan);
    }

    void SubmitNewClan(ClanInfo clan)
    {
        draft = clan;
        Hide(() => onSubmit?.Invoke(clan));
    }

    void SaveChanges(ClanInfo clan)
    {
        (int gold, int crystals) = chosenEmblem == editedClan!.Emblem ? (0, 0) : GetEmblemChangePrice(chosenEmblem);
        if (!Wallet.HasGold(gold))
            PurchasePopup.OfferMissingGold(gold);
        else if (!Wallet.HasCrystals(crystals))
            PurchasePopup.OfferMissingCrystals(crystals);
        else
            Hide(() => onSubmit?.Invoke(clan));
    }

    /// <summary>Pays for the clan, once the server has founded it.</summary>
    public static void PayFounding(ClanInfo clan)
    {
        draft = null;
        Wallet.TryPay(FoundingGold, GoldUse.CreateClan);
        Wallet.TryPay(GetFoundingCrystals(clan.Emblem), CrystalUse.CreateClan, null, TransactionSource.None);
        AnalyticsManager.Instance.ReportClanCreated();
    }

    /// <summary>
    /// Called when the player closes the popup without submitting anything. A submitted clan is already stored as the
    /// draft.
    /// </summary>
    public override void Hide()
    {
        if (editedClan == null)
            draft = EnteredClan;
        base.Hide();
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
