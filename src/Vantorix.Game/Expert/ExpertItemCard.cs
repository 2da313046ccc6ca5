/*
 * Draws one expert item as a framed icon, either in a list through Show or in a ship slot through
 * ShowSlot. Both hand the common part to ShowItem, where a null rarity means that the item is not
 * owned, and then set the ship icon. Show does not touch Padlock, and ShowSlot does not touch
 * PieceCountText.
 */
namespace Vantorix.Game;

/// <summary>An expert item in a list or a slot.</summary>
public sealed class ExpertItemCard : Component
{
    public Button Button = null!;
    public Image Frame = null!;
    public Image Icon = null!;
    public Image EquippedShipIcon = null!;
    public GameObject SelectionMark = null!;
    public GameObject Padlock = null!;
    public Text? PieceCountText;

    /// <summary>Returns the colour of a rarity. Null stands for an item that the player does not own.</summary>
    public static Color GetColor(ExpertItemRarity? rarity) =>
        rarity switch
        {
            null => Color.FromHex("#8FA0C0"),
            ExpertItemRarity.Common => Color.FromHex("#CFE0F5"),
            ExpertItemRarity.Rare => Color.FromHex("#6FC8FF"),
            ExpertItemRarity.Epic => Color.FromHex("#D09BFF"),
            _ => Color.FromHex("#FFB45A"),
        };

    static string GetFrameName(ExpertItemRarity? rarity) =>
        rarity switch
        {
            null or ExpertItemRarity.Common => "ui/frame-common",
            ExpertItemRarity.Rare => "ui/frame-rare",
            ExpertItemRarity.Epic => "ui/frame-epic",
            _ => "ui/frame-mythic",
        };

    /// <summary>Shows an item in the list of all items.</summary>
    public void Show(ExpertItemId itemId, bool isSelected)
    {
        OwnedExpertItem? owned = Inventory.FindItem(itemId);
        ShowItem(itemId, owned?.Item.Rarity, isSelected);
        ShowEquippedShip(owned?.EquippedShip ?? 0);
        if (PieceCountText == null)
            return;
        MatrixItem pieces = MatrixItem.FromExpertItem(itemId);
        // Progress appears only for an item that is not owned but has at least one piece: 3 pieces
        // of 10 give "3/10", while 0 pieces or an owned item give an empty text.
        bool isStarted = owned == null && pieces.CollectedPieces > 0;
        PieceCountText.Value = isStarted ? $"{pieces.CollectedPieces}/{pieces.PiecesForNextUnlock}" : "";
    }

    /// <summary>Shows one of the ship's two slots, which may be empty or locked.</summary>
    public void ShowSlot(OwnedExpertItem? item, bool isOpen, bool isSelected)
    {
        // An empty slot passes a null rarity and so gets the look of an item that is not owned. A
        // locked slot is not marked even if it is selected.
        ShowItem(item?.Item.ItemId ?? ExpertItemId.None, item?.Item.Rarity, isSelected && isOpen);
        Padlock.SetActive(!isOpen);
        ShowEquippedShip(0);
    }

    void ShowItem(ExpertItemId itemId, ExpertItemRarity? rarity, bool isSelected)
    {
        bool isOwned = rarity != null;
        // Null shares its frame sprite with Common, so the tint below tells the two apart.
        Frame.Sprite = Sprite.Load(GetFrameName(rarity));
        Frame.Color = isOwned ? Color.White : Color.FromHex("#7080A8");
        Icon.Sprite = ExpertItemCatalog.FindInfo(itemId)?.Icon;
        Icon.GameObject.SetActive(Icon.Sprite != null);
        Icon.Effects.Grey = isOwned ? 0 : 1;
        Icon.Color = Color.White.WithAlpha(isOwned ? 1 : 0.35f);
        SelectionMark.SetActive(isSelected);
    }

    void ShowEquippedShip(int ship)
    {
        // Ships count from 1, so 0 hides the icon and no sprite is loaded.
        EquippedShipIcon.GameObject.SetActive(ship > 0);
        if (ship > 0)
            EquippedShipIcon.Sprite = Sprite.Load(ShipLooks.GetSpriteName(ship));
    }
}
