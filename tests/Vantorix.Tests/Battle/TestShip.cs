namespace Vantorix.Tests;

/// <summary>A battle that contains only the player's ship, already in play.</summary>
sealed class TestShip
{
    public readonly GameManager Battle;
    public readonly PlayerController Controller;
    public readonly Player State;

    public TestShip(int ship = 1, int level = 0)
    {
        World.Reset();
        ResetProgress();
        Battle = new GameObject("Battle").Add<GameManager>();
        // Disabled, so that no level is loaded and no screen is shown.
        Battle.Enabled = Battle.GameObject.Add<UIGameplay>().Enabled = false;
        GameObject thing = new("Ship") { Tag = "Player", Layer = Layers.Player };
        thing.SetActive(false);
        Controller = thing.Add<PlayerController>();
        State = thing.Add<Player>();
        State.safeZone = new GameObject("SafeZone", parent: thing.Transform);
        thing.SetActive(true);
        World.Tick();
        Fly(ship, level);
    }

    void Fly(int ship, int level)
    {
        GameManager.state = GameManager.State.Playing;
        State.ChangePlayer(ship - 1);
        Controller.levelBull = Controller.levelBulletSave = level;
        Controller.super = false;
        Battle.countMove = ShipPhase.InPlay;
    }

    static void ResetProgress()
    {
        GameManager.state = GameManager.State.StartGame;
        ItemManager.life = ItemManager.isInvi = ItemManager.isPvpFullSkill = ItemManager.isPVPSurvival = false;
        MGBufferLite.Set_CanDie(true);
        ItemManager.startShip = 0;
        Array.Clear(ItemManager.evolveLevel);
        for (int ship = 1; ship <= 14; ship++)
            ItemManager.SkinOf(ship) = 0;
    }

    public static void Run(float seconds)
    {
        for (int i = 0; i < MathF.Round(seconds * 60); i++)
            World.Tick();
    }
}
