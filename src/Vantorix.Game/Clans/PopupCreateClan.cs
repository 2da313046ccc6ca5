/*
 * Lets a player found a clan or edit an existing one with the same form. Show starts from a kept
 * draft or a random common emblem, while Edit loads the clan and locks its name; editedClan tells
 * the two modes apart from then on. Create validates the input and checks the wallet, then closes
 * the popup and passes the clan to the caller's callback. Payment is separate: Pay and PayEmblem
 * are static and rely on their arguments, not on the popup's fields.
 */
namespace Vantorix.Game;

/// <summary>The popup for founding a clan, and for changing everything but its name.</summary>
public sealed class PopupCreateClan : SingletonPopup<PopupCreateClan>
{
    const int MinNameLength = 3;

    // Founding a clan costs gold and crystals. With a golden emblem it costs more crystals.
    const int Gold = 100_000;
    const int Crystals = 10;
    const int GoldenCrystals = 20;

    // Changing to a common emblem costs gold, to a golden one crystals.
    const int EmblemGold = 10_000;
    const int GoldenEmblemCrystals = 10;

    public const int FreeEmblemVipLevel = 10;

    public InputField clanName = null!;
    public InputField description = null!;
    public Image avatar = null!;
    public Text txtTitle = null!;
    public Text txtOk = null!;
    public Text txtPriceOfEmblem = null!;
    public Stepper level = null!;
    public Stepper fee = null!;
    public PriceTag price = null!;

    /// <summary>
    /// Input for a clan that was not founded: its name was taken, the connection failed, or the popup was closed.
    /// </summary>
    static ClanInfo? draft;

    Action<ClanInfo>? onSubmit;
    /// <summary>
    /// Null while founding. Edit must set it before ShowTerms, since ShowEmblem reads it to choose
    /// between the founding price and the price of a change.
    /// </summary>
    ClanInfo? editedClan;
    int emblem;

    /// <summary>
    /// The draft is static and outlives the popup, so it is dropped when the world resets.
    /// </summary>
    static PopupCreateClan() => World.OnReset(static () => draft = null);

    /// <summary>
    /// An edited clan has a locked name, so no field is requested for it.
    /// </summary>
    protected override InputField? RequestedField => editedClan == null ? clanName : null;

    /// <summary>
    /// Builds a new object from the fields on each read, so later changes to one copy do not touch
    /// another.
    /// </summary>
    ClanInfo EnteredClan =>
        new()
        {
            name = clanName.Value.Trim(),
            description = description.Value.Trim(),
            avatar = emblem,
            reqLevel = level.Value,
            joinFee = fee.Value,
        };

    protected override void Start() => clanName.OnSubmit.Add(_ => description.FocusAndSelect());

    public void Show(Action<ClanInfo> onSubmit)
    {
        this.onSubmit = onSubmit;
        ClanInfo clan = draft ?? new() { avatar = Rng.Range(0, ClanRules.Emblems) };
        clanName.Value = clan.name;
        description.Value = clan.description;
        ShowTerms(clan);
        ShowOnTop();
    }

    public void Edit(ClanInfo clan, Action<ClanInfo> onSubmit)
    {
        this.onSubmit = onSubmit;
        editedClan = clan;
        clanName.Value = clan.name;
        clanName.Interactable = false;
        description.Value = ClanTexts.Motto(clan);
        txtTitle.Key = "clan_edit";
        txtOk.Key = "clan_save";
        price.GameObject.SetActive(false);
        ShowTerms(clan);
        ShowOnTop();
    }

    void ShowTerms(ClanInfo clan)
    {
        ShowEmblem(clan.avatar);
        // The required level is at most half of what the leader has reached.
        int maxLevel = Math.Min(
            ClanRules.HighestLevelNeeded,
            HomeEntries.Level / 2 / ClanRules.LevelStep * ClanRules.LevelStep
        );
        // The limit is rounded down to a whole step: at level 47 with steps of 5, 47 / 2 = 23, 23
        // / 5 = 4 and 4 * 5 = 20. If the clan already demands more than that, its own value
        // becomes the upper end, so opening the editor does not lower it.
        level.Show(
            clan.reqLevel,
            0,
            Math.Max(clan.reqLevel, maxLevel),
            ClanRules.LevelStep,
            static needed => needed == 0 ? Localize("clan_need_none") : Localize("clan_need_level", needed)
        );
        fee.Show(
            clan.joinFee,
            0,
            ClanRules.MostGold,
            ClanRules.Donation,
            static gold => gold == 0 ? Localize("clan_fee_none") : Localize("clan_fee", Number(gold))
        );
    }

    /// <summary>
    /// One number covers both kinds: those below ClanRules.Emblems are common, the rest golden.
    /// With 20 emblems, 19 would be common and 20 golden.
    /// </summary>
    static bool IsGolden(int emblem) => emblem >= ClanRules.Emblems;

    static int CrystalsFor(int emblem) => IsGolden(emblem) ? GoldenCrystals : Crystals;

    /// <summary>Returns the price of changing the emblem: gold for a common one, crystals for a golden one.</summary>
    static (int Gold, int Crystals) PriceOfEmblem(int emblem)
    {
        // At most one of the two amounts is above zero, and both are zero from the VIP level on.
        // PriceText and Save rely on this.
        if (ItemManager.vip >= FreeEmblemVipLevel)
            return (0, 0);
        return IsGolden(emblem) ? (0, GoldenEmblemCrystals) : (EmblemGold, 0);
    }

    public static void PayEmblem(int emblem)
    {
        (int gold, int crystals) = PriceOfEmblem(emblem);
        Wallet.TryPay(gold, SpendGold.ChangeAvatar);
        Wallet.TryPay(crystals, SpendCrystal.ChangeAvatar, null, TransactionSource.None);
    }

    void ShowEmblem(int number)
    {
        emblem = number;
        avatar.Sprite = ClanHomeManager.Emblem(emblem);
        if (editedClan == null)
            price.Show(new(Gold, CrystalsFor(emblem)));
        // Choosing the clan's current emblem again clears the price, in line with Save, which
        // charges nothing for it.
        txtPriceOfEmblem.Value = editedClan != null && emblem != editedClan.avatar ? PriceText(emblem) : "";
    }

    /// <summary>
    /// The order of the cases matters: a free emblem also matches the second pattern and would be
    /// shown with a price of 0 crystals.
    /// </summary>
    static string PriceText(int emblem) =>
        PriceOfEmblem(emblem) switch
        {
            (0, 0) => "",
            (0, var crystals) => Localize("clan_emblem_price_golden", Number(crystals)),
            var (gold, _) => Localize("clan_emblem_price", Number(gold)),
        };

    public void ChangeAvatar()
    {
        SoundManager.PlayClick();
        (string, string) prices =
            editedClan == null
                ? (Localize("clan_emblem_found", Crystals), Localize("clan_emblem_found", GoldenCrystals))
                : (PriceText(0), PriceText(ClanRules.Emblems));
        // The price depends on the kind alone, so 0 and ClanRules.Emblems stand for all common and
        // all golden emblems. ShowEmblem runs as the callback, so closing the chooser without a
        // choice keeps the current emblem.
        PopupChooseAvatar.Instance.Show(emblem, prices, ShowEmblem);
    }

    public void Create()
    {
        SoundManager.PlayClick();
        ClanInfo clan = EnteredClan;
        if (!MGProfanityFilter.Check(clan.name, true) || !MGProfanityFilter.Check(clan.description, true))
            return;
        // Simulated leaders have a translated motto. Unless it was edited, keep its text key.
        if (editedClan != null && clan.description == ClanTexts.Motto(editedClan))
            clan.description = editedClan.description;
        // The first failed check ends the chain. Edits branch off before the wallet checks,
        // because changing a clan does not cost the founding price.
        if (clan.name.Length < MinNameLength)
            ToastManager.instance.Show(Localize("msg_at_least_x_chars", MinNameLength));
        else if (editedClan != null)
            Save(clan);
        else if (!Wallet.CheckGold(Gold))
            UIDialogBuyItem.CallShowGoldEnough(Gold);
        else if (!Wallet.CheckCrystal(CrystalsFor(emblem)))
            UIDialogBuyItem.ShowNotEnoughCrystal(CrystalsFor(emblem));
        else
            Hide(() =>
            {
                // Kept before the callback runs, so the input is there again if founding fails. In
                // this order, Pay can clear it even if the callback leads there at once.
                draft = clan;
                onSubmit?.Invoke(clan);
            });
    }

    /// <summary>
    /// Checks the balance for a changed emblem without paying; an unchanged one needs nothing.
    /// PayEmblem takes the amount later from the same PriceOfEmblem.
    /// </summary>
    void Save(ClanInfo clan)
    {
        (int gold, int crystals) = emblem == editedClan!.avatar ? (0, 0) : PriceOfEmblem(emblem);
        if (!Wallet.CheckGold(gold))
            UIDialogBuyItem.CallShowGoldEnough(gold);
        else if (!Wallet.CheckCrystal(crystals))
            UIDialogBuyItem.ShowNotEnoughCrystal(crystals);
        else
            Hide(() => onSubmit?.Invoke(clan));
    }

    /// <summary>Pays for the clan, once the server has founded it.</summary>
    public static void Pay(ClanInfo clan)
    {
        // The clan exists now, so the next founding starts with an empty form.
        draft = null;
        Wallet.TryPay(Gold, SpendGold.CreateClan);
        // The price follows the emblem of the given clan: 10 crystals for a common one, 20 for a
        // golden one. It must match what Create has checked.
        Wallet.TryPay(CrystalsFor(clan.avatar), SpendCrystal.CreateClan, null, TransactionSource.None);
        AnalyticsManager.Instance.CreateClan();
    }

    public override void Hide()
    {
        // Edits are left out, since they would replace the draft of a new clan with the data of an
        // existing one.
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
