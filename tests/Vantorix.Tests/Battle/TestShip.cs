namespace Vantorix.Tests;

/// <summary>A battle that contains only the player's ship, already in play.</summary>
sealed class TestShip
{
    public readonly BattleManager Battle;
    public readonly PlayerController Controller;
    public readonly PlayerShip State;

    public TestShip(int ship = 1, int level = 0)
    {
        World.Reset();
        Battle = new GameObject("Battle").Add<BattleManager>();
        Battle.Mode = BattleMode.Campaign;
        // Disabled, so that no level is loaded and no screen is shown.
        Battle.Enabled = Battle.GameObject.Add<BattleScreen>().Enabled = false;
        GameObject thing = new("Ship") { Tag = "Player", Layer = CollisionLayers.Player };
        thing.SetActive(false);
        Controller = thing.Add<PlayerController>();
        State = thing.Add<PlayerShip>();
        State.SafeZone.Ring = new GameObject("SafeZone", parent: thing.Transform);
        thing.SetActive(true);
        World.RunFrame();
        Fly(ship, level);
    }

    /// <summary>Creates a ship that neither flies nor fires, as a target for enemies.</summary>
    public static TestShip CreateIdle(Vector2? position = null, int ship = 1, int level = 0)
    {
        TestShip idle = new(ship, level);
        idle.Controller.Enabled = false;
        idle.Controller.Transform.Position = position ?? idle.Controller.Transform.Position;
        return idle;
    }

    void Fly(int ship, int level)
    {
        BattleManager.State = BattleState.Playing;
        State.ChangeShip(ship);
        Controller.Power.Level = Controller.Power.CollectedLevel = level;
        Controller.SuperMode.IsActive = false;
        Battle.FlightPhase = FlightPhase.InPlay;
    }
}
