namespace Vantorix.Game;

/// <summary>
/// Everything that the game can grant, by its id. What a purchase, a wheel, a chest, a quest or a gift pays goes
/// through here to the operation that keeps it.
/// </summary>
public static partial class Rewards
{
    static Good[]? goods;

    /// <summary>
    /// Gives that much and tells what it was: a random id becomes the thing that was drawn. An amount of 0 or less
    /// changes nothing; what can only be owned once is owned from any amount on.
    /// </summary>
    public static TypeRewardAll Grant(TypeRewardAll id, int amount, TransactionSource source, string? bindingToken)
    {
        if (amount <= 0)
            return TypeRewardAll.NONE;
        id = Drawn(id);
        Of(id).Change(amount, source, bindingToken);
        return id;
    }

    /// <summary>Takes that much in one step, or refuses and takes nothing.</summary>
    public static bool TryPay(TypeRewardAll id, int price, TransactionSource source, string? bindingToken)
    {
        if (price < 0 || Of(id).IsUnlock || Owned(id) < price)
            return false;
        if (price > 0)
            Of(id).Change(-price, source, bindingToken);
        return true;
    }

    /// <summary>Gives, or takes as much as there is. For corrections by the maker.</summary>
    public static void Adjust(TypeRewardAll id, int amount, TransactionSource source, string? bindingToken)
    {
        if (amount != 0)
            Of(id).Change(Math.Max(amount, -Math.Max(0, Owned(id))), source, bindingToken);
    }

    public static int Owned(TypeRewardAll id) => Of(id).Owned();

    /// <summary>It is owned or not; there is no number of it.</summary>
    public static bool IsUnlock(TypeRewardAll id) => Of(id).IsUnlock;

    static Good Of(TypeRewardAll id)
    {
        goods ??= [.. Enum.GetValues<TypeRewardAll>().Select(Find)];
        return (int)id >= 0 && (int)id < goods.Length ? goods[(int)id] : Nothing;
    }
}

/// <summary>What is granted together, in the order in which it is shown.</summary>
public sealed class RewardList(string? bindingToken = null)
{
    public readonly List<int> Ids = [], Amounts = [];

    /// <summary>Places in the list that hold pieces of something.</summary>
    public readonly HashSet<int> Pieces = [];

    /// <summary>Places in the list that hold what came along with a piece.</summary>
    public readonly HashSet<int> Gifts = [];

    /// <summary>Places in the list that hold crystals for something that the player has already.</summary>
    public readonly Dictionary<int, TypeRewardAll> StandsFor = [];

    /// <summary>How many more pieces the item in the list still needs.</summary>
    public int Missing { get; private set; }

    public string BindingToken { get; } = bindingToken ?? MGUtils.NewId_FromRandomLong();

    /// <summary>One of many that are claimed in a row: it needs no answer.</summary>
    public bool IsBrief { get; init; }

    /// <summary>What the giver calls it; stands above the list.</summary>
    public string Title { get; init; } = "";

    /// <summary>What can be had only once and is there already pays its crystals.</summary>
    public RewardList Grant(TypeRewardAll id, int amount, TransactionSource source)
    {
        if (amount > 0 && Rewards.IsHadForGood(id = Rewards.Drawn(id)))
            return GrantInstead(id, source);
        if (Rewards.Grant(id, amount, source, BindingToken) is var granted and not TypeRewardAll.NONE)
            Show(granted, Rewards.IsUnlock(granted) ? 0 : amount);
        return this;
    }

    public RewardList GrantInstead(TypeRewardAll owned, TransactionSource source)
    {
        Prize instead = Rewards.InsteadOf(owned);
        Rewards.Grant(instead.Id, instead.Amount, source, BindingToken);
        return ShowInstead(owned, instead.Id, instead.Amount);
    }

    internal RewardList ShowInstead(TypeRewardAll owned, TypeRewardAll id, int amount)
    {
        StandsFor[Ids.Count] = owned;
        return Append(id, amount);
    }

    /// <summary>For what was granted elsewhere. 0 reads as unlocked. More of the same counts in its place.</summary>
    public RewardList Show(TypeRewardAll id, int amount)
    {
        for (int place = 0; place < Ids.Count && amount > 0; place++)
        {
            if (Ids[place] != (int)id || Amounts[place] <= 0 || Pieces.Contains(place) || StandsFor.ContainsKey(place))
                continue;
            Amounts[place] = Amounts[place].AddSaturated(amount);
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

    /// <summary>Shows another list behind this one.</summary>
    public void Add(RewardList? more)
    {
        for (int i = 0; i < (more?.Ids.Count ?? 0); i++)
            Take(more!, i);
        Missing += more?.Missing ?? 0;
    }

    internal static RewardList Of(List<int> ids, List<int> amounts)
    {
        RewardList list = new();
        list.Ids.AddRange(ids);
        list.Amounts.AddRange(amounts);
        return list;
    }

    /// <summary>What stands in it from that place on.</summary>
    internal RewardList From(int place)
    {
        RewardList rest = new(BindingToken);
        for (int i = place; i < Ids.Count; i++)
        {
            if (Pieces.Contains(i))
                rest.Pieces.Add(i - place);
            if (Gifts.Contains(i))
                rest.Gifts.Add(i - place);
            if (StandsFor.TryGetValue(i, out TypeRewardAll owned))
                rest.StandsFor[i - place] = owned;
            rest.Append((TypeRewardAll)Ids[i], Amounts[i]);
        }
        return rest;
    }

    void Take(RewardList more, int place)
    {
        (TypeRewardAll id, int amount) = ((TypeRewardAll)more.Ids[place], more.Amounts[place]);
        _ = more.StandsFor.TryGetValue(place, out TypeRewardAll owned) ? ShowInstead(owned, id, amount) : more.Pieces.Contains(place) ? ShowPieces(id, amount) : Show(id, amount);
    }

    /// <summary>For pieces that have been counted. What they complete reads as unlocked.</summary>
    public RewardList ShowPieces(MatrixItem item, int amount)
    {
        if (item.IsUnlockedBy(amount))
            return Show(item.Reward, 0);
        Missing += Math.Max(0, item.Needed - item.Collected);
        return ShowPieces(item.Reward, amount);
    }

    public RewardList ShowPieces(TypeRewardAll id, int amount)
    {
        Pieces.Add(Ids.Count);
        return Append(id, amount);
    }

    /// <summary>For what was granted together with a piece.</summary>
    public RewardList ShowGift(TypeRewardAll id, int amount)
    {
        Gifts.Add(Ids.Count);
        return Append(id, amount);
    }
}
