namespace Vantorix.Game;

/// <summary>
/// Types of items, for their descriptions. Each row of the table contains a type, and the ids of its items.
/// </summary>
static class ItemKinds
{
    static readonly Dictionary<RewardType, string> Kinds = [];

    static ItemKinds()
    {
        DataTable.Read(
            "Tables/ItemKinds",
            static words =>
            {
                string kind = words[0];
                foreach (string id in words.Skip(1))
                    Kinds[StoredNames.Parse<RewardType>(id)] = kind;
            }
        );
    }

    /// <summary>
    /// Returns the type, which is the end of a text key. Null for numbered items, such as ships, skins and stones.
    /// </summary>
    public static string? Find(RewardType id) => Kinds.GetValueOrDefault(id);

    public static IEnumerable<RewardType> Currencies =>
        Kinds.Where(static item => item.Value == "currency").Select(static item => item.Key);
}
