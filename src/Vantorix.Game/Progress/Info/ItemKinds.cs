namespace Vantorix.Game;

/// <summary>Types of items, for their descriptions.</summary>
static class ItemKinds
{
    static readonly Dictionary<TypeRewardAll, string> Kinds = [];

    static ItemKinds()
    {
        DataTable.Read(
            "Tables/ItemKinds",
            static words =>
            {
                foreach (string id in words.Skip(1))
                    Kinds[Enum.Parse<TypeRewardAll>(id)] = words[0];
            }
        );
    }

    /// <summary>Returns null for numbered items, such as ships, skins and stones.</summary>
    public static string? Of(TypeRewardAll id) => Kinds.GetValueOrDefault(id);
}
