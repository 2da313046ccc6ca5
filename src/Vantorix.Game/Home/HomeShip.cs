namespace Vantorix.Game;

/// <summary>The player's favourite ship, or the best one, as it hovers before the planet with its drones beside it.</summary>
public sealed class HomeShip : Component
{
    const float Rise = 0.14f, Lean = 2.5f, DroneSize = 0.62f;

    static readonly Vector2[] DronePlaces = [new(-0.82f, -0.6f), new(0.82f, -0.6f)];

    readonly List<(Transform Drone, Vector2 Place)> drones = [];
    Vector2 home;
    float time;

    protected override void Start()
    {
        home = Transform.LocalPosition;
        (int ship, int look) = Chosen();
        MGShipSkin skin = Templates.Create($"{MGShipSkinController.SKIN_PATH}{ship}/{look}", parent: Transform, active: false).Get<MGShipSkin>()!;
        (skin.isUI, skin.shipIndex, skin.skinIndex) = (true, ship - 1, look);
        skin.GameObject.SetActive(true);
        ShowDrones();
    }

    static (int Ship, int Look) Chosen()
    {
        int ship = MGEncryptedData.GetInt(GAMESTATE.SELECT_FAVOURITE_SHIP);
        if (ship > 0 && Ships.IsOwned(ship))
            return (ship, Math.Max(0, MGEncryptedData.GetInt(GAMESTATE.SELECT_FAVOURITE_SKIN)));
        ship = Enumerable.Range(1, SyncDataUtil.MAX_SHIP).LastOrDefault(static ship => ship > Ships.AlwaysOwned && Ships.IsOwned(ship), 1);
        return (ship, Math.Max(0, ItemManager.SkinOf(ship)));
    }

    void ShowDrones()
    {
        int[] owned = [.. Enumerable.Range(1, SyncDataUtil.MAX_DRONE).Where(Drones.IsOwned).Reverse().Take(DronePlaces.Length)];
        for (int i = 0; i < owned.Length; i++)
        {
            GameObject thing = Templates.Create("Drone" + owned[i], parent: Transform, active: false);
            MiniShipController fighter = thing.Get<MiniShipController>()!;
            fighter.Enabled = false;
            fighter.ApplySkin(ItemManager.indexSkinDrone[owned[i] - 1]);
            fighter.look.life.GameObject.SetActive(false);
            thing.Transform.LocalScale = new Vector2(DroneSize);
            thing.SetActive(true);
            drones.Add((thing.Transform, DronePlaces[i]));
        }
    }

    protected override void Update()
    {
        time += Time.Delta;
        Transform.LocalPosition = home + new Vector2(0.06f * MathF.Sin(time * 0.7f), Rise * MathF.Sin(time * 1.3f));
        Transform.LocalRotation = Lean * MathF.Sin(time * 0.7f + 0.6f);
        foreach ((Transform drone, Vector2 place) in drones)
            drone.LocalPosition = place + new Vector2(0.03f * MathF.Sin(time * 1.1f + place.X), 0.05f * MathF.Sin(time * 1.7f + 2 * place.X));
    }
}
