namespace Vantorix.Game;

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
