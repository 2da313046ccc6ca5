/*
 * Builds the expert item controls and carries out their changes. The dropdowns replace an entry of
 * the equipped array that MGExpertItemManager holds, and ApplyExperts then hands the result to a
 * running game. Further methods equip items by name, grant or remove the collection with its ship
 * ranks, add experience to one ship and log the descriptions. Slots count from 0, whereas ships
 * count from 1.
 */
namespace Vantorix.Game;

// Controls for expert items: the two equipped ones, which can be changed during a battle, and the player's collection.
public partial class MGDebugHotkey
{
    /// <summary>
    /// The slider moves over positions in this list, not over the factors themselves: position 3
    /// sets a factor of 2.
    /// </summary>
    static readonly float[] eiChanceMults = [1, 1.2f, 1.5f, 2, 5, 10, 20, 50, 100, 200];
    /// <summary>
    /// "none" takes position 0, so each item stands one place later here than in ReadyExpertItems.
    /// ExpertOptionOf and EquipExpert convert between the two.
    /// </summary>
    static readonly string[] ExpertNames =
    [
        "none",
        .. ItemManager.ReadyExpertItems.Select(static kind => kind.ToString()),
    ];

    static ExpertItem[] Equipped => MGExpertItemManager.instance.equippedExpertItems;

    static DevControl[] ExpertControls() =>
        [
            DevControl.Dropdown(
                "First item",
                ExpertNames,
                static () => ExpertOptionOf(0),
                static option => EquipExpert(0, option)
            ),
            RarityControl(0),
            DevControl.Dropdown(
                "Second item",
                ExpertNames,
                static () => ExpertOptionOf(1),
                static option => EquipExpert(1, option)
            ),
            RarityControl(1),
            DevControl.Slider(
                "Chance factor",
                0,
                eiChanceMults.Length - 1,
                static () => Array.IndexOf(eiChanceMults, MGExpertItemManager.chanceMult),
                static index => MGExpertItemManager.chanceMult = eiChanceMults[(int)index],
                static index => $"{eiChanceMults[(int)index]}"
            ),
            DevControl.Buttons(
                (
                    "Trigger",
                    static () =>
                        GameManager.ExpertItem_OnConditionTriggered(ExpertItem_ConditionId.Chance, forced: true, null)
                )
            ),
        ];

    /// <summary>
    /// The option is a position in the list of names and is cast straight to the enum, which
    /// requires the rarities to be numbered from 0 without gaps.
    /// </summary>
    static DevControl RarityControl(int slot) =>
        DevControl.Dropdown(
            "Rarity",
            Enum.GetNames<ExpertItemRarity>(),
            () => (int)Equipped[slot].rarity,
            option =>
            {
                Equipped[slot] = Equipped[slot] with { rarity = (ExpertItemRarity)option };
                ApplyExperts();
            }
        );

    /// <summary>
    /// IndexOf returns -1 for an item that is not in the ready list, which becomes 0 and shows
    /// "none". An item at index 4 gives option 5, and EquipExpert subtracts the 1 again.
    /// </summary>
    static int ExpertOptionOf(int slot) => Array.IndexOf(ItemManager.ReadyExpertItems, Equipped[slot].itemId) + 1;

    static void EquipExpert(int slot, int option)
    {
        // Only the item changes; the slot keeps its rarity, even when the option is "none".
        Equipped[slot] = Equipped[slot] with
        {
            itemId = option == 0 ? ExpertItemId.NONE : ItemManager.ReadyExpertItems[option - 1],
        };
        ApplyExperts();
    }

    /// <summary>
    /// Outside a game only the equipped array has changed, and there is nothing to refresh.
    /// </summary>
    static void ApplyExperts()
    {
        if (GameManager.hasInstance)
            GameManager.Instance.ApplyExpertItems();
    }

    /// <summary>Equips items by name, such as "DeathRay,Deflector", at the highest rarity.</summary>
    public static void EquipExperts(string names)
    {
        // Names beyond the number of slots are ignored, and slots without a name keep their item.
        // A name that the enum lacks makes Enum.Parse throw, after earlier slots have already been
        // replaced.
        foreach ((int slot, string name) in names.Split(',').Take(Equipped.Length).Index())
            Equipped[slot] = new ExpertItem(
                Enum.Parse<ExpertItemId>(name, ignoreCase: true),
                ExpertItemRarity.Mythical
            );
        // Some items only work with a pilot squad or a drone.
        if (
            UIGameplay.instance is { pilotSquadActive: 0 } screen
            && !Equipped.All(static item => ExpertConditions.HasCrewFor(item.itemId))
        )
        {
            // Reached only if no squad is active and at least one equipped item lacks its crew, so
            // a squad that is already chosen stays.
            screen.pilotSquadActive = (int)PilotSquad.Eastern;
            ItemManager.SetMiniShip(1);
        }
        // Comes last, so that the items are applied with the squad and drone already set.
        ApplyExperts();
    }

    /// <summary>Grants all expert items and the ship ranks needed to use them, or removes both.</summary>
    static void SetExperts(bool grant)
    {
        foreach (MatrixItem item in MatrixItem.Of(MatrixRank.EXPERT_ITEM))
        {
            // Removal adds the negative of the collected count. Granting adds only what is
            // missing: an item with 3 of 10 pieces gets 7, and a complete one is skipped.
            if (!grant)
                ItemManager.AddValueItem((int)item.Rank, item.Number, -item.Collected);
            else if (item.Collected < item.Pieces)
                item.AddPieces(item.Pieces - item.Collected, ItemSource.NONE, null);
        }
        if (!grant)
            Inventory.RenewItem();
        // The save keys end in the ship's number, hence the count from 1. Granting stores the last
        // entry of the experience table together with the highest rank, so the two values agree.
        for (int ship = 1; ship <= GameNumbers.MAX_SHIP; ship++)
        {
            DecodeData.Set(SaveKeys.EXPERT_EXP_SHIP + ship, grant ? Inventory.expPoint[^1] : 0);
            DecodeData.Set(SaveKeys.EXPERT_RANK_SHIP + ship, grant ? GameNumbers.MAX_EXPERT_RANK : 0);
        }
    }

    /// <summary>
    /// Adds expert experience to a ship, as battles do. The text consists of the ship's number and the amount.
    /// </summary>
    public static void AddExpertExperience(string text)
    {
        // Any other number of words ends the method without a message. "3 200" gives ship 3 an
        // amount of 200.
        if (SplitWords(text) is not [var shipText, var amountText])
            return;
        int ship = ParseNumberOr(shipText, 0);
        int amount = ParseNumberOr(amountText, 0);
        // Text that is not a number was read as 0, so it is rejected here along with ships out of
        // range.
        if (ship is <= 0 or > GameNumbers.MAX_SHIP || amount <= 0)
        {
            ToastManager.instance.Show($"Unknown ship or amount: {text}");
            return;
        }
        Inventory.AddExpExpert(ship, amount);
        ToastManager.instance.Show($"Ship {ship} has learned {Inventory.GetExpExpert(ship)}");
    }

    /// <summary>Logs the description of each expert item at every rarity.</summary>
    static void LogExperts()
    {
        foreach (ExpertItemInfo info in MGExpertItemManager.instance.expertItemInfos)
        {
            // The query runs inside string.Join below, giving one log line per item with its
            // rarities separated by bars.
            IEnumerable<string> descriptions = Enum.GetValues<ExpertItemRarity>()
                .Select(rarity => info.GetWholeDescription((int)rarity));
            Log.Info($"{(int)info.itemId} {info.Name}: {string.Join(" | ", descriptions)}");
        }
        ToastManager.instance.Show("The log now lists all expert items");
    }
}
