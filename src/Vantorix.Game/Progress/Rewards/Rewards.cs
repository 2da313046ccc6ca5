namespace Vantorix.Game;

/// <summary>
/// Everything that the game can grant, by id. Purchases, wheels, chests, quests and gifts all pay their rewards through
/// this class, most of them with a <see cref="RewardList"/>.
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
