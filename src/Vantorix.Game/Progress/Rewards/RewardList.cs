namespace Vantorix.Game;

/// <summary>A reward in a <see cref="RewardList"/>.</summary>
/// <param name="Amount">0 for an item that is shown as unlocked.</param>
public sealed record RewardEntry(RewardType Id, int Amount)
{
    /// <summary>Whether the amount counts pieces of the item instead of the item itself.</summary>
    public bool IsPiece { get; init; }

    /// <summary>Whether the reward was granted as an extra with a piece.</summary>
    public bool IsGift { get; init; }

    /// <summary>
    /// The item that the player already owned and that this reward replaces; <see cref="RewardType.None"/> for most
    /// rewards.
    /// </summary>
    public RewardType ReplacedItem { get; init; }
}

/// <summary>
/// Rewards that are granted together, in the order in which the reward popup shows them. The methods called Grant… give
/// something to the player and add it to the list. Those called Add… only add what was granted elsewhere.
/// </summary>
public sealed class RewardList(string? bindingToken = null)
{
    readonly List<RewardEntry> entries = [];

    public IReadOnlyList<RewardEntry> Entries => entries;

    /// <summary>The numbers of the <see cref="RewardType"/> of all entries.</summary>
    public List<int> Ids => [.. entries.Select(static entry => (int)entry.Id)];

    /// <summary>The amounts of all entries.</summary>
    public List<int> Amounts => [.. entries.Select(static entry => entry.Amount)];

    /// <summary>The entries that replace items which the player already owned.</summary>
    public IEnumerable<RewardEntry> Replacements =>
        entries.Where(static entry => entry.ReplacedItem != RewardType.None);

    /// <summary>Number of pieces that the items in the list still need.</summary>
    public int MissingPieces { get; private set; }

    /// <summary>Marks all changes of this list as one action in the profile log.</summary>
    public string BindingToken { get; } = bindingToken ?? BindingTokens.Create();

    /// <summary>Whether the list closes by itself, because it is one of many that are claimed in a row.</summary>
    public bool ShouldCloseByItself { get; init; }

    /// <summary>Heading above the list, chosen by the feature that grants it.</summary>
    public string Title { get; init; } = "";

    /// <summary>
    /// Grants a reward and adds it to the list. If the item can be owned only once and the player has it, crystals
    /// replace it.
    /// </summary>
    public RewardList Grant(RewardType id, int amount, TransactionSource source)
    {
        if (amount <= 0)
            return this;
        id = Rewards.ResolveRandom(id);
        if (Rewards.IsAlreadyUnlocked(id))
            return GrantReplacement(id, source);
        Rewards.Grant(id, amount, source, BindingToken);
        return id == RewardType.None ? this : AddGranted(id, Rewards.IsUnlockable(id) ? 0 : amount);
    }

    /// <summary>Grants crystals instead of an item that the player already owns.</summary>
    public RewardList GrantReplacement(RewardType owned, TransactionSource source)
    {
        Prize replacement = Rewards.GetReplacement(owned);
        Rewards.Grant(replacement.Id, replacement.Amount, source, BindingToken);
        entries.Add(new RewardEntry(replacement.Id, replacement.Amount) { ReplacedItem = owned });
        return this;
    }

    /// <summary>
    /// Adds a reward that was granted elsewhere. An amount of 0 is shown as unlocked. More of an item that is already
    /// in the list raises its amount.
    /// </summary>
    public RewardList AddGranted(RewardType id, int amount)
    {
        int index = amount > 0 ? entries.FindIndex(entry => entry.Id == id && CanRaiseAmount(entry)) : -1;
        if (index < 0)
            entries.Add(new RewardEntry(id, amount));
        else
            entries[index] = entries[index] with { Amount = entries[index].Amount.AddSaturated(amount) };
        return this;

        static bool CanRaiseAmount(RewardEntry entry) =>
            entry is { Amount: > 0, IsPiece: false, ReplacedItem: RewardType.None };
    }

    /// <summary>
    /// Adds pieces that were granted elsewhere. If they have completed the item, it is shown as unlocked.
    /// </summary>
    public RewardList AddGrantedPieces(MatrixItem item, int amount)
    {
        if (item.WasUnlockedBy(amount))
            return AddGranted(item.Reward, 0);
        MissingPieces += Math.Max(0, item.PiecesForNextUnlock - item.CollectedPieces);
        return AddGrantedPieces(item.Reward, amount);
    }

    /// <summary>Adds pieces that were granted elsewhere and have not completed the item.</summary>
    public RewardList AddGrantedPieces(RewardType id, int amount)
    {
        entries.Add(new RewardEntry(id, amount) { IsPiece = true });
        return this;
    }

    /// <summary>Adds a reward that was granted together with a piece.</summary>
    public RewardList AddGrantedGift(RewardType id, int amount)
    {
        entries.Add(new RewardEntry(id, amount) { IsGift = true });
        return this;
    }

    /// <summary>Adds an entry of another list.</summary>
    internal void AddGranted(RewardEntry entry)
    {
        if (entry is { IsPiece: false, IsGift: false, ReplacedItem: RewardType.None })
            AddGranted(entry.Id, entry.Amount);
        else
            entries.Add(entry);
    }

    /// <summary>Adds all entries of another list.</summary>
    public void AppendAll(RewardList? other)
    {
        if (other == null)
            return;
        foreach (RewardEntry entry in other.Entries)
            AddGranted(entry);
        MissingPieces += other.MissingPieces;
    }

    /// <summary>Returns the entries from the given index on, as a new list.</summary>
    internal RewardList SkipFirst(int count)
    {
        RewardList rest = new(BindingToken);
        rest.entries.AddRange(entries.Skip(count));
        return rest;
    }
}
