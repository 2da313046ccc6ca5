namespace Vantorix.Game;

/// <summary>The bodies of all ships, of which only one is visible.</summary>
public sealed class ShipBodies
{
    public ShipTable<GameObject> All = [];

    /// <summary>The body that stands for all ships in the roguelite mode.</summary>
    public GameObject? UniverseXBody;

    ShipTable<ShipSkinController?> skinControllers = [];

    /// <summary>The visible ship.</summary>
    public int ShownShip { get; internal set; } = 1;

    internal void Initialise()
    {
        skinControllers = new(All.Count);
        for (int ship = 1; ship <= All.Count; ship++)
        {
            bool isInTutorial = ship is 1 or BattleTutorial.BetterShip;
            if (GameContext.Instance.IsTutorial && !isInTutorial)
                continue;
            skinControllers[ship] = All[ship].Get<ShipSkinController>();
            skinControllers[ship]?.Initialise();
        }
    }

    internal ShipSkinController? FindSkinController(int ship) =>
        ship <= skinControllers.Count ? skinControllers[ship] : null;

    /// <summary>Shows the body of the current ship with a skin, and hides all others.</summary>
    internal void Refresh(int skin)
    {
        for (int ship = 1; ship <= All.Count; ship++)
        {
            if (ship != ShownShip)
                All[ship].SetActive(false);
        }
        if (ShownShip > All.Count)
            return;
        All[ShownShip].SetActive(true);
        FindSkinController(ShownShip)?.ChangeSkin(skin);
    }
}
