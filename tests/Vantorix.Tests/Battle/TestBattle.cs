namespace Vantorix.Tests;

static class TestBattle
{
    const float SecondsUntilInPlay = 1.8f;

    /// <summary>Loads a battle scene for the current player, and runs it until the ship is in play.</summary>
    public static BattleManager Begin(int level = 1, string scene = "Campaign")
    {
        CurrentBattle.Level = level;
        Scenes.Load(scene);
        GameTest.Run(SecondsUntilInPlay);
        return BattleManager.Instance;
    }

    /// <summary>Starts a level outside the campaign for a player who has just unlocked it.</summary>
    /// <param name="name">The name of a <see cref="SideMode"/>, such as "Terra".</param>
    public static BattleManager BeginMode(string name, int level = 1)
    {
        SideMode.FindByName(name).StartLevel(level);
        GameTest.Run(SecondsUntilInPlay);
        return BattleManager.Instance;
    }

    /// <summary>Adds an enemy that stays in its place.</summary>
    public static Enemy AddEnemy(Vector2 place, float health = 1000)
    {
        Enemy enemy = Pools.Spawn<Enemy>("Enemies/WaveEnemy", place);
        enemy.SetFullHealth(health);
        return enemy;
    }

    /// <summary>Creates a boss of the campaign, and returns the part of it that the test is about.</summary>
    public static T CreateBoss<T>(int number)
        where T : Component =>
        Templates.Create(BossCatalog.GetWavePath(number, Difficulties.Normal)).GetInChildren<T>(inactive: true)!;

    /// <summary>Destroys the ship, and waits until the revive offer accepts clicks.</summary>
    public static void LoseShip()
    {
        PlayerShip.Instance.CanDie = true;
        PlayerShip.Instance.Protection.Clear();
        PlayerShip.Instance.Die(true);
        GameTest.Run(2);
    }

    /// <summary>Gives the player an expert item that the ship carries in its first slot.</summary>
    public static void EquipExpertItem(ExpertItemId item, int rarity = 3, int ship = 1) =>
        Inventory.AddItem(
            new OwnedExpertItem
            {
                Id = (int)item,
                Rarity = rarity,
                EquippedShip = ship,
                EquippedSlot = 1,
            },
            ItemSource.None,
            isCheat: true
        );

    /// <summary>
    /// Starts a test battle with an evolved ship and three enemies that never die, one ahead and one on each side.
    /// </summary>
    /// <param name="rank">Damage bonus in percent.</param>
    public static PlayerController BeginEvolved(int ship, float rank = 0, int stage = 3)
    {
        TestProfile.CreatePlayer();
        GameRandom.Seed(5);
        CurrentBattle.IsShieldOrBombActive = true;
        BattleEquipment.EvolveStages[ship] = stage;
        BattleSkins.SetSkin(ship, 0);
        Scenes.Load("ShipTest");
        GameTest.Run(1);
        PlayerController controller = PlayerController.Instance;
        controller.Ship.ChangeShip(ship);
        controller.Power.Level = 10;
        controller.Power.CollectedLevel = 10;
        controller.Damage.EvolveRankPercent = rank;
        controller.Ship.Evolution.Start(true);
        GameTest.Run(1);
        return controller;
    }
}
