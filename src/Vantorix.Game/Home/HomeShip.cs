namespace Vantorix.Game;

/// <summary>
/// The player's favourite ship, or the best one. It hovers in front of the planet with its wings and drones.
/// </summary>
public sealed class HomeShip : Component
{
    const float BobHeight = 0.14f;
    const float LeanDegrees = 2.5f;
    const float DroneSize = 0.62f;
    const float WingSize = 0.75f;
    const int WingOrder = -8;

    static readonly Vector2[] DronePlaces = [new(-0.78f, 0.16f), new(0.78f, 0.16f)];

    readonly List<(Transform Drone, Vector2 Place)> drones = [];
    (int Ship, int Skin) shownLook;
    int shownWings;
    Vector2 restPosition;
    double time;

    protected override void Start()
    {
        restPosition = Transform.LocalPosition;
        Build();
        // A popup, such as the shop or a wheel, may have given the player a better ship.
        GameObject.Add<RefreshWhenUncovered>().Refresh = () =>
        {
            if (shownLook != FavouriteShip.Shown || shownWings != EquippedLooks.GetWing())
                Rebuild();
        };
    }

    void Build()
    {
        shownLook = FavouriteShip.Shown;
        shownWings = EquippedLooks.GetWing();
        ShipSkin.CreateForMenu(shownLook.Ship, shownLook.Skin, Transform);
        // Every player has the first pair, so it is not shown.
        if (shownWings > 1)
        {
            SpriteRenderer picture = ShipLooks.AddSprite(GameObject, "Wings", $"wings/wing-{shownWings:00}", WingOrder);
            picture.Transform.LocalScale = new Vector2(WingSize);
        }
        ShowDrones();
    }

    /// <summary>
    /// Rebuilds the ship if the home screen is open. Call this when the player chooses another favourite.
    /// </summary>
    public static void RebuildIfShown() => GameObject.FindFirst<HomeShip>()?.Rebuild();

    /// <summary>Rebuilds the ship and the fleet behind it.</summary>
    void Rebuild()
    {
        for (int i = Transform.ChildCount - 1; i >= 0; i--)
            Transform.GetChild(i).GameObject.Destroy();
        drones.Clear();
        Build();
        GameObject.FindFirst<HomeFleet>()?.Rebuild();
    }

    /// <summary>Shows the player's two best drones.</summary>
    void ShowDrones()
    {
        int[] bestDrones =
        [
            .. Enumerable.Range(1, GameNumbers.DroneCount).Where(Drones.IsOwned).Reverse().Take(DronePlaces.Length),
        ];
        for (int i = 0; i < bestDrones.Length; i++)
        {
            GameObject drone = Templates.Create("Drone" + bestDrones[i], parent: Transform, active: false);
            DroneController controller = drone.Get<DroneController>()!;
            controller.Enabled = false;
            controller.ApplySkin(DroneController.GetSkin(bestDrones[i]));
            controller.Look.TimeBar.GameObject.SetActive(false);
            drone.Transform.LocalScale = new Vector2(DroneSize);
            drone.SetActive(true);
            drones.Add((drone.Transform, DronePlaces[i]));
        }
    }

    protected override void LateUpdate()
    {
        time += Time.Delta;
        Transform.LocalPosition = restPosition + new Vector2(0.06f * GetSwing(0.7), BobHeight * GetSwing(1.3));
        Transform.LocalRotation = LeanDegrees * GetSwing(0.7, 0.6f);
        foreach ((Transform drone, Vector2 place) in drones)
            drone.LocalPosition =
                place + new Vector2(0.03f * GetSwing(1.1, place.X), 0.05f * GetSwing(1.7, 2 * place.X));
    }

    /// <summary>Returns a value that swings between -1 and 1.</summary>
    float GetSwing(double speed, float phase = 0) => (float)Math.Sin(time * speed + phase);
}
