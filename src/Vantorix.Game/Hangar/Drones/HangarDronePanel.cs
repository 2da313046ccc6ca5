/*
 * Shows one selected drone with one skin on display, and turns clicks into purchases, upgrades,
 * promotions and skin changes. SelectedDrone and ShownSkin are the state that the methods share:
 * Select and ClickSkin set them, and Refresh redraws the page from them and from the stored data.
 * Prices and levels come from Drones, payments go through Purchase, and the player's data changes
 * only after a payment has returned a token. The stage, the arrows and the upgrade effects belong
 * to HangarScreen, which is told after a change.
 */
namespace Vantorix.Game;

/// <summary>
/// The hangar page where drones are bought, upgraded and given skins. In battle, drones come with a pickup.
/// <para>
/// Drones and their skins are upgraded up to level 10. A promotion, which costs orbs, lets them rise further, and each
/// of these levels also brings a tech core.
/// </para>
/// </summary>
public partial class HangarDronePanel : Component
{
    public GameObject OwnedPanel = null!;
    public GameObject LockedPanel = null!;
    public GameObject CardStrip = null!;
    public LevelUpCard LevelCard = null!;
    public LevelUpCard SkinLevelCard = null!;
    public Button UpgradeWithPiecesButton = null!;
    public Button BuyWithTicketsButton = null!;
    public Button BuyWithPiecesButton = null!;
    public PriceTag UpgradePriceInPieces = null!;
    public PriceTag PriceInTickets = null!;
    public PriceTag PriceInPieces = null!;
    public Text RequirementText = null!;
    public Text SkinHintText = null!;
    public Text TicketCountText = null!;
    /// <summary>
    /// The index is the skin number, so entry 0 stands for the drone's own look.
    /// </summary>
    public SkinSwatch[] SkinSwatches = [];
    public GameObject CardList = null!;
    public ScrollRect CardScroll = null!;

    /// <summary>
    /// Filled by Refresh in the order of the drone numbers, so drone n is at index n - 1.
    /// </summary>
    public readonly List<HangarCard> DroneCards = [];

    /// <summary>The selected drone, from 1, or 0 before the first selection.</summary>
    public int SelectedDrone { get; private set; }

    /// <summary>The skin on display, or 0 for the drone's own look. The player may not own it.</summary>
    public int ShownSkin { get; private set; }

    static HangarScreen? Hangar => HangarScreen.Instance;

    protected override void Start()
    {
        LevelCard.Button.Clicked.SetOnlyListener(() => Upgrade(skin: 0, inPieces: false));
        UpgradeWithPiecesButton.Clicked.SetOnlyListener(() => Upgrade(skin: 0, inPieces: true));
        // Reads ShownSkin at the time of the click, so the button follows the skin on display
        // without being wired again.
        SkinLevelCard.Button.Clicked.SetOnlyListener(() => Upgrade(ShownSkin, inPieces: false));
        BuyWithTicketsButton.Clicked.SetOnlyListener(() => BuyDrone(inPieces: false));
        BuyWithPiecesButton.Clicked.SetOnlyListener(() => BuyDrone(inPieces: true));
        for (int i = 0; i < SkinSwatches.Length; i++)
        {
            // The copy gives each listener its own number. A captured loop variable would be
            // shared, and all swatches would pass its final value.
            int skin = i;
            SkinSwatches[i].Button.Clicked.SetOnlyListener(() => ClickSkin(skin));
        }
    }

    /// <summary>Shows the drone that was selected last, or the best one at first.</summary>
    public void ShowLastSelectedDrone() =>
        Select(SelectedDrone != 0 ? SelectedDrone : Math.Max(1, PlayerHangar.GetBestDrone()));

    public void ClickDrone(int drone)
    {
        // A click on the selected card must not replay the sound and the entrance.
        if (drone == SelectedDrone || drone < 1 || drone > GameNumbers.DroneCount)
            return;
        SoundManager.Instance.PlayInterfaceSound(Sounds.DroneSpawn);
        Select(drone);
    }

    public void Select(int drone)
    {
        // A later drone enters from the right, an earlier one from the left.
        int side = drone >= SelectedDrone ? 1 : -1;
        // The side above is worked out from the old selection, so this must stay after it. Going
        // from drone 3 to 5 gives 1, from 5 to 3 gives -1, and the first selection gives 1 because
        // the old value is 0.
        SelectedDrone = drone;
        // Drops a skin that was only being previewed and returns to the equipped one.
        ShownSkin = EquippedLooks.GetDroneSkin(drone);
        HangarNews.MarkDroneSeen(SelectedDrone);
        Hangar?.Stage.ShowDrone(SelectedDrone, ShownSkin, side);
        Hangar?.ShowArrows(SelectedDrone > 1, SelectedDrone < GameNumbers.DroneCount);
        Hangar?.Refresh();
        // The strip may have just become visible, so lay out its cards before scrolling.
        CardScroll.Content!.GameObject.Get<LayoutGroup>()!.RebuildNow();
        // Needs the cards that Refresh creates; with an empty list this index would throw.
        CardScroll.ScrollTo(DroneCards[SelectedDrone - 1].Rect);
    }

    public void Refresh()
    {
        // Before the first selection there is no drone 0 to look up.
        if (SelectedDrone == 0)
            return;
        bool isOwned = Drones.IsOwned(SelectedDrone);
        string name = Drones.GetName(SelectedDrone, ShownSkin);
        // The title includes the skin on display, such as "S2", even if the player does not own
        // that skin.
        Hangar?.DetailsPanel.ShowTitle(name, DroneKind.Of(SelectedDrone).Stars, isEvolved: false);
        OwnedPanel.SetActive(isOwned);
        LockedPanel.SetActive(!isOwned);
        TicketCountText.Value = FormatNumber(ItemStock.GetDroneTickets());
        for (int i = 0; i < SkinSwatches.Length; i++)
            SkinSwatches[i].ShowDrone(SelectedDrone, i, i == ShownSkin, i == EquippedLooks.GetDroneSkin(SelectedDrone));
        int[] drones = [.. Enumerable.Range(1, GameNumbers.DroneCount)];
        DroneCards.Fill(CardList, "UI/ShipCard", drones, (card, drone, _) => ShowCard(card, drone));
        if (isOwned)
        {
            ShowLevel();
            ShowSkinLevel();
        }
        else
        {
            ShowPurchase();
        }
    }

    void ShowCard(HangarCard card, int drone)
    {
        card.ShowDrone(drone, drone == SelectedDrone);
        card.Button.Clicked.SetOnlyListener(() => ClickDrone(drone));
    }

    void ShowLevel()
    {
        int level = Drones.GetLevel(SelectedDrone, skin: 0);
        // Null at the last level, and a price in orbs if a promotion is due, whatever inPieces
        // says.
        Price? priceInPieces = Drones.GetNextUpgradePrice(SelectedDrone, skin: 0, inPieces: true);
        // Not at the last level, and not if a promotion comes first.
        bool canUpgrade = priceInPieces is { Orbs: 0 };
        bool bringsTechCore = canUpgrade && level >= DroneController.MaxPower;
        LevelCard.Show(
            level,
            Drones.GetMaxLevel(SelectedDrone, skin: 0),
            bringsTechCore ? Localize("tech_cores", "+1") : Localize("hangar_drone_level_about"),
            Drones.GetNextUpgradePrice(SelectedDrone, skin: 0)
        );
        UpgradeWithPiecesButton.GameObject.SetActive(canUpgrade);
        // While a promotion is due this still fills the tag, but the button has just been hidden.
        if (priceInPieces is { } price)
            UpgradePriceInPieces.Show(price);
    }

    void ShowSkinLevel()
    {
        // HasSkin is true for skin 0, so the own look has to be excluded separately.
        bool hasSkin = ShownSkin > 0 && Drones.HasSkin(SelectedDrone, ShownSkin);
        SkinLevelCard.GameObject.SetActive(hasSkin);
        SkinHintText.GameObject.SetActive(!hasSkin);
        SkinHintText.Value = ShownSkin == 0 ? Localize("hangar_own_look") : DescribeSkin();
        if (hasSkin)
            SkinLevelCard.Show(
                Drones.GetLevel(SelectedDrone, ShownSkin),
                Drones.GetMaxLevel(SelectedDrone, ShownSkin),
                DescribeSkinDamage(),
                Drones.GetNextUpgradePrice(SelectedDrone, ShownSkin)
            );
    }

    /// <summary>
    /// A skin with 20 in the damage table has 20 * (0.3 + 0.07 * 3) = 10.2 at level 3, which is
    /// shown as +10%.
    /// </summary>
    string DescribeSkinDamage() =>
        Localize("hangar_damage", $"+{MathF.Round(Drones.GetOwnDamageBonusPercent(SelectedDrone, ShownSkin))}%");

    /// <summary>Returns what the skin does and where to find it.</summary>
    string DescribeSkin()
    {
        string hint =
            $"{DescribeSkinDamage()}\n{Localize("hangar_drone_skin_found")}\n{SkillTexts.DescribeDrone(SelectedDrone, ShownSkin)}";
        // Removes the line break that is left over if the skill text is empty.
        return hint.TrimEnd();
    }

    void ShowPurchase()
    {
        bool isOffered = Drones.IsOffered(SelectedDrone);
        // Drone 1 is offered from the start, so the drone named here is at least number 1.
        RequirementText.Value = isOffered
            ? Localize("hangar_drone_about")
            : Localize("txt_require_unlock", $"<color=yellow>{Drones.GetName(SelectedDrone - 1, 0)}</color>");
        // The amount is ten times the drone number: drone 3 costs 30 tickets plus its gold price,
        // or 30 pieces and no gold.
        PriceInTickets.Show(Drones.GetPrice(SelectedDrone, inPieces: false), isOffered);
        PriceInPieces.Show(Drones.GetPrice(SelectedDrone, inPieces: true), isOffered);
    }

    /// <summary>Shows the skin, and equips it if it is owned.</summary>
    public void ClickSkin(int skin)
    {
        SoundManager.PlayClick();
        ShownSkin = skin;
        // A skin that is not owned stays a preview: nothing is equipped or saved.
        if (Drones.HasSkin(SelectedDrone, skin))
        {
            EquippedLooks.SetDroneSkin(SelectedDrone, skin);
            EquippedLooks.EquipDroneSkins();
            SaveData.Save();
        }
        // The drone itself stays, so the side is 0 instead of the 1 or -1 that Select passes for
        // an entrance.
        Hangar?.Stage.ShowDrone(SelectedDrone, ShownSkin, side: 0);
        Hangar?.Refresh();
    }

    public void BuyDrone(bool inPieces)
    {
        SoundManager.PlayClick();
        if (!Drones.IsOffered(SelectedDrone))
        {
            // Reuses the text that ShowPurchase wrote for this drone, which names the drone to
            // unlock first.
            ToastManager.Instance.Show(RequirementText.Value);
            return;
        }
        // Keeps a further click from paying again for a drone that is already owned.
        if (Drones.IsOwned(SelectedDrone))
            return;
        Price price = Drones.GetPrice(SelectedDrone, inPieces);
        // Without a token nothing was paid, so the drone must not be handed over. The same token
        // goes into the change log.
        if (Purchase.TryPay(price, PaymentPurpose.NewDrone) is not { } bindingToken)
            return;
        PlayerHangar.SetDroneOwned(SelectedDrone);
        AnalyticsManager.Instance.ReportDronePurchase(
            SelectedDrone,
            GetAnalyticsCurrency(inPieces),
            ProtectedData.Get(SaveKeys.CampaignLevel)
        );
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogDroneUnlocked(SelectedDrone, GetPaidResource(inPieces), bindingToken);
        Hangar?.UpdateCombatPower(saveToCloud: true);
        Hangar?.Refresh();
        Hangar?.PlayUnlockEffects();
    }

    /// <summary>Upgrades the drone or one of its skins, or offers the promotion if that comes next.</summary>
    /// <param name="skin">0 for the drone itself.</param>
    public void Upgrade(int skin, bool inPieces)
    {
        bool canUpgrade = Drones.IsOwned(SelectedDrone) && Drones.HasSkin(SelectedDrone, skin);
        // Also ignores clicks while the effects of the previous upgrade are playing.
        if (!canUpgrade || Hangar == null || Hangar.IsPlayingUpgrade)
            return;
        // Null means the last level. Otherwise a table amount of 5 becomes 5 tickets plus 5000
        // gold, or 5 pieces.
        if (Drones.GetNextUpgradePrice(SelectedDrone, skin, inPieces) is not { } price)
            return;
        SoundManager.PlayClick();
        // Only promotions cost orbs, so this tells the two cases apart. A promotion of skin 2
        // costs 15 orbs, and inPieces plays no part in it.
        if (price.Orbs > 0)
            AskForPromotion(skin, price);
        else
            PayForUpgrade(skin, inPieces, price);
    }

    void PayForUpgrade(int skin, bool inPieces, Price price)
    {
        PaymentPurpose purpose = skin == 0 ? PaymentPurpose.DroneUpgrade : PaymentPurpose.DroneSkinUpgrade;
        if (Purchase.TryPay(price, purpose) is { } bindingToken)
            ApplyUpgrade(skin, inPieces, bindingToken);
    }

    void ApplyUpgrade(int skin, bool inPieces, string bindingToken)
    {
        if (skin == 0)
        {
            PlayerHangar.RaiseDroneLevel(SelectedDrone);
            AnalyticsManager.Instance.ReportDroneUpgrade(
                SelectedDrone,
                times: 1,
                GetAnalyticsCurrency(inPieces),
                ProtectedData.Get(SaveKeys.CampaignLevel)
            );
            // Runs after the level was raised, so the log receives the new level.
            if (ProfileChangeLog.IsEnabled)
                ProfileChangeLog.Instance.LogDroneUpgrade(
                    SelectedDrone,
                    GetPaidResource(inPieces),
                    Drones.GetLevel(SelectedDrone, 0),
                    bindingToken
                );
        }
        else
        {
            // Takes the token along, whereas the branch for the drone itself passes it to the
            // change log here.
            PlayerHangar.RaiseDroneSkinLevel(SelectedDrone, skin, bindingToken);
        }
        // Reads the level after the raise: with a first maximum of 10, the step from 10 to 11
        // brings a tech core, but the one from 9 to 10 does not.
        bool isPromoted = Drones.GetLevel(SelectedDrone, skin) > GameNumbers.MaxSkinLevelBeforePromotion;
        Hangar?.CompleteUpgrade(bringsTechCore: isPromoted);
    }

    /// <summary>In the statistics, tickets are currency 1 and pieces are currency 2.</summary>
    static int GetAnalyticsCurrency(bool inPieces) => inPieces ? 2 : 1;

    static ResourceType GetPaidResource(bool inPieces) => inPieces ? ResourceType.Piece : ResourceType.Ticket;

    void AskForPromotion(int skin, Price price)
    {
        // The callbacks below may run after another drone has been selected, so they must use the
        // drone that the question was about.
        int promotedDrone = SelectedDrone;
        Purchase.ConfirmAndPay(
            price,
            PaymentPurpose.Promotion,
            Localize("hangar_ask_drone_promotion")
                + "\n"
                + Localize("hangar_price", price.Text)
                + (skin == 0 ? "\n\n" + Localize("hangar_promotion_brings") : ""),
            () => Drones.IsPromoted(promotedDrone, skin),
            bindingToken =>
            {
                // Leaves the level as it is and only raises the maximum, so the next upgrade is
                // priced in tickets or pieces again.
                Drones.Promote(promotedDrone, skin);
                if (ProfileChangeLog.IsEnabled)
                    ProfileChangeLog.Instance.LogDroneSkinPromotion(promotedDrone, skin, bindingToken);
                ToastManager.Instance.Show(Localize("hangar_promoted"));
                Hangar?.ShowUpgradeResult();
            }
        );
    }
}
