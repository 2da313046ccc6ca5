/*
 * Builds the developer controls for the two expert item slots, and the helpers that equip items by
 * name or rewrite the collection. A slot is edited by writing a new record into the array that
 * ExpertItemCatalog returns, after which ApplyExperts asks a running battle to restart its items.
 * The item dropdowns work with option numbers that are one higher than the index in
 * ExpertDraws.ExpertItems, because option 0 stands for no item. Ownership, ship experience and
 * ship ranks are changed separately, without writing to the slots.
 */
namespace Vantorix.Game;

// Controls for expert items: the two equipped ones, which can be changed during a battle, and the player's collection.
public partial class DevPanel
{
    /// <summary>
    /// The slider's position is an index into this list, so position 3 selects the factor 2. The
    /// getter searches by exact equality, and a current factor that is not listed gives -1.
    /// </summary>
    static readonly float[] ExpertChanceFactors = [1, 1.2f, 1.5f, 2, 5, 10, 20, 50, 100, 200];
    /// <summary>
    /// Must keep the order of ExpertDraws.ExpertItems behind the leading "none", since EquipExpert
    /// turns option 1 into ExpertItems[0].
    /// </summary>
    static readonly string[] ExpertItemNames =
    [
        "none",
        .. ExpertDraws.ExpertItems.Select(static kind => kind.ToString()),
    ];

    static ExpertItem[] EquippedExperts => ExpertItemCatalog.Instance.EquippedItems;

    static DevControl[] ExpertControls() =>
        [
            DevControl.Dropdown(
                "First item",
                ExpertItemNames,
                static () => ExpertOptionOf(0),
                static option => EquipExpert(0, option)
            ),
            RarityControl(0),
            DevControl.Dropdown(
                "Second item",
                ExpertItemNames,
                static () => ExpertOptionOf(1),
                static option => EquipExpert(1, option)
            ),
            RarityControl(1),
            DevControl.Slider(
                "Chance factor",
                0,
                ExpertChanceFactors.Length - 1,
                static () => Array.IndexOf(ExpertChanceFactors, ExpertItemCatalog.ChanceFactor),
                static index => ExpertItemCatalog.ChanceFactor = ExpertChanceFactors[(int)index],
                static index => $"{ExpertChanceFactors[(int)index]}"
            ),
            DevControl.Buttons(
                ("Trigger", static () => BattleManager.ReportExpertEvent(ExpertItemConditionId.Chance, forced: true))
            ),
        ];

    /// <summary>
    /// The option is cast straight to the enum and back. This relies on the rarities being numbered
    /// from 0 without gaps, as GetNames lists the names in the order of their values.
    /// </summary>
    static DevControl RarityControl(int slot) =>
        DevControl.Dropdown(
            "Rarity",
            Enum.GetNames<ExpertItemRarity>(),
            () => (int)EquippedExperts[slot].Rarity,
            option =>
            {
                EquippedExperts[slot] = EquippedExperts[slot] with { Rarity = (ExpertItemRarity)option };
                ApplyExperts();
            }
        );

    /// <summary>
    /// IndexOf gives -1 for an item outside the list, so adding 1 turns it into option 0, "none".
    /// An item at index 4 becomes option 5.
    /// </summary>
    static int ExpertOptionOf(int slot) => Array.IndexOf(ExpertDraws.ExpertItems, EquippedExperts[slot].ItemId) + 1;

    static void EquipExpert(int slot, int option)
    {
        // Only the item is replaced. The slot keeps its rarity, even while it is set to "none".
        EquippedExperts[slot] = EquippedExperts[slot] with
        {
            ItemId = option == 0 ? ExpertItemId.None : ExpertDraws.ExpertItems[option - 1],
        };
        ApplyExperts();
    }

    static void ApplyExperts()
    {
        if (BattleManager.HasInstance)
            BattleManager.Instance.RestartExpertItemsSoon();
    }

    /// <summary>Equips items by name, such as "DeathRay,Deflector", at the highest rarity.</summary>
    public static void EquipExperts(string names)
    {
        // Names beyond the number of slots are dropped, and slots without a name keep their item.
        // An unknown name makes Enum.Parse throw, at which point the slots before it are already
        // changed.
        foreach ((int slot, string name) in names.Split(',').Take(EquippedExperts.Length).Index())
            EquippedExperts[slot] = new ExpertItem(
                Enum.Parse<ExpertItemId>(name, ignoreCase: true),
                ExpertItemRarity.Mythical
            );
        // Reads the slots, so it has to follow the loop that fills them.
        AddMissingCrew();
        ApplyExperts();
    }

    /// <summary>Adds a pilot squad and a drone if an equipped item only works with them.</summary>
    static void AddMissingCrew()
    {
        // Matches only if a battle screen exists and has no active squad. A squad that is already
        // chosen is left alone.
        if (BattleScreen.Instance is not { ActivePilotSquad: 0 } screen)
            return;
        if (EquippedExperts.All(static item => ExpertConditions.HasCrewFor(item.ItemId)))
            return;
        screen.ActivePilotSquad = (int)PilotSquad.Eastern;
        PlayerHangar.SetDroneOwned(1);
    }

    /// <summary>Grants all expert items and the ship ranks needed to use them, or removes both.</summary>
    static void SetAllExpertsOwned(bool grant)
    {
        foreach (MatrixItem item in MatrixItem.OfRank(MatrixRank.ExpertItem))
        {
            // With 50 pieces to unlock and 30 collected, granting adds 20 and removing adds -30.
            // An item with enough pieces gets nothing more.
            int missingPieces = item.PiecesToUnlock - item.CollectedPieces;
            if (!grant)
                MatrixStock.AddPieces((int)item.Rank, item.Number, -item.CollectedPieces);
            else if (missingPieces > 0)
                item.AddPieces(missingPieces, ItemSource.None, null);
        }
        if (!grant)
            Inventory.RemoveAllItems();
        // The last entry of the experience table goes with the highest rank. Both are stored under
        // separate keys for each ship, so they are written together to stay consistent.
        int experience = grant ? Inventory.ExperienceByExpertRank[^1] : 0;
        int rank = grant ? GameNumbers.MaxExpertRank : 0;
        for (int ship = 1; ship <= GameNumbers.ShipCount; ship++)
        {
            ProtectedData.Set(SaveKeys.ShipExpertExperience + ship, experience);
            ProtectedData.Set(SaveKeys.ShipExpertRank + ship, rank);
        }
    }

    /// <summary>
    /// Adds expert experience to a ship, as battles do. The text consists of the ship's number and the amount.
    /// </summary>
    public static void AddExpertExperience(string text)
    {
        if (SplitWords(text) is not [var shipText, var amountText])
            return;
        int ship = ParseNumberOr(shipText, 0);
        int amount = ParseNumberOr(amountText, 0);
        // Text that is not a number has become 0 by now, so this check rejects it along with
        // numbers out of range: "3 500" passes, "3 x" shows the message.
        if (ship is <= 0 or > GameNumbers.ShipCount || amount <= 0)
        {
            ToastManager.Instance.Show($"Unknown ship or amount: {text}");
            return;
        }
        Inventory.AddBattleExperience(ship, amount);
        ToastManager.Instance.Show($"Ship {ship} has learned {Inventory.GetShipExperience(ship)}");
    }

    /// <summary>Logs the description of each expert item at every rarity.</summary>
    static void LogExperts()
    {
        foreach (ExpertItemInfo info in ExpertItemCatalog.Instance.AllInfos)
        {
            IEnumerable<string> descriptions = Enum.GetValues<ExpertItemRarity>()
                .Select(rarity => info.GetDescriptionWithCooldowns((int)rarity));
            Log.Info($"{(int)info.Id} {info.Name}: {string.Join(" | ", descriptions)}");
        }
        ToastManager.Instance.Show("The log now lists all expert items");
    }
}
