namespace Vantorix.Game;

/// <summary>The catalogue of expert items, and the two that are equipped on the current ship.</summary>
public sealed class MGExpertItemManager : Component
{
    const string Template = "ExtraObjects/ExpertItemManager";
    public const int MAX_EQUIP_SLOTS = 2;

    static MGExpertItemManager? current;
    Dictionary<ExpertItemId, ExpertItemInfo>? byId;

    public static MGExpertItemManager instance => current.IsAlive() ? current! : current = Make();

    public ExpertItem[] equippedExpertItems = new ExpertItem[MAX_EQUIP_SLOTS];
    public List<ExpertItemInfo> expertItemInfos = [];

    /// <summary>Multiplies the chances of all expert items. Set by the developer tools.</summary>
    public static float chanceMult { get; set; } = 1;

    static MGExpertItemManager Make()
    {
        GameObject home = Templates.Create(Template);
        home.Persist();
        return home.Get<MGExpertItemManager>()!;
    }

    public static ExpertItemInfo? InfoOf(ExpertItemId kind) => instance.expertItemInfoDic.GetValueOrDefault(kind);

    public Dictionary<ExpertItemId, ExpertItemInfo> expertItemInfoDic =>
        byId ??= expertItemInfos.ToDictionary(static info => info.itemId);
}
