namespace Vantorix.Game;

/// <summary>What kind of thing each single good is.</summary>
static class ItemKinds
{
    static readonly Dictionary<TypeRewardAll, string> Kinds = [];

    static ItemKinds()
    {
        DataTable.Read("Tables/ItemKinds", static words =>
        {
            foreach (string good in words.Skip(1))
                Kinds[Enum.Parse<TypeRewardAll>(good)] = words[0];
        });
    }

    /// <summary>None for what comes in families: ships, skins, stones.</summary>
    public static string? Of(TypeRewardAll id) => Kinds.GetValueOrDefault(id);
}
