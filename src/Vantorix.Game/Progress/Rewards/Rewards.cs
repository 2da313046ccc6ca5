namespace Vantorix.Game;

/// <summary>
/// Everything that the game can grant, by id. Purchases, wheels, chests, quests and gifts all pay their rewards through
/// this class.
/// </summary>
public static partial class Rewards
{
    static Good[]? goods;

    /// <summary>
    /// Grants the amount and returns the granted item: for a random id, the one that was drawn. An amount of 0 or less
    /// changes nothing. Any positive amount unlocks an item that can be owned only once.
    /// </summary>
    public static TypeRewardAll Grant(TypeRewardAll id, int amount, TransactionSource source, string? bindingToken)
    {
        if (amount <= 0)
            return TypeRewardAll.NONE;
        id = ResolveRandom(id);
        Of(id).Change(amount, source, bindingToken);
        return id;
    }

    /// <summary>Takes the whole price at once; returns false and takes nothing if the player has too little.</summary>
    public static bool TryPay(TypeRewardAll id, int price, TransactionSource source, string? bindingToken)
    {
        if (price < 0 || Of(id).IsUnlock || Owned(id) < price)
            return false;
        if (price > 0)
            Of(id).Change(-price, source, bindingToken);
        return true;
    }

    /// <summary>
    /// Adds the amount, or removes up to that much if it is negative. For awards, clan aids and corrections by the
    /// server's operator.
    /// </summary>
    public static void Adjust(TypeRewardAll id, int amount, TransactionSource source, string? bindingToken)
    {
        if (amount != 0)
            Of(id).Change(Math.Max(amount, -Math.Max(0, Owned(id))), source, bindingToken);
    }

    public static int Owned(TypeRewardAll id) => Of(id).Owned();

    /// <summary>Whether the item is simply owned or not, instead of counted.</summary>
    public static bool IsUnlock(TypeRewardAll id) => Of(id).IsUnlock;

    static Good Of(TypeRewardAll id)
    {
        goods ??= [.. Enum.GetValues<TypeRewardAll>().Select(CreateGood)];
        return (int)id >= 0 && (int)id < goods.Length ? goods[(int)id] : Nothing;
    }
}

/// <summary>Rewards that are granted together, in the order in which they are shown.</summary>
public sealed class RewardList(string? bindingToken = null)
{
    public readonly List<int> Ids = [];
    public readonly List<int> Amounts = [];

    /// <summary>Indices of the entries that are pieces of an item.</summary>
    public readonly HashSet<int> Pieces = [];

    /// <summary>Indices of the entries that were granted as an extra with a piece.</summary>
    public readonly HashSet<int> Gifts = [];

    /// <summary>
    /// Indices of the entries that are crystals for an item that the player already owned, with that item.
    /// </summary>
    public readonly Dictionary<int, TypeRewardAll> ReplacedItems = [];

    /// <summary>Number of pieces that the items in the list still need.</summary>
    public int MissingPieces { get; private set; }

    public string BindingToken { get; } = bindingToken ?? MGUtils.NewId_FromRandomLong();

    /// <summary>Whether the list closes by itself, because it is one of many that are claimed in a row.</summary>
    public bool IsBrief { get; init; }

    /// <summary>Heading above the list, chosen by the feature that grants it.</summary>
    public string Title { get; init; } = "";

    /// <summary>
    /// Grants a reward and adds it to the list. If the item can be owned only once and the player has it, crystals
    /// replace it.
    /// </summary>
    public RewardList Grant(TypeRewardAll id, int amount, TransactionSource source)
    {
        if (amount <= 0)
            return this;
        id = Rewards.ResolveRandom(id);
        if (Rewards.IsOwnedUnlock(id))
            return GrantReplacement(id, source);
        Rewards.Grant(id, amount, source, BindingToken);
        return id == TypeRewardAll.NONE ? this : Show(id, Rewards.IsUnlock(id) ? 0 : amount);
    }

    public RewardList GrantReplacement(TypeRewardAll owned, TransactionSource source)
    {
        Prize instead = Rewards.ReplacementFor(owned);
        Rewards.Grant(instead.Id, instead.Amount, source, BindingToken);
        return ShowReplacement(owned, instead.Id, instead.Amount);
    }

    internal RewardList ShowReplacement(TypeRewardAll owned, TypeRewardAll id, int amount)
    {
        ReplacedItems[Ids.Count] = owned;
        return Append(id, amount);
    }

    /// <summary>
    /// Adds a reward that was granted elsewhere. An amount of 0 is shown as unlocked. More of an item that is already
    /// in the list raises its amount.
    /// </summary>
    public RewardList Show(TypeRewardAll id, int amount)
    {
        if (amount <= 0)
            return Append(id, amount);
        for (int i = 0; i < Ids.Count; i++)
        {
            bool isSameItem = Ids[i] == (int)id && !Pieces.Contains(i) && !ReplacedItems.ContainsKey(i);
            if (!isSameItem || Amounts[i] <= 0)
                continue;
            Amounts[i] = Amounts[i].AddSaturated(amount);
            return this;
        }
        return Append(id, amount);
    }

    RewardList Append(TypeRewardAll id, int amount)
    {
        Ids.Add((int)id);
        Amounts.Add(amount);
        return this;
    }

    /// <summary>Appends the entries of another list.</summary>
    public void Add(RewardList? more)
    {
        if (more == null)
            return;
        for (int i = 0; i < more.Ids.Count; i++)
            AddEntry(more, i);
        MissingPieces += more.MissingPieces;
    }

    internal static RewardList Of(List<int> ids, List<int> amounts)
    {
        RewardList list = new();
        list.Ids.AddRange(ids);
        list.Amounts.AddRange(amounts);
        return list;
    }

    /// <summary>Returns the entries from the given index on, as a new list.</summary>
    internal RewardList From(int start)
    {
        RewardList rest = new(BindingToken);
        for (int i = start; i < Ids.Count; i++)
        {
            if (Pieces.Contains(i))
                rest.Pieces.Add(i - start);
            if (Gifts.Contains(i))
                rest.Gifts.Add(i - start);
            if (ReplacedItems.TryGetValue(i, out TypeRewardAll owned))
                rest.ReplacedItems[i - start] = owned;
            rest.Append((TypeRewardAll)Ids[i], Amounts[i]);
        }
        return rest;
    }

    void AddEntry(RewardList source, int index)
    {
        TypeRewardAll id = (TypeRewardAll)source.Ids[index];
        int amount = source.Amounts[index];
        if (source.ReplacedItems.TryGetValue(index, out TypeRewardAll owned))
            ShowReplacement(owned, id, amount);
        else if (source.Pieces.Contains(index))
            ShowPieces(id, amount);
        else
            Show(id, amount);
    }

    /// <summary>
    /// Adds pieces that have already been granted. If they complete the item, it is shown as unlocked.
    /// </summary>
    public RewardList ShowPieces(MatrixItem item, int amount)
    {
        if (item.IsUnlockedBy(amount))
            return Show(item.Reward, 0);
        MissingPieces += Math.Max(0, item.Needed - item.Collected);
        return ShowPieces(item.Reward, amount);
    }

    public RewardList ShowPieces(TypeRewardAll id, int amount)
    {
        Pieces.Add(Ids.Count);
        return Append(id, amount);
    }

    /// <summary>Adds a reward that was granted together with a piece.</summary>
    public RewardList ShowGift(TypeRewardAll id, int amount)
    {
        Gifts.Add(Ids.Count);
        return Append(id, amount);
    }
}
