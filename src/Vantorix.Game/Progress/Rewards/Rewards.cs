namespace Vantorix.Game;

/// <summary>
/// Everything that the game can grant, by id. Purchases, wheels, chests, quests and gifts all pay their rewards through
/// this class.
/// </summary>
public static partial class Rewards
{
    /// <summary>How to read and change each item. The index is the id, because the ids have no gaps.</summary>
    static ItemAccess[]? accessById;

    /// <summary>
    /// Grants the amount and returns the granted item: for a random id, the one that was drawn. An amount of 0 or less
    /// changes nothing. Any positive amount unlocks an item that can be owned only once.
    /// </summary>
    public static RewardType Grant(RewardType id, int amount, TransactionSource source, string? bindingToken)
    {
        if (amount <= 0)
            return RewardType.None;
        id = ResolveRandom(id);
        GetAccess(id).Change(amount, source, bindingToken);
        return id;
    }

    /// <summary>
    /// Takes a price in this item. Returns false and takes nothing if the player has too little, or if the item can
    /// only be owned or not.
    /// </summary>
    public static bool TryPay(RewardType id, int price, TransactionSource source, string? bindingToken)
    {
        if (price < 0 || GetAccess(id).IsUnlock || GetOwnedAmount(id) < price)
            return false;
        if (price > 0)
            GetAccess(id).Change(-price, source, bindingToken);
        return true;
    }

    /// <summary>
    /// Adds the amount, or takes it away if it is negative. If the player owns less than that, takes all. This is for
    /// awards, clan aids and corrections by the server's operator.
    /// </summary>
    public static void AddOrRemove(RewardType id, int amount, TransactionSource source, string? bindingToken)
    {
        if (amount == 0)
            return;
        int removable = Math.Max(0, GetOwnedAmount(id));
        GetAccess(id).Change(Math.Max(amount, -removable), source, bindingToken);
    }

    public static int GetOwnedAmount(RewardType id) => GetAccess(id).Owned();

    /// <summary>Whether the item is simply owned or not, instead of counted.</summary>
    public static bool IsUnlockable(RewardType id) => GetAccess(id).IsUnlock;

    static ItemAccess GetAccess(RewardType id)
    {
        accessById ??= [.. Enum.GetValues<RewardType>().Select(CreateAccess)];
        return (int)id >= 0 && (int)id < accessById.Length ? accessById[(int)id] : NoAccess;
    }
}

/// <summary>
/// Rewards that are granted together, in the order in which the reward popup shows them. <see cref="Grant"/> gives a
/// reward to the player and adds it to the list. <see cref="AddGranted"/> and the other methods only add what the
/// player already has.
/// </summary>
public sealed class RewardList(string? bindingToken = null)
{
    /// <summary>The reward ids of the entries. Entry i has amount i.</summary>
    public readonly List<int> Ids = [];

    /// <summary>0 for an item that is shown as unlocked.</summary>
    public readonly List<int> Amounts = [];

    /// <summary>Indices of the entries that are pieces of an item.</summary>
    public readonly HashSet<int> PieceIndices = [];

    /// <summary>Indices of the entries that were granted as an extra with a piece.</summary>
    public readonly HashSet<int> GiftIndices = [];

    /// <summary>
    /// Some entries are crystals that replace an item that the player already owned. This contains the index of each
    /// such entry, and the replaced item.
    /// </summary>
    public readonly Dictionary<int, RewardType> ReplacedItemsByIndex = [];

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
        return AddGrantedReplacement(owned, replacement.Id, replacement.Amount);
    }

    internal RewardList AddGrantedReplacement(RewardType owned, RewardType id, int amount)
    {
        ReplacedItemsByIndex[Ids.Count] = owned;
        return Append(id, amount);
    }

    /// <summary>
    /// Adds a reward that was granted elsewhere. An amount of 0 is shown as unlocked. More of an item that is already
    /// in the list raises its amount.
    /// </summary>
    public RewardList AddGranted(RewardType id, int amount)
    {
        if (amount <= 0)
            return Append(id, amount);
        for (int i = 0; i < Ids.Count; i++)
        {
            bool isSameItem = Ids[i] == (int)id && !PieceIndices.Contains(i) && !ReplacedItemsByIndex.ContainsKey(i);
            if (!isSameItem || Amounts[i] <= 0)
                continue;
            Amounts[i] = Amounts[i].AddSaturated(amount);
            return this;
        }
        return Append(id, amount);
    }

    /// <summary>Adds an entry of its own, even if the list already contains the item.</summary>
    RewardList Append(RewardType id, int amount)
    {
        Ids.Add((int)id);
        Amounts.Add(amount);
        return this;
    }

    /// <summary>Appends the entries of another list.</summary>
    public void AppendAll(RewardList? other)
    {
        if (other == null)
            return;
        for (int i = 0; i < other.Ids.Count; i++)
            AddEntry(other, i);
        MissingPieces += other.MissingPieces;
    }

    internal static RewardList Of(List<int> ids, List<int> amounts)
    {
        RewardList list = new();
        list.Ids.AddRange(ids);
        list.Amounts.AddRange(amounts);
        return list;
    }

    /// <summary>Returns the entries from the given index on, as a new list.</summary>
    internal RewardList SkipFirst(int start)
    {
        RewardList rest = new(BindingToken);
        for (int i = start; i < Ids.Count; i++)
        {
            if (PieceIndices.Contains(i))
                rest.PieceIndices.Add(i - start);
            if (GiftIndices.Contains(i))
                rest.GiftIndices.Add(i - start);
            if (ReplacedItemsByIndex.TryGetValue(i, out RewardType owned))
                rest.ReplacedItemsByIndex[i - start] = owned;
            rest.Append((RewardType)Ids[i], Amounts[i]);
        }
        return rest;
    }

    void AddEntry(RewardList source, int index)
    {
        RewardType id = (RewardType)source.Ids[index];
        int amount = source.Amounts[index];
        if (source.GiftIndices.Contains(index))
            GiftIndices.Add(Ids.Count);
        if (source.ReplacedItemsByIndex.TryGetValue(index, out RewardType owned))
            AddGrantedReplacement(owned, id, amount);
        else if (source.PieceIndices.Contains(index))
            AddGrantedPieces(id, amount);
        else
            AddGranted(id, amount);
    }

    /// <summary>
    /// Adds pieces that have already been granted. If they complete the item, it is shown as unlocked.
    /// </summary>
    public RewardList AddGrantedPieces(MatrixItem item, int amount)
    {
        if (item.IsUnlockedBy(amount))
            return AddGranted(item.Reward, 0);
        MissingPieces += Math.Max(0, item.NeededPieces - item.CollectedPieces);
        return AddGrantedPieces(item.Reward, amount);
    }

    /// <summary>Adds pieces that have already been granted and do not complete the item.</summary>
    public RewardList AddGrantedPieces(RewardType id, int amount)
    {
        PieceIndices.Add(Ids.Count);
        return Append(id, amount);
    }

    /// <summary>Adds a reward that was granted together with a piece.</summary>
    public RewardList AddGrantedGift(RewardType id, int amount)
    {
        GiftIndices.Add(Ids.Count);
        return Append(id, amount);
    }
}
