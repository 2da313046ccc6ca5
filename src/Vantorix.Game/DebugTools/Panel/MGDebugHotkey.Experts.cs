namespace Vantorix.Game;

// Controls for expert items: the two equipped ones, which can be changed during a battle, and the player's collection.
public partial class MGDebugHotkey
{
    static readonly float[] eiChanceMults = [1, 1.2f, 1.5f, 2, 5, 10, 20, 50, 100, 200];
    static readonly string[] ExpertNames =
    [
        "none",
        .. ItemManager.ReadyExpertItems.Select(static kind => kind.ToString()),
    ];

    static ExpertItem[] Equipped => MGExpertItemManager.instance.equippedExpertItems;

    static DevControl[] ExpertControls() =>
        [
            DevControl.Dropdown("First", ExpertNames, static () => PlaceOf(0), static to => EquipExpert(0, to)),
            RarityOf(0),
            DevControl.Dropdown("Second", ExpertNames, static () => PlaceOf(1), static to => EquipExpert(1, to)),
            RarityOf(1),
            DevControl.Slider(
                "Chance factor",
                0,
                eiChanceMults.Length - 1,
                static () => Array.IndexOf(eiChanceMults, MGExpertItemManager.chanceMult),
                static at => MGExpertItemManager.chanceMult = eiChanceMults[(int)at],
                static at => $"{eiChanceMults[(int)at]}"
            ),
            DevControl.Buttons(
                (
                    "Trigger",
                    static () =>
                        GameManager.ExpertItem_OnConditionTriggered(ExpertItem_ConditionId.Chance, forced: true, null)
                )
            ),
        ];

    static DevControl RarityOf(int slot) =>
        DevControl.Dropdown(
            "Its rarity",
            Enum.GetNames<ExpertItemRarity>(),
            () => (int)Equipped[slot].rarity,
            to =>
            {
                Equipped[slot] = Equipped[slot] with { rarity = (ExpertItemRarity)to };
                ApplyExperts();
            }
        );

    static int PlaceOf(int slot) => Array.IndexOf(ItemManager.ReadyExpertItems, Equipped[slot].itemId) + 1;

    static void EquipExpert(int slot, int place)
    {
        Equipped[slot] = Equipped[slot] with
        {
            itemId = place == 0 ? ExpertItemId.NONE : ItemManager.ReadyExpertItems[place - 1],
        };
        ApplyExperts();
    }

    static void ApplyExperts()
    {
        if (GameManager.hasInstance)
            GameManager.Instance.ApplyExpertItems();
    }

    /// <summary>Equips items by name, such as "DeathRay,Deflector", at the highest rarity.</summary>
    public static void EquipExperts(string names)
    {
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
            screen.pilotSquadActive = (int)PilotSquad.Eastern;
            ItemManager.SetMiniShip(1);
        }
        ApplyExperts();
    }

    /// <summary>Grants all expert items and the ship ranks needed to use them, or removes both.</summary>
    static void SetExperts(bool isAll)
    {
        foreach (MatrixItem item in MatrixItem.Of(MatrixRank.EXPERT_ITEM))
        {
            if (!isAll)
                ItemManager.AddValueItem(
                    (int)item.Rank,
                    item.Number,
                    -ItemManager.GetValueItem((int)item.Rank, item.Number)
                );
            else if (item.Collected < item.Pieces)
                item.AddPieces(item.Pieces - item.Collected, ItemSource.NONE, null);
        }
        if (!isAll)
            Inventory.RenewItem();
        for (int ship = 1; ship <= GameNumbers.MAX_SHIP; ship++)
        {
            DecodeData.Set(GAMESTATE.EXPERT_EXP_SHIP + ship, isAll ? Inventory.expPoint[^1] : 0);
            DecodeData.Set(GAMESTATE.EXPERT_RANK_SHIP + ship, isAll ? GameNumbers.MAX_EXPERT_RANK : 0);
        }
    }

    /// <summary>
    /// Adds expert experience to a ship, as battles do. The text consists of the ship's number and the amount.
    /// </summary>
    public static void AddExpertExperience(string text)
    {
        if (SplitWords(text) is not [var ship, var gained])
            return;
        bool isKnown = NumberOr(ship, 0) is > 0 and <= GameNumbers.MAX_SHIP && NumberOr(gained, 0) > 0;
        if (isKnown)
            Inventory.AddExpExpert(NumberOr(ship, 0), NumberOr(gained, 0));
        ToastManager.instance.Show(
            isKnown
                ? $"Ship {ship} has learned {Inventory.GetExpExpert(NumberOr(ship, 0))}"
                : $"Unknown ship or amount: {text}"
        );
    }

    /// <summary>Logs the description of each expert item at every rarity.</summary>
    static void LogExperts()
    {
        foreach (ExpertItemInfo info in MGExpertItemManager.instance.expertItemInfos)
            Log.Info(
                $"{(int)info.itemId} {info.Name}: {string.Join(" | ", Enum.GetValues<ExpertItemRarity>().Select(rarity => info.GetWholeDescription((int)rarity)))}"
            );
        ToastManager.instance.Show("The log now lists all expert items");
    }
}
