/*
 * Shows and changes the expert items of one ship. Show stores the ship, the item and the slot,
 * then Start connects the buttons, settles on an item if none was given and draws everything.
 * Clicks change these three fields or the Inventory and then call Refresh, which redraws the whole
 * popup from them, so no part needs updating by itself. UIItemExpert draws one cell, either an
 * entry of the item list or a slot of the ship.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>The expert items of one ship: its rank, its two slots with their energy, and all existing items.</summary>
public sealed class UIInventory : SingletonPopup<UIInventory>
{
    public Text txtRank = null!;
    public Text txtGain = null!;
    public Text txtNameItem = null!;
    public Text txtContentItem = null!;
    public Text txtUse = null!;
    public Text txtEnergy = null!;
    public Text txtPieces = null!;
    public Text txtNext = null!;
    public Meter meterExp = null!;
    public Meter meterEnergy = null!;
    public Button btnRank = null!;
    public Button btnUse = null!;
    public PriceTag priceRank = null!;
    public UIItemExpert[] slots = [];
    public UIItemExpert[] listItem = [];
    public Image imgShip = null!;

    /// <summary>
    /// Slots count from 1, because ship 0 and slot 0 mark an item that is not equipped. The cell of
    /// the current slot is therefore slots[currentSlot - 1].
    /// </summary>
    int ship = 1;
    int currentSlot = 1;
    ExpertItemId chosen;

    /// <summary>
    /// Null while the player does not own the chosen kind, which the methods below use as their
    /// test of ownership. It is looked up again on each use, so it follows changes to the
    /// Inventory.
    /// </summary>
    ItemExpert? Chosen => Inventory.GetItemExpertById((int)chosen);

    /// <summary>
    /// The fields are set before ShowOnTop so that Start finds them. With NONE, Start picks the
    /// item.
    /// </summary>
    public void Show(int ship, ExpertItemId chosen = ExpertItemId.NONE, int slot = 1)
    {
        this.ship = ship;
        this.chosen = chosen;
        currentSlot = slot;
        ShowOnTop();
    }

    protected override void Start()
    {
        btnRank.OnClick.Set(ClickRankUp);
        btnUse.OnClick.Set(ClickUse);
        for (int i = 0; i < slots.Length; i++)
        {
            // The lambda needs its own copy: all passes of a for loop share i, so at click time i
            // would hold its final value for every button.
            int slot = i + 1;
            slots[i].button.OnClick.Set(() => ClickSlot(slot));
        }
        for (int i = 0; i < listItem.Length; i++)
        {
            // Cells and ready items are matched by index, here and in Refresh, so there must be at
            // least as many ready items as cells.
            ExpertItemId kind = ItemManager.ReadyExpertItems[i];
            listItem[i].button.OnClick.Set(() => Choose(kind));
        }
        // Falls back from the item in slot 1 to the first owned item, then to the first ready
        // kind. ShowChosen relies on chosen being a kind that has info.
        if (chosen == ExpertItemId.NONE)
            chosen =
                Inventory.InSlot(ship, 1)?.Item.itemId
                ?? Inventory.listItem.FirstOrDefault()?.Item.itemId
                ?? ItemManager.ReadyExpertItems[0];
        // Refresh when a popup above this one closes, because the player may have fused stones or won items there.
        GameObject.Add<RefreshWhenUncovered>().Look = Refresh;
        Refresh();
    }

    void ClickSlot(int slot)
    {
        SoundManager.PlayClick();
        if (!ExpertSlots.IsOpen(ship, slot))
        {
            ToastManager.instance.Show(Localize("txt_require_expert_rank", ExpertSlots.UnlockRankOf(slot)));
            return;
        }
        currentSlot = slot;
        // An empty slot keeps the chosen item, so the player can pick an item first, then a free
        // slot, and equip it there.
        chosen = Inventory.InSlot(ship, slot)?.Item.itemId ?? chosen;
        Refresh();
    }

    void Choose(ExpertItemId kind)
    {
        SoundManager.PlayClick();
        chosen = kind;
        // An item that this ship carries also selects its slot, so that the button offers to take
        // it off. Any other item leaves the slot as it is.
        if (Chosen is { } owned && owned.shipUsing == ship)
            currentSlot = owned.slotUsing;
        Refresh();
    }

    /// <summary>
    /// An item in the other slot of the same ship does not count, so using it moves it to the
    /// current slot.
    /// </summary>
    bool IsEquippedHere => Chosen?.IsIn(ship, currentSlot) == true;

    /// <summary>
    /// Decides only whether the button looks dimmed. ClickUse makes the same checks itself to tell
    /// the player why it refuses. An item that is not owned counts as usable, because the button
    /// then leads to the matrix.
    /// </summary>
    bool CanUse =>
        Chosen is not { } item
        || IsEquippedHere
        || (ExpertSlots.IsOpen(ship, currentSlot) && ExpertSlots.Fits(item, ship, currentSlot));

    /// <summary>Equips the chosen item in the current slot, even if another ship carries it, or unequips it.</summary>
    void ClickUse()
    {
        SoundManager.PlayClick();
        if (Chosen is not { } item)
        {
            GoToMatrix();
            return;
        }
        if (!ExpertSlots.IsOpen(ship, currentSlot))
        {
            ToastManager.instance.Show(Localize("txt_require_expert_rank", ExpertSlots.UnlockRankOf(currentSlot)));
            return;
        }
        if (IsEquippedHere)
            Inventory.Equip(item, 0, 0);
        else if (!ExpertSlots.Fits(item, ship, currentSlot))
        {
            // Refused before anything is taken off, so the item already in the slot stays there.
            meterEnergy.Transform.PunchScale(new Vector2(0.12f), 0.4f, 3).Unscaled();
            ToastManager.instance.Show(Localize("expert_no_energy"));
            return;
        }
        else
        {
            // The previous item is taken off first, so that two items never claim the same slot.
            if (Inventory.InSlot(ship, currentSlot) is { } replaced)
                Inventory.Equip(replaced, 0, 0);
            Inventory.Equip(item, ship, currentSlot);
            slots[currentSlot - 1].Transform.PunchScale(new Vector2(0.15f), 0.3f, 2).Unscaled();
        }
        HangarScreen.instance?.UpdateCP(true);
        Refresh();
    }

    void GoToMatrix()
    {
        // The callback gets copies of the state, so it does not depend on this popup, and Show
        // restores the same ship, item and slot.
        int shownShip = ship;
        ExpertItemId shownItem = chosen;
        int shownSlot = currentSlot;
        HideUntilReturn(
            static () => SpinController.Show(SpinController.Type.Matrix),
            () => Instance.Show(shownShip, shownItem, shownSlot)
        );
    }

    /// <summary>Does nothing while the last upgrade effect is playing.</summary>
    void ClickRankUp()
    {
        if (HangarScreen.instance is { isUpgrade: true })
            return;
        SoundManager.PlayClick();
        if (!Inventory.CanRankUp(ship))
        {
            ToastManager.instance.Show(Localize("expert_rank_how"));
            return;
        }
        // Without a payment token nothing was paid, so the rank must not rise.
        if (Purchase.TryPay(ExpertSlots.RankPrice(ship), PaymentPurpose.ShipRank) == null)
            return;
        Inventory.AddUnlockRank(ship);
        // The rank is read after the increase, so the new one is reported.
        AnalyticsManager.Instance.ExpertRankShip(ship, Inventory.GetUnlockRank(ship));
        SoundManager.Instance.PlaySoundUI(Sounds.SOUND_UPGRADE);
        txtRank.Transform.PunchScale(new Vector2(0.3f), 0.4f, 2).Unscaled();
        HangarScreen.instance?.ShowUpgrade();
        Refresh();
    }

    void Refresh()
    {
        // A negative skin number is treated as skin 0.
        imgShip.Sprite = Sprite.Load(
            ShipLooks.SpriteOf(ship),
            ShipLooks.PaletteOf(Math.Max(0, ItemManager.SkinOf(ship)))
        );
        ShowRank();
        ShowSlots();
        for (int i = 0; i < listItem.Length; i++)
            listItem[i].Show(ItemManager.ReadyExpertItems[i], ItemManager.ReadyExpertItems[i] == chosen);
        ShowChosen();
    }

    void ShowRank()
    {
        int rank = Inventory.GetUnlockRank(ship);
        bool isMaxRank = rank >= GameNumbers.MAX_EXPERT_RANK;
        txtRank.Value = Localize("txt_ranknew", rank);
        txtGain.Value = isMaxRank ? "" : ExpertSlots.NextRankBenefits(ship);
        btnRank.GameObject.SetActive(!isMaxRank);
        // The top rank must return here, as the code below reads the experience of the next rank.
        if (isMaxRank)
        {
            meterExp.Show(1, Localize("title_max"), "violet");
            return;
        }
        int rankStart = Inventory.expPoint[rank];
        int rankEnd = Inventory.expPoint[rank + 1];
        // Ranks rise only by a click, so experience can pass the end of the rank. The cap keeps
        // the meter from going beyond full.
        int experience = Math.Min(Inventory.GetExpExpert(ship), rankEnd);
        // Measures progress within the rank only. If it runs from 100 to 300, 250 experience gives
        // 150 / 200 = 0.75, while the label says 250 / 300.
        float progress = (float)Math.Max(0, experience - rankStart) / (rankEnd - rankStart);
        meterExp.Show(progress, $"{Number(experience)} / {Number(rankEnd)}", "violet");
        priceRank.Show(ExpertSlots.RankPrice(ship), Inventory.CanRankUp(ship));
    }

    void ShowSlots()
    {
        for (int i = 0; i < slots.Length; i++)
            slots[i].ShowSlot(Inventory.InSlot(ship, i + 1), ExpertSlots.IsOpen(ship, i + 1), i + 1 == currentSlot);
        int used = ExpertSlots.UsedEnergy(ship);
        int total = ExpertSlots.Energy(ship);
        meterEnergy.Show((float)used / total, $"{used} / {total}", "green");
    }

    /// <summary>
    /// Non-breaking spaces keep the number and its words on one line.
    /// </summary>
    static string EnergyOf(int rarity) => Localize("expert_energy", ExpertSlots.CostAt(rarity)).Replace(' ', '\u00A0');

    string NextRarityText(ExpertItemInfo info, int rarity)
    {
        string benefit = Localize(Chosen == null ? "expert_best" : "expert_next", info.GetDescription(rarity));
        return $"{benefit} {EnergyOf(rarity)}";
    }

    void ShowChosen()
    {
        ExpertItemInfo info = MGExpertItemManager.InfoOf(chosen)!;
        MatrixItem pieces = MatrixItem.OfExpert(chosen);
        txtNameItem.Value = info.Name;
        // A rarity of -1 means not owned and gives the muted colour of ColorOf.
        txtNameItem.Color = UIItemExpert.ColorOf(Chosen?.type ?? -1);
        int rarity = Chosen?.type ?? (int)ExpertItemRarity.Common;
        txtContentItem.Value = Skills.OfExpert(info, rarity, ship);
        txtEnergy.Value = EnergyOf(rarity);
        // IsOwned means that no more pieces are needed. An item the player already has can still
        // be collecting pieces for its next rarity.
        bool isCollecting = !pieces.IsOwned;
        txtPieces.Value = isCollecting
            ? Localize("expert_pieces", pieces.Collected.ToString(CultureInfo.InvariantCulture), pieces.Needed)
            : "";
        // For an item not owned yet, the text advertises its best rarity instead of the next one.
        int nextRarity = Chosen == null ? (int)ExpertItemRarity.Mythical : pieces.NextRarity;
        txtNext.Value = isCollecting ? NextRarityText(info, nextRarity) : "";
        txtNext.Color = UIItemExpert.ColorOf(nextRarity);
        if (Chosen == null)
            txtUse.Value = Localize("expert_find");
        else
            txtUse.Value = Localize(IsEquippedHere ? "expert_take_off" : "title_equip");
        btnUse.Dim(!CanUse);
    }
}

/// <summary>An expert item in a list or a slot.</summary>
public sealed class UIItemExpert : Component
{
    /// <summary>
    /// Frames and Colors are indexed by ExpertItemRarity, from 0 to 3, and must keep its order.
    /// </summary>
    static readonly string[] Frames = ["common", "rare", "epic", "mythic"];
    static readonly Color[] Colors =
    [
        Color.Hex("#CFE0F5"),
        Color.Hex("#6FC8FF"),
        Color.Hex("#D09BFF"),
        Color.Hex("#FFB45A"),
    ];

    public Button button = null!;
    public Image frame = null!;
    public Image icon = null!;
    public Image shipIcon = null!;
    public GameObject select = null!;
    public GameObject padlock = null!;
    public Text? count;

    public static Color ColorOf(int rarity) => rarity < 0 ? Color.Hex("#8FA0C0") : Colors[rarity];

    /// <summary>
    /// An item not owned (-1) borrows the common frame, which Fill then tints.
    /// </summary>
    public static Sprite FrameOf(int rarity) => Sprite.Load("ui/frame-" + Frames[Math.Max(0, rarity)]);

    public void Show(ExpertItemId kind, bool isChosen)
    {
        ItemExpert? owned = Inventory.GetItemExpertById((int)kind);
        Fill(kind, owned?.type ?? -1, isChosen);
        ShowShip(owned?.shipUsing ?? 0);
        // Pieces are counted only for an item that is not owned but has been started, such as
        // 3/10.
        if (count != null)
            count.Value =
                owned != null || MatrixItem.OfExpert(kind) is not { Collected: > 0 } pieces
                    ? ""
                    : $"{pieces.Collected}/{pieces.Needed}";
    }

    public void ShowSlot(ItemExpert? item, bool isOpen, bool isChosen)
    {
        // A closed slot is never highlighted, even if it is the current one.
        Fill(item?.Item.itemId ?? ExpertItemId.NONE, item?.type ?? -1, isChosen && isOpen);
        padlock.SetActive(!isOpen);
        // The ship icon stays hidden, since all slots belong to the ship shown.
        ShowShip(0);
    }

    /// <summary>
    /// Cells are filled again on each Refresh, so every property is set for both the owned and the
    /// unowned look. Otherwise a newly won item would stay grey.
    /// </summary>
    void Fill(ExpertItemId kind, int rarity, bool isChosen)
    {
        frame.Sprite = FrameOf(rarity);
        frame.Color = rarity < 0 ? Color.Hex("#7080A8") : Color.White;
        icon.Sprite = MGExpertItemManager.InfoOf(kind)?.icon;
        icon.GameObject.SetActive(icon.Sprite != null);
        icon.Effects.Grey = rarity < 0 ? 1 : 0;
        icon.Color = Color.White.WithAlpha(rarity < 0 ? 0.35f : 1);
        select.SetActive(isChosen);
    }

    void ShowShip(int ship)
    {
        shipIcon.GameObject.SetActive(ship > 0);
        if (ship > 0)
            shipIcon.Sprite = Sprite.Load(ShipLooks.SpriteOf(ship));
    }
}
