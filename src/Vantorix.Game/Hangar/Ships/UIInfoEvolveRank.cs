/*
 * Fills the popup that explains evolving, from the current evolve rank and the state of one ship.
 * UIInfoEvolveRank.Show writes the rank, medal and damage bonus, passes the ship to each
 * EvolveStage and to the two SkinPieces rows, and opens the popup last. Each SkinPieces row
 * reports whether its skin comes in pieces, and the popup shows that section and enlarges its
 * frame only if at least one does.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>Explains evolving: the three stages of a ship, and the rank that strengthens the whole fleet.</summary>
public class UIInfoEvolveRank : SingletonPopup<UIInfoEvolveRank>
{
    /// <summary>Damage bonus per rank, in percent.</summary>
    const float DamagePerRank = 0.5f;

    const int RanksPerBadge = 3;
    const int BadgeWidth = 36;

    static readonly string[] Medals = ["icons/medal-bronze", "icons/medal-silver", "icons/medal"];

    public Text txtRank = null!;
    public Text txtBuff = null!;
    public Text txtBadge = null!;
    public Image badge = null!;
    public EvolveStage[] stages = [];

    /// <summary>The skins that are collected in pieces. Every single piece strengthens the ship.</summary>
    public GameObject pieces = null!;
    public SkinPieces second = null!;
    public SkinPieces third = null!;
    public Text txtPieces = null!;
    public UIRect frame = null!;

    const float PiecesHeight = 190;

    public void Show(int ship)
    {
        int rank = ItemManager.GetEvolveRank();
        txtRank.Value = Localize("txt_current_evolve_rank", rank);
        badge.GameObject.SetActive(rank >= RanksPerBadge);
        if (rank >= RanksPerBadge)
            MakeRoomForBadge(txtBuff.GameObject.Get<UIRect>()!);
        // Three ranks make a badge and three badges the next medal, up to the last one: ranks 3 to
        // 8 give index 0, 9 to 17 index 1, and 18 or more index 2. The number beside it keeps
        // counting, so rank 10 shows the second medal with a 3.
        badge.Sprite = Sprite.Load(Medals[Math.Min(rank / RanksPerBadge / RanksPerBadge, Medals.Length - 1)]);
        txtBadge.Value = Number(rank / RanksPerBadge);
        // Rank 0 has no bonus yet, so the text states what a single evolution brings, 0.5. Rank 7
        // gives 3.5.
        txtBuff.Value = Localize(
            rank == 0 ? "hangar_each_evolution" : "txt_buff_damage_allship",
            Number(DamagePerRank * Math.Max(1, rank), "0.#")
        );
        // The index doubles as the stage number from 0, so Ships.EvolveRequirements needs an entry
        // for each element here.
        for (int i = 0; i < stages.Length; i++)
            stages[i].Show(ship, i);
        ShowPieces(ship);
        base.Show();
    }

    static void MakeRoomForBadge(UIRect text)
    {
        text.AnchoredPosition += new System.Numerics.Vector2(BadgeWidth, 0);
        text.SizeDelta -= new System.Numerics.Vector2(BadgeWidth / 2, 0);
    }

    void ShowPieces(int ship)
    {
        bool hasPieces = false;
        if (ship <= Inventory.ShipsWithPieces)
        {
            // Both calls must run, because each one also fills or hides its own row. Joining them
            // directly with || would skip the third skin whenever the second has pieces.
            bool hasSecond = second.Show(ship, 2);
            bool hasThird = third.Show(ship, 3);
            hasPieces = hasSecond || hasThird;
        }
        pieces.SetActive(hasPieces);
        if (!hasPieces)
            return;
        frame.SizeDelta += new System.Numerics.Vector2(0, PiecesHeight);
        txtPieces.Value = ItemInfo.PieceBonusText(ship, Inventory.PercentPerPiece(ship));
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}

/// <summary>The progress in collecting the pieces of a skin.</summary>
public class SkinPieces : Component
{
    public Image look = null!;
    public Text count = null!;

    /// <summary>Returns false if the skin does not come in pieces.</summary>
    public bool Show(int ship, int skin)
    {
        // The id is built from ship and skin without a separator, so ship 4 with skin 2 looks for
        // SKIN_SHIP_42. A name that the enum lacks gives null, which hides the row.
        MatrixItem? item = Enum.TryParse($"SKIN_SHIP_{ship}{skin}", out TypeRewardAll id) ? MatrixItem.Find(id) : null;
        GameObject.SetActive(item != null);
        if (item == null)
            return false;
        look.Sprite = Sprite.Load(ShipLooks.SpriteOf(ship), ShipLooks.PaletteOf(skin));
        bool isOwned = Skins.IsOwned(ship, skin);
        // The count is capped at the goal, so 25 collected of 20 reads 20/20.
        count.Value = isOwned ? Localize("txt_owned") : $"{Math.Min(item.Collected, item.Needed)}/{item.Needed}";
        count.Color = isOwned ? Color.Hex("#8CF5A4") : Color.White;
        return true;
    }
}

/// <summary>One stage: the ship's look and the requirements.</summary>
public class EvolveStage : Component
{
    public Image ship = null!;
    public Image blades = null!;
    public Image imgStone = null!;
    public Text title = null!;
    public Text stones = null!;
    public Text power = null!;
    public Text limit = null!;
    public GameObject needs = null!;
    public GameObject done = null!;

    public void Show(int number, int stage)
    {
        // The ship's value counts finished stages while stage starts at 0: a value of 2 marks
        // stages 0 and 1 as reached and leaves stage 2 open.
        bool reached = ItemManager.GetShipUnlockEvolve(number) > stage;
        // A negative skin number is treated as skin 0.
        string? palette = ShipLooks.PaletteOf(Math.Max(0, ItemManager.SkinOf(number)));
        ship.Sprite = Sprite.Load(ShipLooks.SpriteOf(number), palette);
        blades.Sprite = Sprite.Load(ShipLooks.SpriteOf(number) + "-evolve", palette);
        // The blades grow more opaque with each stage: 0.4, 0.7 and 1 for stages 0 to 2.
        blades.Color = Color.White.WithAlpha(0.4f + 0.3f * stage);
        title.Value = Localize("txt_evolve_state", stage + 1);
        needs.SetActive(!reached);
        done.SetActive(reached);
        imgStone.Sprite = Sprite.Load($"icons/stone-{ShipPrices.StoneKind(number):00}");
        (int neededLimit, int neededPower) = Ships.EvolveRequirements[stage];
        stones.Value = Number(ShipPrices.EvolveStones(number, stage));
        power.Value = Number(neededPower);
        limit.Value = Number(neededLimit);
    }

    static string Number(int value) => value.ToString(CultureInfo.InvariantCulture);
}
