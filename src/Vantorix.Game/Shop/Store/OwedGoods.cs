namespace Vantorix.Game;

/// <summary>
/// Goods that were paid for but not granted yet, because granting them failed or the player has not chosen yet. They
/// are stored with the player's data and tried again when the game starts.
/// </summary>
public static class OwedGoods
{
    const string GoodsKey = "OwedGoods";

    /// <summary>An item and the purchase that it belongs to, stored as a line such as "4a1f GOLD 2000".</summary>
    sealed record Entry(string Transaction, PackItem Item)
    {
        public static Entry Parse(string line)
        {
            string[] words = line.Split(' ');
            return new Entry(words[0], new PackItem(words[1], int.Parse(words[2])));
        }

        public override string ToString() => $"{Transaction} {Item.Name} {Item.Amount}";
    }

    static List<Entry> Entries
    {
        get => [.. SaveData.GetString(GoodsKey).Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(Entry.Parse)];
        set => SaveData.SetString(GoodsKey, string.Join('\n', value));
    }

    public static int Count => Entries.Count;

    public static void Add(PackItem item, string transaction) => Entries = [.. Entries, new Entry(transaction, item)];

    /// <summary>Returns the amount that the next <see cref="Take"/> will return; 0 if none is owed.</summary>
    public static int GetNextAmount(string name) => Entries.Find(entry => entry.Item.Name == name)?.Item.Amount ?? 0;

    /// <summary>
    /// Removes one such item and returns it, for a caller that grants it. Returns null if none is owed.
    /// </summary>
    public static (string Transaction, int Amount)? Take(string name)
    {
        List<Entry> entries = Entries;
        Entry? takenEntry = entries.Find(entry => entry.Item.Name == name);
        if (takenEntry == null)
            return null;
        entries.Remove(takenEntry);
        Entries = entries;
        return (takenEntry.Transaction, takenEntry.Item.Amount);
    }

    /// <summary>Grants the goods. If one fails, it is stored as owed and the others are still granted.</summary>
    public static RewardList GrantOrOwe(IEnumerable<PackItem> goods, string transaction)
    {
        RewardList rewards = new(transaction);
        foreach (PackItem item in goods)
        {
            int? ownedBefore = null;
            try
            {
                ownedBefore = item.OwnedAmount;
                item.Grant(rewards, TransactionSource.IAP);
            }
            catch (Exception error)
            {
                bool wasGranted = ownedBefore != null && item.OwnedAmount != ownedBefore;
                string outcome = wasGranted
                    ? "was granted, but caused an error"
                    : "was not granted and will be tried again";
                Log.Error($"{item.Name} x{item.Amount} of purchase {transaction} {outcome}: {error}");
                if (!wasGranted)
                    Add(item, transaction);
            }
        }
        return rewards;
    }

    /// <summary>Grants everything that is owed. What fails again stays owed.</summary>
    public static void GrantAll()
    {
        List<Entry> owedEntries = Entries;
        if (owedEntries.Count == 0)
            return;
        Entries = [];
        RewardList all = new();
        foreach (IGrouping<string, Entry> purchase in owedEntries.GroupBy(static entry => entry.Transaction))
            all.AppendAll(GrantOrOwe(purchase.Select(static entry => entry.Item), purchase.Key));
        if (all.Ids.Count > 0)
            RewardPopup.Instance.Show(all);
        SaveData.Save();
    }
}
