namespace Vantorix.Game;

/// <summary>Types of items, for their descriptions.</summary>
static class ItemKinds
{
    static readonly Dictionary<RewardType, string> Kinds = [];

    static ItemKinds()
    {
        DataTable.Read(
            "Tables/ItemKinds",
            static words =>
            {
                foreach (string id in words.Skip(1))
                    Kinds[Enum.Parse<RewardType>(id)] = words[0];
            }
        );
    }

    /// <summary>Returns null for numbered items, such as ships, skins and stones.</summary>
    public static string? Of(RewardType id) => Kinds.GetValueOrDefault(id);
}
