using System.Globalization;

namespace Vantorix.Game;

/// <summary>The skins of the selected ship: the player can preview, buy, merge, upgrade and equip them.</summary>
public partial class SkinsPage : Component
{
    public SkinSwatch[] Swatches = [];
    public Text DamageText = null!;
    public Text LevelText = null!;
    public Text HintText = null!;
    public Text SkillText = null!;
    public Text EquipText = null!;
    public Image LevelFillImage = null!;
    public Image NextLevelFillImage = null!;
    public Button BuyOrEquipButton = null!;
    public Button UpgradeButton = null!;
    public PriceTag BuyPrice = null!;
    public PriceTag UpgradePrice = null!;
    public GameObject LevelSection = null!;
    public GameObject MaxLevelMark = null!;
    public GameObject MergeSection = null!;

    /// <summary>The two skins that merge into the last one.</summary>
    public Image[] MergeSourceImages = [];

    /// <summary>The ship, or 0 before the first one is shown.</summary>
    int ship;

    /// <summary>The skin that the page describes and the ship on display wears. The player may not own it.</summary>
    public int PreviewedSkin { get; private set; }

    protected override void Start()
    {
        BuyOrEquipButton.Clicked.SetOnlyListener(BuyOrEquip);
        UpgradeButton.Clicked.SetOnlyListener(ClickUpgradeSkin);
        for (int i = 0; i < Swatches.Length; i++)
        {
            int skin = i;
            Swatches[i].Button.Clicked.SetOnlyListener(() => ClickSkin(skin));
        }
    }

    /// <summary>
    /// Shows a ship's skins. For another ship than before, the preview starts with the equipped skin.
    /// </summary>
    public void Show(int shipNumber)
    {
        if (shipNumber != ship)
            PreviewedSkin = EquippedLooks.GetSkin(shipNumber);
        ship = shipNumber;
        Refresh();
    }

    public void ClickSkin(int skin)
    {
        SoundManager.PlayClick();
        PreviewSkin(skin);
    }

    public void PreviewSkin(int skin)
    {
        PreviewedSkin = skin;
        Refresh();
        HangarDetailsPanel.Instance?.ShowShipTitleAndSwitch(skin);
        HangarScreen.Instance?.Stage.ChangeSkin(skin);
    }

    void Refresh()
    {
        bool isOwned = Skins.IsOwned(ship, PreviewedSkin);
        for (int i = 0; i < Swatches.Length; i++)
            Swatches[i].Show(ship, i, i == PreviewedSkin, i == EquippedLooks.GetSkin(ship));
        ShowLevel(isOwned && PreviewedSkin > 0);
        ShowMergeSources(!isOwned && PreviewedSkin == Skins.MergedSkin && Skins.GetPrice(ship, PreviewedSkin) != null);
        string? obstacle = isOwned ? null : FindObstacle();
        HintText.Value = obstacle ?? "";
        // Skins that require stars have no skill, so the requirement takes the place of its text.
        bool lacksStars = !isOwned && !Skins.MeetsRequirements(ship, PreviewedSkin);
        SkillText.Value = lacksStars
            ? $"★ {CampaignRecords.CountAllStars()}/{Skins.GetRequirements(ship, PreviewedSkin).Stars}"
            : SkillTexts.DescribeSkin(ship, PreviewedSkin);
        ShowBuyOrEquipButton(isOwned, canBuy: obstacle == null);
    }

    /// <summary>Shows the skins that have to be merged, in grey if the player does not own them.</summary>
    void ShowMergeSources(bool isShown)
    {
        MergeSection.SetActive(isShown);
        if (!isShown)
            return;
        for (int i = 0; i < MergeSourceImages.Length; i++)
        {
            int source = Skins.GetMergeSources(ship)[i];
            MergeSourceImages[i].Sprite = Sprite.Load(ShipLooks.GetSpriteName(ship), ShipLooks.GetPalette(source));
            MergeSourceImages[i].Effects.Grey = Skins.IsOwned(ship, source) ? 0 : 1;
        }
    }

    void ShowLevel(bool isShown)
    {
        int level = PlayerHangar.GetSkinLevel(ship, PreviewedSkin);
        int maxLevel = Skins.GetMaxLevel(ship, PreviewedSkin);
        bool canGrow = level < GameNumbers.MaxSkinLevel;
        float damageBonus = Skins.GetDamageBonusWithPieces(ship, PreviewedSkin, level);
        string damagePercent = MathF.Round(100 * damageBonus).ToString(CultureInfo.InvariantCulture);
        DamageText.Value =
            damageBonus == 0 ? Localize("hangar_own_look") : Localize("hangar_damage", $"+{damagePercent}%");
        LevelSection.SetActive(isShown);
        MaxLevelMark.SetActive(isShown && !canGrow);
        UpgradeButton.GameObject.SetActive(isShown && canGrow);
        LevelText.Value = isShown ? $"{level}<color=#8FA9CC>/{maxLevel}</color>" : "";
        if (!isShown)
            return;
        LevelFillImage.TweenFill((float)level / maxLevel, 0.35f);
        NextLevelFillImage.Fill = Math.Min(1, (level + 1f) / maxLevel);
        if (canGrow)
            UpgradePrice.Show(GetNextLevelPrice(level, maxLevel));
    }

    Price GetNextLevelPrice(int level, int maxLevel) =>
        level < maxLevel ? Skins.GetUpgradePrice(ship, PreviewedSkin, level) : Skins.GetPromotionPrice(PreviewedSkin);

    /// <summary>
    /// Returns a text that says why the player cannot buy the skin, apart from its price. Null if nothing prevents it.
    /// </summary>
    string? FindObstacle()
    {
        LocalizationManager texts = LocalizationManager.Instance;
        if (Skins.GetPrice(ship, PreviewedSkin) == null)
            return texts.GetText("hangar_skin_found") + DescribePieces();
        int[] mergeSources = Skins.GetMergeSources(ship);
        bool lacksMergeSource =
            PreviewedSkin == Skins.MergedSkin && !mergeSources.All(source => Skins.IsOwned(ship, source));
        if (lacksMergeSource)
        {
            IEnumerable<string> sourceNames = mergeSources.Select(source =>
                HangarDetailsPanel.GetShipName(ship, source)
            );
            return texts.GetText(
                "hangar_skin_merge",
                [.. sourceNames.Select(static name => $"<color=yellow>{name}</color>")]
            );
        }
        if (Skins.MeetsRequirements(ship, PreviewedSkin))
            return null;
        (int vip, int stars) = Skins.GetRequirements(ship, PreviewedSkin);
        return texts.GetText("hangar_skin_demands", stars, vip);
    }

    /// <summary>
    /// Returns the number of collected pieces of a matrix skin, and the damage bonus that they already give.
    /// </summary>
    string DescribePieces()
    {
        if (
            MatrixItem.Find(NumberedRewards.FindShipSkin(ship, PreviewedSkin))
            is not { IsInPieces: true, CollectedPieces: > 0 } item
        )
            return "";
        LocalizationManager texts = LocalizationManager.Instance;
        string text = texts.GetText("expert_pieces", item.CollectedPieces, item.PiecesForNextUnlock);
        // The bonus applies only to the default skin and the first one.
        if (EquippedLooks.GetSkin(ship) <= 1)
        {
            string percent = FormatNumber(100 * Inventory.GetSkinPiecesDamageBonus(ship), "0.#");
            text += " · " + texts.GetText("hangar_damage", $"+{percent}%");
        }
        return $"\n<color=yellow>{text}</color>";
    }

    void ShowBuyOrEquipButton(bool isOwned, bool canBuy)
    {
        bool isWorn = PreviewedSkin == EquippedLooks.GetSkin(ship);
        Price? price = isOwned ? null : Skins.GetPrice(ship, PreviewedSkin);
        BuyOrEquipButton.GameObject.SetActive(price != null || (isOwned && Ships.IsOwned(ship)));
        BuyPrice.GameObject.SetActive(price != null);
        EquipText.GameObject.SetActive(isOwned);
        EquipText.Value = Localize(isWorn ? "hangar_skin_in_use" : "hangar_equip");
        BuyOrEquipButton.Interactable = !isOwned || !isWorn;
        BuyOrEquipButton.Dim(false);
        if (price is { } skinPrice)
            BuyPrice.Show(skinPrice, isOpen: canBuy);
    }

    /// <summary>Equips an owned skin. Otherwise offers to buy or merge it, or explains what is missing.</summary>
    public void BuyOrEquip()
    {
        SoundManager.PlayClick();
        if (Skins.IsOwned(ship, PreviewedSkin))
        {
            Equip();
            return;
        }
        string? obstacle = FindObstacle();
        if (!Skins.MeetsRequirements(ship, PreviewedSkin))
            ConfirmPopup.Instance.Show(obstacle + "\n\n" + Localize("hangar_ask_vip"), OpenVipScreen);
        else if (obstacle != null)
            ToastManager.Instance.Show(obstacle);
        else if (Skins.GetPrice(ship, PreviewedSkin) is { } price)
            AskToBuy(price);
    }

    /// <summary>Opens the VIP screen. Going back from there returns to this skin.</summary>
    void OpenVipScreen()
    {
        int shownShip = ship;
        int shownSkin = PreviewedSkin;
        LoadingOverlay.LoadScene("Vip");
        SceneHistory.StoreReturn(() =>
        {
            if (HangarScreen.Instance is not { } hangar)
                return;
            hangar.Select(shownShip);
            hangar.DetailsPanel.ShowTab(HangarDetailsPanel.SkinTab);
            hangar.DetailsPanel.SkinsPage.PreviewSkin(shownSkin);
        });
    }

    void Equip()
    {
        EquippedLooks.SetSkin(ship, PreviewedSkin);
        // The ship puts the skin on at once.
        BattleSkins.SetSkin(ship, PreviewedSkin);
        if (ship == FavouriteShip.Chosen)
            FavouriteShip.Choose(ship);
        HangarScreen.Instance?.Refresh();
    }

    void AskToBuy(Price price)
    {
        string question =
            PreviewedSkin == Skins.MergedSkin
                ? Localize("hangar_ask_merge") + "\n" + Localize("hangar_price", price.Text)
                : Localize("shop_buy_ask", HangarDetailsPanel.GetShipName(ship, PreviewedSkin), price.Text);
        Purchase.ConfirmAndPay(
            price,
            PaymentPurpose.NewSkin,
            Ships.IsOwned(ship) ? question : Localize("reward_needs_ship") + "\n" + question,
            () => Skins.IsOwned(ship, PreviewedSkin),
            bindingToken => GrantSkin(price, bindingToken)
        );
    }

    void GrantSkin(Price price, string bindingToken)
    {
        SkinUnlockType unlockType = price switch
        {
            { Crystals: > 0 } => SkinUnlockType.Crystal,
            { Pieces: > 0 } => SkinUnlockType.Piece,
            _ => SkinUnlockType.Gold,
        };
        if (PreviewedSkin == Skins.MergedSkin)
            unlockType = SkinUnlockType.Merge;
        Inventory.SetSkinUnlocked($"{ship}{PreviewedSkin}", 1, unlockType, bindingToken);
        AnalyticsManager.Instance.ReportSkinPurchase(ship, PreviewedSkin);
        Equip();
        if (HangarScreen.Instance is not { } hangar)
            return;
        hangar.UpdateCombatPower(saveToCloud: true);
        hangar.Refresh();
        if (PreviewedSkin == Skins.MergedSkin)
            hangar.Stage.PlaySkinMerge();
        else
            hangar.PlayUnlockEffects();
    }

    public void ClickUpgradeSkin()
    {
        if (HangarScreen.Instance is not { } hangar || hangar.IsPlayingUpgrade)
            return;
        SoundManager.PlayClick();
        int level = PlayerHangar.GetSkinLevel(ship, PreviewedSkin);
        if (level >= GameNumbers.MaxSkinLevel || PreviewedSkin == 0 || !Skins.IsOwned(ship, PreviewedSkin))
            return;
        if (level < Skins.GetMaxLevel(ship, PreviewedSkin))
            PayForNextLevel(hangar, level);
        else
            hangar.DetailsPanel.AskForPromotion(PreviewedSkin, Skins.GetPromotionPrice(PreviewedSkin));
    }

    /// <summary>Takes the price and raises the level. Asks first if the skin is of no use yet.</summary>
    void PayForNextLevel(HangarScreen hangar, int level)
    {
        Price price = Skins.GetUpgradePrice(ship, PreviewedSkin, level);
        if (NeedsShip)
            Purchase.ConfirmAndPay(
                price,
                PaymentPurpose.SkinUpgrade,
                Localize("reward_needs_ship") + "\n" + Localize("hangar_price", price.Text),
                () => PlayerHangar.GetSkinLevel(ship, PreviewedSkin) > level,
                token => SaveNextLevel(hangar, token)
            );
        else if (Purchase.TryPay(price, PaymentPurpose.SkinUpgrade) is { } bindingToken)
            SaveNextLevel(hangar, bindingToken);
    }

    /// <summary>
    /// Whether the skin is of no use until the player owns the ship. An equipped skin is of use, because any ship can
    /// start a battle for gold.
    /// </summary>
    bool NeedsShip => !Ships.IsOwned(ship) && PreviewedSkin != EquippedLooks.GetSkin(ship);

    void SaveNextLevel(HangarScreen hangar, string bindingToken)
    {
        PlayerHangar.RaiseSkinLevel(ship, PreviewedSkin);
        int level = PlayerHangar.GetSkinLevel(ship, PreviewedSkin);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogShipSkinUpgrade(ship, PreviewedSkin, level, bindingToken);
        hangar.CompleteUpgrade(bringsTechCore: level > GameNumbers.MaxSkinLevelBeforePromotion);
    }
}
