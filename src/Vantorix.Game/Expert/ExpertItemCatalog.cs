namespace Vantorix.Game;

/// <summary>The catalogue of expert items, and the two that are equipped on the current ship.</summary>
public sealed class ExpertItemCatalog : Component
{
    const string Template = "Ship/ExpertItemCatalog";
    public const int SlotCount = 2;

    static ExpertItemCatalog? lastInstance;
    Dictionary<ExpertItemId, ExpertItemInfo>? cachedInfosById;

    public static ExpertItemCatalog Instance => lastInstance.Exists() ? lastInstance! : lastInstance = Create();

    public ExpertItem[] EquippedItems = new ExpertItem[SlotCount];
    public List<ExpertItemInfo> AllInfos = [];

    /// <summary>Multiplies the chances of all expert items. Set by the developer tools.</summary>
    public static float ChanceFactor { get; set; } = 1;

    static ExpertItemCatalog Create()
    {
        GameObject catalog = Templates.Create(Template);
        catalog.KeepAcrossScenes();
        return catalog.Get<ExpertItemCatalog>()!;
    }

    public static ExpertItemInfo? FindInfo(ExpertItemId id) => Instance.InfosById.GetValueOrDefault(id);

    public Dictionary<ExpertItemId, ExpertItemInfo> InfosById =>
        cachedInfosById ??= AllInfos.ToDictionary(static info => info.Id);
}
