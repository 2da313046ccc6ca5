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

    /// <summary>How many more pieces the item in the list still needs.</summary>
    public int Missing { get; private set; }

    public string BindingToken { get; } = bindingToken ?? MGUtils.NewId_FromRandomLong();

    public RewardList Grant(TypeRewardAll id, int amount, TransactionSource source)
    {
        if (Rewards.Grant(id, amount, source, BindingToken) is var granted and not TypeRewardAll.NONE)
            Show(granted, Rewards.IsUnlock(granted) ? 0 : amount);
        return this;
    }

    /// <summary>For what was granted elsewhere. 0 reads as unlocked. More of the same counts in its place.</summary>
    public RewardList Show(TypeRewardAll id, int amount)
    {
        int place = Ids.IndexOf((int)id);
        if (place >= 0 && amount > 0 && Amounts[place] > 0 && !Pieces.Contains(place) && !Pieces.Contains(Ids.Count))
        {
            Amounts[place] = Amounts[place].AddSaturated(amount);
            return this;
        }
        Ids.Add((int)id);
        Amounts.Add(amount);
        return this;
    }

    /// <summary>Shows another list behind this one.</summary>
    public void Add(RewardList? more)
    {
        for (int i = 0; i < (more?.Ids.Count ?? 0); i++)
            _ = more!.Pieces.Contains(i) ? ShowPieces((TypeRewardAll)more.Ids[i], more.Amounts[i]) : Show((TypeRewardAll)more.Ids[i], more.Amounts[i]);
        Missing += more?.Missing ?? 0;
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
        return Show(id, amount);
    }
}
