/*
 * Keeps one selected drone and one displayed skin, and fills the page from them and from the
 * player's progress. Selecting, changing the skin and unlocking update that state and then ask the
 * hangar screen to refresh, while Refresh here only redraws: levels for an owned drone, unlock
 * prices for another. Payments go through Purchase, and a drone, level or promotion is granted
 * only with the binding token of a successful payment.
 */
namespace Vantorix.Game;

/// <summary>
/// The hangar page where drones are bought, upgraded and given skins. In battle, drones come with a pickup.
/// </summary>
public partial class UIMiniShip : Component
{
    /// <summary>
    /// Indexed by drone number minus 1, so drone 4 has 3 stars. It needs an entry for each drone
    /// that can be selected.
    /// </summary>
    static readonly int[] Stars = [1, 2, 3, 3, 4, 4, 5, 5, 6, 6];

    public GameObject uiUnlock = null!;
    public GameObject uiLock = null!;
    public GameObject strip = null!;
    public RaiseCard level = null!;
    public RaiseCard skinLevel = null!;
    public Button btnPiece = null!;
    public Button btnUnlockTicket = null!;
    public Button btnUnlockPiece = null!;
    public PriceTag pricePiece = null!;
    public PriceTag priceUnlockTicket = null!;
    public PriceTag priceUnlockPiece = null!;
    public Text txtRequire = null!;
    public Text txtSkinHint = null!;
    public Text txtTicket = null!;
    public SkinSwatch[] looks = [];
    public ShipCard[] cards = [];
    public ScrollRect list = null!;

    /// <summary>The selected drone, from 1, or 0 before the first selection.</summary>
    public int drone { get; private set; }

    /// <summary>The skin on display.</summary>
    public int skin { get; private set; }

    static HangarScreen? Hangar => HangarScreen.instance;

    protected override void Start()
    {
        level.button.OnClick.Set(() => Upgrade(0, false));
        btnPiece.OnClick.Set(() => Upgrade(0, true));
        // The skin is read when the button is clicked, not here, so the button upgrades whichever
        // skin is on display then.
        skinLevel.button.OnClick.Set(() => Upgrade(skin, false));
        btnUnlockTicket.OnClick.Set(() => Unlock(false));
        btnUnlockPiece.OnClick.Set(() => Unlock(true));
        for (int i = 0; i < looks.Length; i++)
        {
            // The handlers need their own copy, because a for loop shares one variable among its
            // lambdas. Without it, each button would pass the final value, looks.Length.
            int number = i;
            looks[i].button.OnClick.Set(() => ClickSkin(number));
        }
        for (int i = 0; i < cards.Length; i++)
        {
            int number = i + 1;
            cards[i].button.OnClick.Set(() => ClickSelectMini(number));
        }
    }

    /// <summary>Shows the drone that was selected last, or the best one at first.</summary>
    public void Open() => Select(drone != 0 ? drone : Math.Max(1, ItemManager.GetBestMiniShip()));

    /// <summary>
    /// Ignores the current drone and numbers outside 1 to MAX_DRONE, so neither plays the sound.
    /// </summary>
    public void ClickSelectMini(int number)
    {
        if (number == drone || number < 1 || number > GameNumbers.MAX_DRONE)
            return;
        SoundManager.Instance.PlaySoundUI(Sounds.SOUND_DRONE_SPAWN);
        Select(number);
    }

    /// <summary>
    /// Unlike ClickSelectMini, this does not check the number, which must be at least 1 and have a
    /// card. Selecting the current drone again is allowed, and Open relies on that to show the page
    /// anew.
    /// </summary>
    public void Select(int number)
    {
        // Compare before drone is overwritten: going from 3 to 5 gives 1, from 5 to 2 gives -1.
        int side = number >= drone ? 1 : -1;
        drone = number;
        // A skin that was only being viewed is dropped here in favour of the one equipped on the
        // new drone.
        skin = ItemManager.GetDroneSkinActive(number);
        CheckNotiUpgrade.MarkDroneSeen(drone);
        Hangar?.stage.ShowDrone(drone, skin, side);
        Hangar?.ShowArrows(drone > 1, drone < GameNumbers.MAX_DRONE);
        Hangar?.Refresh();
        // The strip may have just become visible, so lay out its cards before scrolling.
        list.Content!.GameObject.Get<LayoutGroup>()!.RebuildNow();
        list.Show(cards[drone - 1].Rect);
    }

    public void Refresh()
    {
        // Before the first selection there is nothing to draw, and drone - 1 would be an invalid
        // index below.
        if (drone == 0)
            return;
        bool owned = Drones.IsOwned(drone);
        Hangar?.uiUpgrade.ShowTitle(Drones.NameOf(drone, skin), Stars[drone - 1], false);
        uiUnlock.SetActive(owned);
        uiLock.SetActive(!owned);
        txtTicket.Value = Number(ItemManager.GetTicketMiniship());
        // The displayed and the equipped skin are passed separately, because they differ while the
        // player looks at a skin that is not owned.
        for (int i = 0; i < looks.Length; i++)
            looks[i].ShowDrone(drone, i, i == skin, i == ItemManager.GetDroneSkinActive(drone));
        for (int i = 0; i < cards.Length; i++)
            cards[i].ShowDrone(i + 1, i + 1 == drone);
        if (owned)
            ShowLevels();
        else
            ShowLock();
    }

    void ShowLevels()
    {
        int power = Drones.Level(drone, 0);
        Price? priceInPieces = Drones.NextCost(drone, 0, inPieces: true);
        // The text promises a tech point only from MaxPower on, and only if the next step has a
        // price in pieces without orbs. With no next price, the pattern fails and the usual level
        // text is shown.
        bool bringsCores = power >= MiniShipController.MaxPower && priceInPieces is { Orbs: 0 };
        level.Show(
            power,
            Drones.MaxLevel(drone, 0),
            bringsCores ? Localize("txt_TechPoint", "+1") : Localize("hangar_drone_level"),
            Drones.NextCost(drone, 0)
        );
        // Hidden both when there is no next price and when the price contains orbs. Such a step is
        // a promotion, which goes through the confirmation in Upgrade.
        btnPiece.GameObject.SetActive(priceInPieces is { Orbs: 0 });
        if (priceInPieces is { } cost)
            pricePiece.Show(cost);
        // Skin 0 has no skin level of its own, so it gets the hint text in place of the card, just
        // like a skin that is not owned.
        bool hasSkin = skin > 0 && Drones.OwnsSkin(drone, skin);
        skinLevel.GameObject.SetActive(hasSkin);
        txtSkinHint.GameObject.SetActive(!hasSkin);
        txtSkinHint.Value = skin == 0 ? Localize("hangar_own_look") : SkinHint();
        if (hasSkin)
            skinLevel.Show(
                Drones.Level(drone, skin),
                Drones.MaxLevel(drone, skin),
                SkinDamageText(),
                Drones.NextCost(drone, skin)
            );
    }

    /// <summary>
    /// MathF.Round takes halves to the even neighbour, so a bonus of 12.5 is shown as +12%.
    /// </summary>
    string SkinDamageText() => Localize("hangar_damage", $"+{MathF.Round(Drones.DamageBonus(drone, skin))}%");

    /// <summary>Returns what the skin does and where to find it.</summary>
    string SkinHint()
    {
        string hint = $"{SkinDamageText()}\n{Localize("hangar_drone_look_found")}\n{Skills.OfDrone(drone, skin)}";
        // If the skill text is empty, the hint would otherwise end in a blank line.
        return hint.TrimEnd();
    }

    void ShowLock()
    {
        // While the drone is not offered, the text names the drone before it as the requirement.
        // Unlock shows this same text as its refusal.
        bool offered = Drones.IsOffered(drone);
        txtRequire.Value = offered
            ? Localize("hangar_drone_info")
            : Localize("txt_require_unlock", $"<color=yellow>{Drones.NameOf(drone - 1, 0)}</color>");
        priceUnlockTicket.Show(Drones.Cost(drone, false), offered);
        priceUnlockPiece.Show(Drones.Cost(drone, true), offered);
    }

    /// <summary>Shows the skin, and equips it if it is owned.</summary>
    public void ClickSkin(int number)
    {
        SoundManager.PlayClick();
        skin = number;
        // A skin that is not owned is only displayed: the equipped one stays, and nothing is
        // saved.
        if (Drones.OwnsSkin(drone, skin))
        {
            ItemManager.SetDroneSkinActive(drone, skin);
            ItemManager.UpdateDroneSkin();
            MGEncryptedData.Save(false);
        }
        Hangar?.stage.ShowDrone(drone, skin, 0);
        Hangar?.Refresh();
    }

    public void Unlock(bool inPieces)
    {
        SoundManager.PlayClick();
        if (!Drones.IsOffered(drone))
        {
            // Reuses the text that ShowLock wrote last, so the page must have been refreshed for
            // this drone.
            ToastManager.instance.Show(txtRequire.Value);
            return;
        }
        // Ownership is tested first, and || stops there, so a drone that is already owned is not
        // paid for again.
        if (
            Drones.IsOwned(drone)
            || Purchase.TryPay(Drones.Cost(drone, inPieces), PaymentPurpose.NewDrone) is not { } bindingToken
        )
            return;
        ItemManager.SetMiniShip(drone);
        AnalyticsManager.Instance.BuyMiniShip(drone, inPieces ? 2 : 1, DecodeData.Get(SaveKeys.LEVEL));
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnUnlockDrone(
                drone,
                inPieces ? ResourceType.Piece : ResourceType.Ticket,
                bindingToken
            );
        Hangar?.UpdateCP(true);
        Hangar?.Refresh();
        Hangar?.ShowFxUnlock();
    }

    /// <summary>Skin 0 is the drone itself.</summary>
    public void Upgrade(int skin, bool inPieces)
    {
        // The pattern also fails when there is no hangar screen, so nothing can be bought without
        // one or while isUpgrade is set. The parameter skin hides the property of that name: 0
        // upgrades the drone even while another skin is on display.
        if (Hangar is not { isUpgrade: false } || Drones.NextCost(drone, skin, inPieces) is not { } cost)
            return;
        SoundManager.PlayClick();
        if (!Drones.IsOwned(drone) || !Drones.OwnsSkin(drone, skin))
            return;
        // A price with orbs marks a promotion, which the player must confirm first. Other upgrades
        // are paid for at once.
        if (cost.Orbs > 0)
            AskForPromotion(skin, cost);
        else if (Purchase.TryPay(cost, skin == 0 ? PaymentPurpose.Drone : PaymentPurpose.DroneSkin) is { } bindingToken)
            UpgradeSuccess(skin, inPieces, bindingToken);
    }

    /// <summary>
    /// Call only after payment. Levels are read after the power has been added, so the report and
    /// the final check against PROMOTION_SKIN_POWER use the level after the upgrade.
    /// </summary>
    void UpgradeSuccess(int skin, bool inPieces, string bindingToken)
    {
        if (skin == 0)
        {
            ItemManager.AddPowerMiniShip(drone);
            AnalyticsManager.Instance.UpdateMiniShip(drone, 1, inPieces ? 2 : 1, DecodeData.Get(SaveKeys.LEVEL));
            if (UpdateProfileBehaviour.ENABLED)
                UpdateProfileBehaviour.instance.OnUpgradeDrone(
                    drone,
                    inPieces ? ResourceType.Piece : ResourceType.Ticket,
                    Drones.Level(drone, 0),
                    bindingToken
                );
        }
        else
        {
            ItemManager.AddDroneSkinPower(drone, skin, bindingToken);
        }
        Hangar?.AfterUpgrade(Drones.Level(drone, skin) > GameNumbers.PROMOTION_SKIN_POWER);
    }

    void AskForPromotion(int skin, Price cost)
    {
        // The callbacks run later and would read the drone property at that time. The copy ties
        // the check, the promotion and its report to the drone that the player was asked about.
        int promotedDrone = drone;
        Purchase.ConfirmAndPay(
            cost,
            PaymentPurpose.Promotion,
            Localize("hangar_ask_drone_promotion")
                + "\n"
                + Localize("hangar_price", cost.Text)
                + (skin == 0 ? "\n\n" + Localize("hangar_promotion_brings") : ""),
            () => Drones.IsPromoted(promotedDrone, skin),
            bindingToken =>
            {
                Drones.Promote(promotedDrone, skin);
                if (UpdateProfileBehaviour.ENABLED)
                    UpdateProfileBehaviour.instance.OnPromotionDroneSkin(promotedDrone, skin, bindingToken);
                ToastManager.instance.Show(Localize("hangar_promoted"));
                Hangar?.ShowUpgrade();
            }
        );
    }
}
