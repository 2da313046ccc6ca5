/*
 * Creates the panel's rows for expert items and provides the actions behind them, some of which
 * the home screen's controls use as well. Changes to a slot write a new record into the catalog's
 * array and end with Apply, which has a running battle restart its items. GrantAll and RemoveAll
 * work on the collection instead: they change the pieces of each item and then set the experience
 * and rank of all ships through SetShipRanks. The class stores no selection of its own, so the
 * rows read their values from the catalog.
 */
namespace Vantorix.Game;

/// <summary>
/// Controls for expert items. Some change the two equipped items, even during a battle, and others the player's
/// collection.
/// </summary>
static class ExpertTools
{
    /// <summary>
    /// The slider works with indexes, so its end is position 9, the factor 200. A factor set
    /// elsewhere to a value that is not listed is shown as index -1.
    /// </summary>
    static readonly float[] ChanceFactors = [1, 1.2f, 1.5f, 2, 5, 10, 20, 50, 100, 200];

    /// <summary>The options of the dropdown lists. The first one is for no item.</summary>
    static readonly string[] ItemNames = ["none", .. ExpertItemRewards.All.Select(static kind => kind.ToString())];

    /// <summary>
    /// Each row gets a function that reads the current value, so a change made by other means, such
    /// as Equip, can appear in the controls. The rows are in display order, with each rarity below
    /// its item.
    /// </summary>
    internal static DevRow[] CreateRows() =>
        [
            DevRow.CreateDropdown(
                "First item",
                ItemNames,
                static () => GetOption(0),
                static option => EquipOption(0, option)
            ),
            CreateRarityControl(0),
            DevRow.CreateDropdown(
                "Second item",
                ItemNames,
                static () => GetOption(1),
                static option => EquipOption(1, option)
            ),
            CreateRarityControl(1),
            DevRow.CreateSlider(
                "Chance factor",
                0,
                ChanceFactors.Length - 1,
                static () => Array.IndexOf(ChanceFactors, ExpertItemCatalog.ChanceFactor),
                static index => ExpertItemCatalog.ChanceFactor = ChanceFactors[(int)index],
                static index => $"{ChanceFactors[(int)index]}"
            ),
            DevRow.CreateButtons(
                ("Trigger", static () => BattleExpertItems.Report(ExpertItemConditionId.Chance, forced: true))
            ),
        ];

    /// <summary>
    /// Asks the catalog on each use instead of keeping the array, so a new catalog instance is
    /// picked up.
    /// </summary>
    static ExpertItem[] EquippedItems => ExpertItemCatalog.Instance.EquippedItems;

    static DevRow CreateRarityControl(int slot) =>
        DevRow.CreateDropdown(
            "Rarity",
            Enum.GetNames<ExpertItemRarity>(),
            () => (int)EquippedItems[slot].Rarity,
            option =>
            {
                // The option number is used as the enum's value, which holds as long as the
                // rarities count up from 0 without gaps.
                EquippedItems[slot] = EquippedItems[slot] with { Rarity = (ExpertItemRarity)option };
                Apply();
            }
        );

    /// <summary>
    /// An item that is not among the rewards has index -1 and therefore becomes option 0. The item
    /// at index 2 becomes option 3, which EquipOption turns back into index 2.
    /// </summary>
    static int GetOption(int slot) => Array.IndexOf(ExpertItemRewards.All, EquippedItems[slot].ItemId) + 1;

    static void EquipOption(int slot, int option)
    {
        // Copies the record with another item, so the chosen rarity survives a change of item.
        EquippedItems[slot] = EquippedItems[slot] with
        {
            ItemId = option == 0 ? ExpertItemId.None : ExpertItemRewards.All[option - 1],
        };
        Apply();
    }

    static void Apply()
    {
        // Outside a battle there is nothing to restart, and the change to the slot is all that
        // happens.
        if (BattleManager.HasInstance)
            BattleManager.Instance.ExpertItems.RestartSoon();
    }

    /// <summary>Equips items by name, such as "DeathRay,Deflector", at the highest rarity.</summary>
    public static void Equip(string names)
    {
        // Pairs each name with a slot by position, so "DeathRay" alone changes the first slot and
        // leaves the second as it was. A name that is not in the enum throws before the restart
        // below is requested.
        foreach ((int slot, string name) in names.Split(',').Take(EquippedItems.Length).Index())
            EquippedItems[slot] = new ExpertItem(
                Enum.Parse<ExpertItemId>(name, ignoreCase: true),
                ExpertItemRarity.Mythical
            );
        AddMissingCrew();
        Apply();
    }

    /// <summary>Adds a pilot squad and a drone if an equipped item only works with them.</summary>
    static void AddMissingCrew()
    {
        if (BattleScreen.Instance is not { ActivePilotSquad: 0 } screen)
            return;
        // One equipped item with unmet requirements is enough to go on. Both the squad and the
        // drone are then added, whichever of them was missing.
        if (EquippedItems.All(static item => ExpertConditions.MeetsRequirements(item.ItemId)))
            return;
        screen.ActivePilotSquad = (int)PilotSquad.Eastern;
        PlayerHangar.SetDroneOwned(1);
    }

    /// <summary>Grants all expert items, and the ship ranks that are needed to use them.</summary>
    internal static void GrantAll()
    {
        foreach (MatrixItem item in MatrixItem.GetItems(MatrixRank.ExpertItem))
        {
            // An item that needs 40 pieces and has 25 receives 15. The difference is zero or
            // negative for a complete item, which is skipped.
            int missingPieces = item.TotalPieces - item.CollectedPieces;
            if (missingPieces > 0)
                item.AddPieces(missingPieces, ItemSource.None, null);
        }
        // The index ^1 takes the last entry of the experience table, to match the highest rank.
        SetShipRanks(Inventory.ExperienceByExpertRank[^1], GameNumbers.MaxExpertRank);
    }

    internal static void RemoveAll()
    {
        // Adding the negative of the collected number brings each item's pieces to zero, whatever
        // the player had.
        foreach (MatrixItem item in MatrixItem.GetItems(MatrixRank.ExpertItem))
            MatrixStock.AddPieces((int)item.Rank, item.Number, -item.CollectedPieces);
        Inventory.RemoveAllItems();
        SetShipRanks(experience: 0, rank: 0);
    }

    static void SetShipRanks(int experience, int rank)
    {
        // Ships are numbered from 1, and the number is appended to the key. Experience and rank
        // are separate entries, so changing only one would leave them contradicting each other.
        for (int ship = 1; ship <= GameNumbers.ShipCount; ship++)
        {
            ProtectedData.Set(SaveKeys.ShipExpertExperience + ship, experience);
            ProtectedData.Set(SaveKeys.ShipExpertRank + ship, rank);
        }
    }

    /// <summary>
    /// Adds expert experience to a ship, as battles do. The text consists of the ship's number and the amount.
    /// </summary>
    public static void AddExperience(string text)
    {
        // Anything but exactly two words is ignored without a message, including an empty field.
        if (TypedText.SplitWords(text) is not [var shipText, var amountText])
            return;
        int ship = TypedText.ParseNumberOr(shipText, 0);
        int amount = TypedText.ParseNumberOr(amountText, 0);
        // Catches typing errors as well, because a word that is not a number was parsed as 0.
        if (ship is <= 0 or > GameNumbers.ShipCount || amount <= 0)
        {
            ToastManager.Instance.Show($"Unknown ship or amount: {text}");
            return;
        }
        Inventory.AddBattleExperience(ship, amount);
        ToastManager.Instance.Show($"Ship {ship} has learned {Inventory.GetShipExperience(ship)}");
    }

    /// <summary>Logs the description of each expert item at every rarity.</summary>
    internal static void LogDescriptions()
    {
        foreach (ExpertItemInfo info in ExpertItemCatalog.Instance.AllInfos)
        {
            // The query runs only when string.Join goes through it, and gives one description for
            // each rarity, in the order of the enum's values.
            IEnumerable<string> descriptions = Enum.GetValues<ExpertItemRarity>()
                .Select(rarity => info.GetDescriptionWithCooldowns((int)rarity));
            Log.Info($"{(int)info.Id} {info.Name}: {string.Join(" | ", descriptions)}");
        }
        ToastManager.Instance.Show("The log now lists all expert items");
    }
}
