namespace Vantorix.Game;

/// <summary>Hears of what happens in a match while it is enabled.</summary>
[Unbuilt("matches between players")]
public abstract partial class PvPGameComponent : Component;
