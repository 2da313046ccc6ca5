/*
 * Lets the player choose, equip and take off a ship's expert items and raise its expert rank. Show
 * stores the ship, item and slot, and Start connects the buttons, creates the item cards and draws
 * the popup for the first time. From then on, clicks change either this selection or the Inventory
 * and then call Refresh, which draws everything again from both. The cards and texts hold no state
 * of their own that the click handlers read back. Slot numbers start at 1, while the card arrays
 * start at 0.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>The expert items of one ship: its rank, its two slots with their energy, and all existing items.</summary>
public sealed class ExpertItemsPopup : SingletonPopup<ExpertItemsPopup>
{
    public Text RankText = null!;
    public Text RankBenefitsText = null!;
    public Text ItemNameText = null!;
    public Text ItemDescriptionText = null!;
    public Text EquipText = null!;
    public Text ItemEnergyText = null!;
    public Text PiecesText = null!;
    public Text NextRarityText = null!;
    public Meter ExperienceMeter = null!;
    public Meter EnergyMeter = null!;
    public Button RankUpButton = null!;
    public Button EquipButton = null!;
    public PriceTag RankPrice = null!;
    /// <summary>
    /// The card at index i shows slot i + 1.
    /// </summary>
    public ExpertItemCard[] SlotCards = [];
    public Transform ItemList = null!;
    public Image ShipImage = null!;

    /// <summary>The cards of all items, in the order of <see cref="ExpertItemRewards.All"/>.</summary>
    ExpertItemCard[] itemCards = [];

    int ship = 1;
    int selectedSlot = 1;
    ExpertItemId selectedItem;

    /// <summary>
    /// Looked up again on each access, so it follows both the selection and changes in the
    /// inventory. Null means that the player does not own the item.
    /// </summary>
    OwnedExpertItem? OwnedSelectedItem => Inventory.FindItem(selectedItem);

    /// <param name="item">The item to select first. Without one, this is an item that the player owns.</param>
    public void Show(int ship, ExpertItemId item = ExpertItemId.None, int slot = 1)
    {
        // The selection is stored before the popup appears, because Start and Refresh read it.
        this.ship = ship;
        selectedItem = item;
        selectedSlot = slot;
        ShowOnTop();
    }

    protected override void Start()
    {
        RankUpButton.Clicked.SetOnlyListener(ClickRankUp);
        EquipButton.Clicked.SetOnlyListener(ClickEquipOrFind);
        for (int i = 0; i < SlotCards.Length; i++)
        {
            // Each listener needs its own copy of the number. Lambdas that captured i would share
            // one variable and see its value after the loop.
            int slot = i + 1;
            SlotCards[i].Button.Clicked.SetOnlyListener(() => ClickSlot(slot));
        }
        itemCards = [.. ExpertItemRewards.All.Select(CreateCard)];
        // True ranks above false in MaxBy, so the known item in slot 1 of this ship wins, and
        // otherwise the first known item. If the player knows no item, MaxBy returns null and the
        // first of all items is selected.
        if (selectedItem == ExpertItemId.None)
            selectedItem =
                Inventory
                    .Items.Where(static item => item.IsKnown)
                    .MaxBy(item => item.IsEquippedIn(ship, 1))
                    ?.Item.ItemId
                ?? ExpertItemRewards.All[0];
        // Refresh when a popup above this one closes, because the player may have fused stones or won items there.
        GameObject.Add<RefreshWhenUncovered>().Refresh = Refresh;
        Refresh();
    }

    ExpertItemCard CreateCard(ExpertItemId item)
    {
        GameObject card = Templates.Create("UI/ExpertItemCard", parent: ItemList);
        card.Name = $"{item}";
        card.Get<Button>()!.Clicked.SetOnlyListener(() => ClickItem(item));
        return card.Get<ExpertItemCard>()!;
    }

    /// <summary>
    /// A locked slot only shows the rank it needs and leaves the selection as it was. An empty slot
    /// becomes the selected one but keeps the selected item, so that the player can equip that item
    /// there.
    /// </summary>
    void ClickSlot(int slot)
    {
        SoundManager.PlayClick();
        if (!ExpertSlots.IsUnlocked(ship, slot))
        {
            ToastManager.Instance.Show(Localize("expert_rank_needed", ExpertSlots.GetUnlockRank(slot)));
            return;
        }
        selectedSlot = slot;
        if (Inventory.FindItemInSlot(ship, slot) is { IsKnown: true } item)
            selectedItem = item.Item.ItemId;
        Refresh();
    }

    void ClickItem(ExpertItemId itemId)
    {
        SoundManager.PlayClick();
        selectedItem = itemId;
        // Jumps to the slot that holds the item on this ship, so that the button offers to take it
        // off. For other items the slot stays, as the target for equipping.
        if (OwnedSelectedItem is { } owned && owned.EquippedShip == ship)
            selectedSlot = owned.EquippedSlot;
        Refresh();
    }

    /// <summary>
    /// The comparison with true turns the null of a missing item into false.
    /// </summary>
    bool IsSelectedItemInSlot => OwnedSelectedItem?.IsEquippedIn(ship, selectedSlot) == true;

    /// <summary>
    /// Decides only how the button looks; ClickEquipOrFind checks for itself and tells the player
    /// the reason for a refusal. A missing item counts as clickable because the button then leads
    /// to the matrix, and an item in the slot because taking it off costs no energy.
    /// </summary>
    bool CanClickEquip =>
        OwnedSelectedItem is not { } item
        || IsSelectedItemInSlot
        || (ExpertSlots.IsUnlocked(ship, selectedSlot) && ExpertSlots.HasEnergyFor(item, ship, selectedSlot));

    /// <summary>
    /// If the selected item is in the selected slot, unequips it. Otherwise equips it there, even if another ship
    /// carries it. For a missing item, opens the matrix, where the player can win it.
    /// </summary>
    void ClickEquipOrFind()
    {
        SoundManager.PlayClick();
        if (OwnedSelectedItem is not { } item)
        {
            OpenMatrix();
            return;
        }
        if (!ExpertSlots.IsUnlocked(ship, selectedSlot))
        {
            ToastManager.Instance.Show(Localize("expert_rank_needed", ExpertSlots.GetUnlockRank(selectedSlot)));
            return;
        }
        if (IsSelectedItemInSlot)
        {
            Unequip(item);
        }
        else if (ExpertSlots.HasEnergyFor(item, ship, selectedSlot))
        {
            EquipInSelectedSlot(item);
        }
        else
        {
            EnergyMeter.Transform.BounceScale(new Vector2(0.12f), 0.4f, 3).RunWhilePaused();
            ToastManager.Instance.Show(Localize("expert_no_energy"));
            return;
        }
        // Reached only after an item was equipped or taken off, since the refusals above return
        // early. There may be no hangar screen, in which case this step is skipped.
        HangarScreen.Instance?.UpdateCombatPower(saveToCloud: true);
        Refresh();
    }

    /// <summary>
    /// Ship 0 and slot 0 stand for an item that is not equipped.
    /// </summary>
    static void Unequip(OwnedExpertItem item) => Inventory.Equip(item, 0, 0);

    void EquipInSelectedSlot(OwnedExpertItem item)
    {
        // Frees the slot first, so that it never holds two items. The replaced item does not swap
        // places: if A is in slot 1 and B in slot 2, equipping B in slot 1 leaves A unequipped.
        if (Inventory.FindItemInSlot(ship, selectedSlot) is { } replaced)
            Unequip(replaced);
        Inventory.Equip(item, ship, selectedSlot);
        SlotCards[selectedSlot - 1].Transform.BounceScale(new Vector2(0.15f), 0.3f, 2).RunWhilePaused();
    }

    void OpenMatrix()
    {
        // The locals keep the selection as it is when the player leaves. The callback for the
        // return uses them and Instance, so it does not depend on the fields of this popup object.
        int shownShip = ship;
        ExpertItemId shownItem = selectedItem;
        int shownSlot = selectedSlot;
        HideUntilReturn(
            static () => GachaPopup.Show(GachaPopup.Page.Matrix),
            () => Instance.Show(shownShip, shownItem, shownSlot)
        );
    }

    /// <summary>Does nothing while the last upgrade effect is playing.</summary>
    void ClickRankUp()
    {
        if (HangarScreen.Instance is { IsPlayingUpgrade: true })
            return;
        SoundManager.PlayClick();
        // Experience is checked before the payment, so that nothing is paid for a rank that the
        // ship cannot reach yet.
        if (!Inventory.HasExperienceForNextRank(ship))
        {
            ToastManager.Instance.Show(Localize("expert_rank_about"));
            return;
        }
        // Null means that nothing was paid, so the rank stays as it is.
        if (Purchase.TryPay(ExpertSlots.GetRankPrice(ship), PaymentPurpose.ExpertRank) == null)
            return;
        Inventory.RaiseExpertRank(ship);
        // Must follow the raise, because it reports the rank read back from the inventory, which
        // is now the new one.
        AnalyticsManager.Instance.ReportShipExpertRank(ship, Inventory.GetExpertRank(ship));
        SoundManager.Instance.PlayInterfaceSound(Sounds.Upgrade);
        RankText.Transform.BounceScale(new Vector2(0.3f), 0.4f, 2).RunWhilePaused();
        HangarScreen.Instance?.ShowUpgradeResult();
        Refresh();
    }

    void Refresh()
    {
        // A negative skin number falls back to palette 0.
        ShipImage.Sprite = Sprite.Load(
            ShipLooks.GetSpriteName(ship),
            ShipLooks.GetPalette(Math.Max(0, BattleSkins.GetSkin(ship)))
        );
        ShowRank();
        ShowSlots();
        // Cards and items are matched by index alone, which works because Start created the cards
        // from the same array.
        for (int i = 0; i < itemCards.Length; i++)
            itemCards[i].Show(ExpertItemRewards.All[i], ExpertItemRewards.All[i] == selectedItem);
        ShowSelectedItem();
    }

    void ShowRank()
    {
        int rank = Inventory.GetExpertRank(ship);
        bool isMaxRank = rank >= GameNumbers.MaxExpertRank;
        RankText.Value = Localize("expert_rank", rank);
        RankBenefitsText.Value = isMaxRank ? "" : ExpertSlots.DescribeNextRank(ship);
        RankUpButton.GameObject.SetActive(!isMaxRank);
        // At the highest rank there is no next threshold or price to read, so the method ends with
        // a full meter and the button hidden.
        if (isMaxRank)
        {
            ExperienceMeter.Show(1, Localize("title_max"), "violet");
            return;
        }
        int rankStart = Inventory.ExperienceByExpertRank[rank];
        int rankEnd = Inventory.ExperienceByExpertRank[rank + 1];
        // Experience beyond the next threshold is cut off, so the meter stops at full. With
        // thresholds of 100 and 300, 150 experience gives 50 / 200 = 0.25, and 400 is shown as 300
        // / 300.
        int experience = Math.Min(Inventory.GetShipExperience(ship), rankEnd);
        float progress = (float)Math.Max(0, experience - rankStart) / (rankEnd - rankStart);
        ExperienceMeter.Show(progress, $"{FormatNumber(experience)} / {FormatNumber(rankEnd)}", "violet");
        RankPrice.Show(ExpertSlots.GetRankPrice(ship), Inventory.HasExperienceForNextRank(ship));
    }

    void ShowSlots()
    {
        for (int i = 0; i < SlotCards.Length; i++)
        {
            int slot = i + 1;
            OwnedExpertItem? item = Inventory.FindItemInSlot(ship, slot);
            SlotCards[i].ShowSlot(item, ExpertSlots.IsUnlocked(ship, slot), slot == selectedSlot);
        }
        int used = ExpertSlots.GetUsedEnergy(ship);
        int total = ExpertSlots.GetTotalEnergy(ship);
        // The cast prevents an integer division, which would give 0 for any partly used energy. At
        // rank 2 the total is 6 + 3 * 2 = 12, so items costing 4 and 6 show 10 / 12.
        EnergyMeter.Show((float)used / total, $"{used} / {total}", "green");
    }

    /// <summary>Shows the item as it is, or in its first rarity if the player does not own it.</summary>
    void ShowSelectedItem()
    {
        ExpertItemInfo info = ExpertItemCatalog.FindInfo(selectedItem)!;
        // Kept nullable beside the shown rarity, because the colour of the name depends on whether
        // the item is owned, while the texts need an actual rarity.
        ExpertItemRarity? ownedRarity = OwnedSelectedItem?.Item.Rarity;
        ExpertItemRarity shownRarity = ownedRarity ?? ExpertItemRarity.Common;
        ItemNameText.Value = info.Name;
        ItemNameText.Color = ExpertItemCard.GetColor(ownedRarity);
        ItemDescriptionText.Value = SkillTexts.DescribeExpertItem(info, (int)shownRarity, ship);
        ItemEnergyText.Value = FormatEnergy(shownRarity);
        ShowPieces(info);
        if (OwnedSelectedItem == null)
            EquipText.Value = Localize("expert_find");
        else
            EquipText.Value = Localize(IsSelectedItemInSlot ? "expert_take_off" : "hangar_equip");
        EquipButton.Dim(!CanClickEquip);
    }

    /// <summary>
    /// Shows how many pieces the player has, and what the next rarity brings. For a missing item, this is the highest
    /// rarity.
    /// </summary>
    void ShowPieces(ExpertItemInfo info)
    {
        MatrixItem pieces = MatrixItem.FromExpertItem(selectedItem);
        // No rarity is left to collect for, so both texts are cleared, including what an earlier
        // selection left there.
        if (pieces.IsFullyUnlocked)
        {
            PiecesText.Value = NextRarityText.Value = "";
            return;
        }
        PiecesText.Value = Localize(
            "expert_pieces",
            pieces.CollectedPieces.ToString(CultureInfo.InvariantCulture),
            pieces.PiecesForNextUnlock
        );
        bool isMissing = OwnedSelectedItem == null;
        ExpertItemRarity rarity = isMissing ? ExpertItemRarity.Mythical : (ExpertItemRarity)pieces.NextRarity;
        string benefit = Localize(isMissing ? "expert_best" : "expert_next", info.GetDescription((int)rarity));
        // The energy is that of the rarity described, not of the one owned, so the player sees
        // what the upgrade will cost the ship.
        NextRarityText.Value = $"{benefit} {FormatEnergy(rarity)}";
        NextRarityText.Color = ExpertItemCard.GetColor(rarity);
    }

    /// <summary>
    /// Non-breaking spaces keep the energy text on one line. After a benefit, the line can still
    /// break at the ordinary space between the two.
    /// </summary>
    static string FormatEnergy(ExpertItemRarity rarity) =>
        Localize("expert_energy", ExpertSlots.GetEnergyCostForRarity((int)rarity)).Replace(' ', '\u00A0');
}
