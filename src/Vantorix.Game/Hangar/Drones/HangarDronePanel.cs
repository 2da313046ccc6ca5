namespace Vantorix.Game;

/// <summary>
/// The hangar page where drones are bought, upgraded and given skins. In battle, drones come with a pickup.
/// </summary>
public partial class HangarDronePanel : Component
{
    static readonly int[] Stars = [1, 2, 3, 3, 4, 4, 5, 5, 6, 6];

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
    public SkinSwatch[] SkinSwatches = [];
    public ShipCard[] DroneCards = [];
    public ScrollRect CardScroll = null!;

    /// <summary>The selected drone, from 1, or 0 before the first selection.</summary>
    public int SelectedDrone { get; private set; }

    /// <summary>The skin on display.</summary>
    public int ShownSkin { get; private set; }

    static HangarScreen? Hangar => HangarScreen.Instance;

    protected override void Start()
    {
        LevelCard.Button.OnClick.SetOnlyListener(() => Upgrade(0, false));
        UpgradeWithPiecesButton.OnClick.SetOnlyListener(() => Upgrade(0, true));
        SkinLevelCard.Button.OnClick.SetOnlyListener(() => Upgrade(ShownSkin, false));
        BuyWithTicketsButton.OnClick.SetOnlyListener(() => BuyDrone(false));
        BuyWithPiecesButton.OnClick.SetOnlyListener(() => BuyDrone(true));
        for (int i = 0; i < SkinSwatches.Length; i++)
        {
            int number = i;
            SkinSwatches[i].Button.OnClick.SetOnlyListener(() => ClickSkin(number));
        }
        for (int i = 0; i < DroneCards.Length; i++)
        {
            int number = i + 1;
            DroneCards[i].Button.OnClick.SetOnlyListener(() => ClickDrone(number));
        }
    }

    /// <summary>Shows the drone that was selected last, or the best one at first.</summary>
    public void ShowLastSelectedDrone() =>
        Select(SelectedDrone != 0 ? SelectedDrone : Math.Max(1, PlayerState.GetBestDrone()));

    public void ClickDrone(int number)
    {
        if (number == SelectedDrone || number < 1 || number > GameNumbers.DroneCount)
            return;
        SoundManager.Instance.PlayInterfaceSound(Sounds.DroneSpawn);
        Select(number);
    }

    public void Select(int number)
    {
        int side = number >= SelectedDrone ? 1 : -1;
        SelectedDrone = number;
        ShownSkin = PlayerState.GetEquippedDroneSkin(number);
        HangarRedDot.MarkDroneSeen(SelectedDrone);
        Hangar?.Stage.ShowDrone(SelectedDrone, ShownSkin, side);
        Hangar?.ShowArrows(SelectedDrone > 1, SelectedDrone < GameNumbers.DroneCount);
        Hangar?.Refresh();
        // The strip may have just become visible, so lay out its cards before scrolling.
        CardScroll.Content!.GameObject.Get<LayoutGroup>()!.RebuildNow();
        CardScroll.Show(DroneCards[SelectedDrone - 1].Rect);
    }

    public void Refresh()
    {
        if (SelectedDrone == 0)
            return;
        bool owned = Drones.IsOwned(SelectedDrone);
        Hangar?.DetailsPanel.ShowTitle(Drones.NameOf(SelectedDrone, ShownSkin), Stars[SelectedDrone - 1], false);
        OwnedPanel.SetActive(owned);
        LockedPanel.SetActive(!owned);
        TicketCountText.Value = Number(PlayerState.GetDroneTickets());
        for (int i = 0; i < SkinSwatches.Length; i++)
            SkinSwatches[i]
                .ShowDrone(SelectedDrone, i, i == ShownSkin, i == PlayerState.GetEquippedDroneSkin(SelectedDrone));
        for (int i = 0; i < DroneCards.Length; i++)
            DroneCards[i].ShowDrone(i + 1, i + 1 == SelectedDrone);
        if (owned)
            ShowLevels();
        else
            ShowPurchase();
    }

    void ShowLevels()
    {
        int power = Drones.LevelOf(SelectedDrone, 0);
        Price? priceInPieces = Drones.NextUpgradePrice(SelectedDrone, 0, inPieces: true);
        bool bringsCores = power >= DroneController.MaxPower && priceInPieces is { Orbs: 0 };
        LevelCard.Show(
            power,
            Drones.MaxLevelOf(SelectedDrone, 0),
            bringsCores ? Localize("txt_TechPoint", "+1") : Localize("hangar_drone_level"),
            Drones.NextUpgradePrice(SelectedDrone, 0)
        );
        UpgradeWithPiecesButton.GameObject.SetActive(priceInPieces is { Orbs: 0 });
        if (priceInPieces is { } cost)
            UpgradePriceInPieces.Show(cost);
        bool hasSkin = ShownSkin > 0 && Drones.HasSkin(SelectedDrone, ShownSkin);
        SkinLevelCard.GameObject.SetActive(hasSkin);
        SkinHintText.GameObject.SetActive(!hasSkin);
        SkinHintText.Value = ShownSkin == 0 ? Localize("hangar_own_look") : SkinHint();
        if (hasSkin)
            SkinLevelCard.Show(
                Drones.LevelOf(SelectedDrone, ShownSkin),
                Drones.MaxLevelOf(SelectedDrone, ShownSkin),
                SkinDamageText(),
                Drones.NextUpgradePrice(SelectedDrone, ShownSkin)
            );
    }

    string SkinDamageText() =>
        Localize("hangar_damage", $"+{MathF.Round(Drones.DamageBonus(SelectedDrone, ShownSkin))}%");

    /// <summary>Returns what the skin does and where to find it.</summary>
    string SkinHint()
    {
        string hint =
            $"{SkinDamageText()}\n{Localize("hangar_drone_look_found")}\n{SkillTexts.OfDrone(SelectedDrone, ShownSkin)}";
        return hint.TrimEnd();
    }

    void ShowPurchase()
    {
        bool offered = Drones.IsOffered(SelectedDrone);
        RequirementText.Value = offered
            ? Localize("hangar_drone_info")
            : Localize("txt_require_unlock", $"<color=yellow>{Drones.NameOf(SelectedDrone - 1, 0)}</color>");
        PriceInTickets.Show(Drones.PriceOf(SelectedDrone, false), offered);
        PriceInPieces.Show(Drones.PriceOf(SelectedDrone, true), offered);
    }

    /// <summary>Shows the skin, and equips it if it is owned.</summary>
    public void ClickSkin(int number)
    {
        SoundManager.PlayClick();
        ShownSkin = number;
        if (Drones.HasSkin(SelectedDrone, ShownSkin))
        {
            PlayerState.SetEquippedDroneSkin(SelectedDrone, ShownSkin);
            PlayerState.LoadEquippedDroneSkins();
            SaveData.Save(false);
        }
        Hangar?.Stage.ShowDrone(SelectedDrone, ShownSkin, 0);
        Hangar?.Refresh();
    }

    public void BuyDrone(bool inPieces)
    {
        SoundManager.PlayClick();
        if (!Drones.IsOffered(SelectedDrone))
        {
            ToastManager.Instance.Show(RequirementText.Value);
            return;
        }
        if (
            Drones.IsOwned(SelectedDrone)
            || Purchase.TryPay(Drones.PriceOf(SelectedDrone, inPieces), PaymentPurpose.NewDrone) is not { } bindingToken
        )
            return;
        PlayerState.SetDroneOwned(SelectedDrone);
        AnalyticsManager.Instance.ReportDronePurchase(
            SelectedDrone,
            inPieces ? 2 : 1,
            ProtectedData.Get(SaveKeys.CampaignLevel)
        );
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogDroneUnlocked(
                SelectedDrone,
                inPieces ? ResourceType.Piece : ResourceType.Ticket,
                bindingToken
            );
        Hangar?.UpdateCombatPower(true);
        Hangar?.Refresh();
        Hangar?.PlayUnlockEffects();
    }

    /// <summary>Skin 0 is the drone itself.</summary>
    public void Upgrade(int skin, bool inPieces)
    {
        if (
            Hangar is not { IsPlayingUpgrade: false }
            || Drones.NextUpgradePrice(SelectedDrone, skin, inPieces) is not { } cost
        )
            return;
        SoundManager.PlayClick();
        if (!Drones.IsOwned(SelectedDrone) || !Drones.HasSkin(SelectedDrone, skin))
            return;
        if (cost.Orbs > 0)
            AskForPromotion(skin, cost);
        else if (
            Purchase.TryPay(cost, skin == 0 ? PaymentPurpose.DroneUpgrade : PaymentPurpose.DroneSkinUpgrade) is
            { } bindingToken
        )
            ApplyUpgrade(skin, inPieces, bindingToken);
    }

    void ApplyUpgrade(int skin, bool inPieces, string bindingToken)
    {
        if (skin == 0)
        {
            PlayerState.RaiseDronePower(SelectedDrone);
            AnalyticsManager.Instance.ReportDroneUpgrade(
                SelectedDrone,
                1,
                inPieces ? 2 : 1,
                ProtectedData.Get(SaveKeys.CampaignLevel)
            );
            if (ProfileChangeLog.IsEnabled)
                ProfileChangeLog.Instance.LogDroneUpgrade(
                    SelectedDrone,
                    inPieces ? ResourceType.Piece : ResourceType.Ticket,
                    Drones.LevelOf(SelectedDrone, 0),
                    bindingToken
                );
        }
        else
        {
            PlayerState.RaiseDroneSkinPower(SelectedDrone, skin, bindingToken);
        }
        Hangar?.CompleteUpgrade(Drones.LevelOf(SelectedDrone, skin) > GameNumbers.MaxSkinPowerBeforePromotion);
    }

    void AskForPromotion(int skin, Price cost)
    {
        int promotedDrone = SelectedDrone;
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
                if (ProfileChangeLog.IsEnabled)
                    ProfileChangeLog.Instance.LogDroneSkinPromotion(promotedDrone, skin, bindingToken);
                ToastManager.Instance.Show(Localize("hangar_promoted"));
                Hangar?.ShowUpgradeResult();
            }
        );
    }
}
