namespace Vantorix.Game;

/// <summary>The bodies of all ships, of which only one is visible.</summary>
public sealed class ShipBodies
{
    /// <summary>By ship index.</summary>
    public readonly List<GameObject> All = [];

    /// <summary>The body that stands for all ships in the roguelite mode.</summary>
    public GameObject? UniverseXBody;

    ShipSkinController?[] skinControllers = [];

    /// <summary>Index of the visible ship.</summary>
    public int ShownIndex { get; internal set; }

    internal void Initialise()
    {
        skinControllers = new ShipSkinController?[All.Count];
        for (int i = 0; i < All.Count; i++)
        {
            bool isInTutorial = i is ShipIndex.Ship1 or ShipIndex.Ship7;
            if (GameContext.Instance.IsTutorial && !isInTutorial)
                continue;
            skinControllers[i] = All[i].Get<ShipSkinController>();
            skinControllers[i]?.Initialise();
        }
    }

    internal ShipSkinController? FindSkinController(int shipIndex) =>
        shipIndex < skinControllers.Length ? skinControllers[shipIndex] : null;

    /// <summary>Shows the body of the current ship with a skin, and hides all others.</summary>
    internal void Refresh(int skin)
    {
        for (int i = 0; i < All.Count; i++)
        {
            if (i != ShownIndex)
                All[i].SetActive(false);
        }
        if (ShownIndex >= All.Count)
            return;
        All[ShownIndex].SetActive(true);
        FindSkinController(ShownIndex)?.ChangeSkin(skin);
    }
}
