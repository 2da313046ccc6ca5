namespace Vantorix.Game;

/// <summary>
/// Goods that were paid for but not granted yet, because granting them failed or the player has not chosen yet. They
/// are stored with the player's data and tried again when the game starts.
/// </summary>
public static class OwedGoods
{
    const string GoodsKey = "OwedGoods";

    /// <summary>One line for each: transaction, good, amount.</summary>
    static List<string> Lines
    {
        get => [.. SaveData.GetString(GoodsKey).Split('\n', StringSplitOptions.RemoveEmptyEntries)];
        set => SaveData.SetString(GoodsKey, string.Join('\n', value));
    }

    public static int Count => Lines.Count;

    public static void Add(PackItem good, string transaction) =>
        Lines = [.. Lines, $"{transaction} {good.Name} {good.Amount}"];

    static string? FindLine(string name) => Lines.Find(line => line.Split(' ')[1] == name);

    static int AmountIn(string line) => int.Parse(line.Split(' ')[2]);

    /// <summary>The amount that the next <see cref="Take"/> will return.</summary>
    public static int NextAmount(string name) => FindLine(name) is { } found ? AmountIn(found) : 0;

    /// <summary>
    /// Removes one such good and returns it, for a caller that grants it. Returns null if none is owed.
    /// </summary>
    public static (string Transaction, int Amount)? Take(string name)
    {
        if (FindLine(name) is not { } found)
            return null;
        List<string> lines = Lines;
        lines.Remove(found);
        Lines = lines;
        return (found.Split(' ')[0], AmountIn(found));
    }

    /// <summary>Grants the goods. If one fails, it is stored as owed and the others are still granted.</summary>
    public static RewardList GrantOrOwe(IEnumerable<PackItem> goods, string transaction)
    {
        RewardList rewards = new(transaction);
        foreach (PackItem good in goods)
        {
            int? ownedBefore = null;
            try
            {
                ownedBefore = good.OwnedAmount;
                good.Grant(rewards, TransactionSource.IAP);
            }
            catch (Exception error)
            {
                bool isOwed = ownedBefore == null || good.OwnedAmount == ownedBefore;
                string outcome = isOwed
                    ? "was not granted and will be tried again"
                    : "was granted, but caused an error";
                Log.Error($"{good.Name} x{good.Amount} of purchase {transaction} {outcome}: {error}");
                if (isOwed)
                    Add(good, transaction);
            }
        }
        return rewards;
    }

    /// <summary>Grants everything that is owed. What fails again stays owed.</summary>
    public static void GrantAll()
    {
        List<string> due = Lines;
        if (due.Count == 0)
            return;
        Lines = [];
        RewardList all = new();
        IEnumerable<IGrouping<string, string[]>> purchases = due.Select(static line => line.Split(' '))
            .GroupBy(static words => words[0]);
        foreach (IGrouping<string, string[]> purchase in purchases)
        {
            IEnumerable<PackItem> goods = purchase.Select(static words => new PackItem(words[1], int.Parse(words[2])));
            all.AppendAll(GrantOrOwe(goods, purchase.Key));
        }
        if (all.Ids.Count > 0)
            RewardPopup.Instance.Show(all);
        SaveData.Save(false);
    }
}
