namespace Vantorix.Game;

/// <summary>
/// An amount of one item. Its name is that of a <see cref="RewardType"/> or a <see cref="SpecialPackItem"/>.
/// </summary>
public readonly record struct PackItem(string Name, int Amount)
{
    const string ShipUnlockPrefix = "UNLOCK_SPACE";

    public PackItem(RewardType reward, int amount)
        : this(StoredNames.Get(reward), amount) { }

    SpecialPackItem? Special => SpecialPackItem.Find(Name);

    public bool Is(RewardType reward) => Name == StoredNames.Get(reward);

    public bool IsKnown => Special != null || StoredNames.TryParse<RewardType>(Name, out _);

    /// <summary>The reward that represents the item in a list before it is granted.</summary>
    public RewardType DisplayedReward => Special?.Picture(Amount) ?? StoredNames.Parse<RewardType>(Name);

    /// <summary>
    /// The icon to show instead of that of <see cref="DisplayedReward"/>; empty if that one is specific enough.
    /// </summary>
    public string IconName => Special?.IconName ?? "";

    public Sprite? Icon => IconName != "" ? Sprite.Load(IconName) : Rewards.FindIcon(DisplayedReward);

    /// <summary>Shows what the player may get, if the item is drawn or chosen.</summary>
    public Action? Explain => Special?.Explain;

    /// <summary>Replaces the name and description of <see cref="DisplayedReward"/>.</summary>
    public Func<ItemInfo>? CustomInfo => Special?.CustomInfo;

    public bool IsPiece => Special is { IsPiece: true };

    /// <summary>The number of pieces that the player does not need and gets an evolve stone for.</summary>
    public int SparePieces
    {
        get
        {
            if (IsPiece && MatrixItem.Find(DisplayedReward) is { } item)
                return Amount - MatrixPieces.GetNeededPieces(item, Amount);
            return IsComplete ? Amount : 0;
        }
    }

    /// <summary>The ship that the item unlocks, or null.</summary>
    public int? UnlockedShip
    {
        get
        {
            if (Name == "SHIP")
                return Amount;
            bool isUnlock = Name.StartsWith(ShipUnlockPrefix, StringComparison.Ordinal);
            return isUnlock ? int.Parse(Name[ShipUnlockPrefix.Length..]) : null;
        }
    }

    /// <summary>The amount to show. It is 0 for goods that can be owned only once.</summary>
    public int ShownAmount
    {
        get
        {
            bool isUnlock = Special?.IsUnlock ?? Rewards.IsUnlockable(DisplayedReward);
            return isUnlock ? 0 : Special?.CustomAmount?.Invoke() ?? Amount;
        }
    }

    /// <summary>Whether it is a ship, a card or a skin that the player owns already.</summary>
    public bool IsOwnedUnlock =>
        Special is { IsOwned: { } isOwned }
            ? isOwned(Amount)
            : Special == null && Rewards.IsAlreadyUnlocked(DisplayedReward);

    /// <summary>Whether the item consists of pieces, and the player owns every item that they can be for.</summary>
    public bool IsComplete => Special?.IsComplete() == true;

    /// <summary>
    /// Whether the player can use it now, without getting a ship, drone, pilot or campaign level first.
    /// </summary>
    public bool IsUsableNow =>
        Rewards.FindMissingWearerText(DisplayedReward) == null
        && HomeEntries.HighestOpenLevel >= Rewards.GetUnlockLevel(DisplayedReward);

    public int OwnedAmount => Special == null ? Rewards.GetOwnedAmount(DisplayedReward) : 0;

    public void Grant(RewardList rewards, TransactionSource source)
    {
        if (IsOwnedUnlock)
            rewards.GrantReplacement(DisplayedReward, source);
        else if (Special is { } special)
            special.Grant(Amount, rewards);
        else
            rewards.Grant(StoredNames.Parse<RewardType>(Name), Amount, source);
    }
}

/// <summary>The goods of a pack, and the key of its name.</summary>
public sealed record PackContents(string Name, IReadOnlyList<PackItem> Items)
{
    /// <summary>Parses a list such as "GOLD 2000 SPIN 1".</summary>
    public static PackContents Parse(string goods) =>
        new("", Parse(goods.Split(' ', StringSplitOptions.RemoveEmptyEntries)));

    internal static PackItem[] Parse(IEnumerable<string> words) =>
        [.. words.Chunk(2).Select(static item => new PackItem(item[0], int.Parse(item[1])))];

    /// <summary>The boss after which the pack is named. This replaces the pack's own name.</summary>
    public string? OwnerName { get; init; }

    public Sprite? Portrait { get; init; }

    public string Title => OwnerName ?? Localize("pack_" + Name);

    /// <summary>Describes a pack that unlocks something instead of containing goods.</summary>
    public string Description => LocalizationManager.Instance.GetTextOrDefault($"pack_{Name}_about", "");

    /// <summary>
    /// The goods for small cards. Pieces of the same rank are shown together, although each lot is drawn separately.
    /// </summary>
    public IReadOnlyList<PackItem> GroupedItems
    {
        get
        {
            List<PackItem> groups = [];
            foreach (PackItem item in Items)
            {
                bool isDrawn = item.Name.EndsWith("_PIECES", StringComparison.Ordinal);
                int group = isDrawn ? groups.FindIndex(other => other.Name == item.Name) : -1;
                if (group < 0)
                    groups.Add(item);
                else
                    groups[group] = item with { Amount = groups[group].Amount + item.Amount };
            }
            return groups;
        }
    }

    /// <summary>Whether the player can use any of it now.</summary>
    public bool IsUsableNow => Items.Count == 0 || Items.Any(static item => item.IsUsableNow);

    public PackContents Multiply(int times) =>
        times == 1 ? this : new(Name, [.. Items.Select(item => item with { Amount = item.Amount * times })]);

    /// <summary>Grants all goods. The returned list says what they were, including random ones.</summary>
    public RewardList Grant(string? bindingToken, TransactionSource source)
    {
        RewardList rewards = new(bindingToken);
        foreach (PackItem item in Items)
            item.Grant(rewards, source);
        return rewards;
    }
}

/// <summary>The table of everything that is sold or given as a bundle.</summary>
public static class PackTable
{
    static readonly Dictionary<(PurchaseCategory Kind, int Pack), PackContents> All = DataTable
        .Read(
            "Tables/Packs",
            static row =>
                KeyValuePair.Create(
                    (Enum.Parse<PurchaseCategory>(row[0]), int.Parse(row[1])),
                    new PackContents(row[2], PackContents.Parse(row.Skip(3)))
                )
        )
        .ToDictionary();

    public static IEnumerable<string> Names => All.Values.Select(static pack => pack.Name).Distinct();

    /// <summary>Returns the errors in the table, for the data check.</summary>
    public static IEnumerable<string> FindErrors() =>
        from pack in All
        from item in pack.Value.Items
        where !item.IsKnown
        select $"Tables/Packs.txt: {pack.Key.Kind} {pack.Key.Pack} contains the unknown item \"{item.Name}\"";

    public static PackContents Find(PurchaseCategory kind, int pack) =>
        All.GetValueOrDefault((kind, pack))
        ?? throw new KeyNotFoundException($"There is no pack {kind} {pack} in Packs.txt.");
}
