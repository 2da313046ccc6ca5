namespace Vantorix.Tests;

public sealed class MissionTests : IDisposable
{
    public void Dispose()
    {
        Mission.Forget();
        World.Reset();
    }

    static Mission Visit(MissionKind kind, int number)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        Rng.Seed(10 * number + (int)kind);
        Mission mission = new(kind, number);
        TypicalPlayers.Become(mission.Level + 2);
        DecodeData.Set(UpgradeWP.GetSpaceShipPrefsNew(number), 1);
        DecodeData.Set($"{GAMESTATE.SKIN}{number}1", 1);
        DecodeData.Set($"{GAMESTATE.SKIN}{number}2", 1);
        ItemManager.SetMiniShip(number);
        return mission;
    }

    [Fact]
    public void Each_step_beside_a_drone_pays_once_and_leads_to_the_next()
    {
        Mission mission = Visit(MissionKind.Drone, 4);
        (int Gold, int Tickets)[] paid = [.. Enumerable.Range(0, 4).Select(_ =>
        {
            int before = ItemManager.GetTicketMiniship();
            return (MissionRewards.PayWin(mission with { Chosen = 2 }), ItemManager.GetTicketMiniship() - before);
        })];
        Assert.Equal([(5000, 1), (10_000, 2), (0, 3), (1900, 0)], paid);
        Assert.True(mission.IsPassed);
    }

    /// <summary>Though it has the number of the campaign's newest level, which has just opened it.</summary>
    [Fact]
    public void A_lost_mission_changes_nothing_in_the_campaign()
    {
        Mission mission = Visit(MissionKind.Ship, 5);
        DecodeData.Set(GAMESTATE.LEVEL, mission.Level);
        mission.Choose();
        Scenes.Load(MissionMode.Battle);
        TestShip.Run(1.8f);
        GameManager.Instance.ShowLose();
        Assert.Equal(0, LevelDifficultController.loseCount);
    }

    /// <summary>The end of the battle shows the skin that was flown, and "again" goes on with the next one.</summary>
    [Fact]
    public void A_won_step_stays_the_one_that_was_flown()
    {
        Mission mission = Visit(MissionKind.Drone, 2);
        mission.Choose();
        MissionRewards.PayWin(Mission.Current);
        Assert.Equal((0, 1), (Mission.Current.Skin, Mission.Current.Again.Skin));
    }

    [Fact]
    public void A_mission_asks_for_its_ship_and_gives_the_players_skin_back()
    {
        Mission mission = Visit(MissionKind.Skin, 3);
        Assert.Null(mission.Obstacle);
        DecodeData.Set(UpgradeWP.GetSpaceShipPrefsNew(3), 0);
        Assert.NotNull(mission.Obstacle);
        mission.Choose();
        Assert.Equal((2, mission), (ItemManager.SkinOf(3), Mission.Current));
        // Whatever way leads on from its battle.
        GameStart.Register();
        Scenes.Load("Upgrade");
        World.Tick();
        Assert.Equal((0, false), (ItemManager.SkinOf(3), ItemManager.isSpecialMode));
    }

    static void Fly(Mission mission)
    {
        mission.Choose();
        Scenes.Load(MissionMode.Battle);
        TestShip.Run(1.8f);
    }

    /// <summary>An expert item sends another one, and so do some crews.</summary>
    [Fact]
    public void A_mission_keeps_its_ship()
    {
        Fly(Visit(MissionKind.Ship, 5));
        BonusController pickup = Pools.Spawn<BonusController>("Bonus", new(0, 3));
        pickup.SetType(8);
        pickup.ApplyBonus();
        TestShip.Run(0.1f);
        Assert.Equal((4, 4), (Player.Instance.currentPlayerType, PlayerController.Instance.typeBull));
    }

    /// <summary>Others may join them, its like too, and it is there again after a quick revive.</summary>
    [Fact]
    public void A_mission_keeps_its_drone()
    {
        Fly(Visit(MissionKind.Drone, 8));
        MiniShipController drone = Player.Instance.currentDrone!;
        for (int life = 0; life < 2; life++)
        {
            foreach (int other in new[] { 8, 7, 9, 10 })
                BonusMiniController.ShowDrone(other - 1);
            Assert.True(drone is { GameObject.Active: true, posOrder: MiniShipController.Left, timeLife: > 1000 });
            Player.Instance.GoDown();
            TestShip.Run(0.5f);
            GameManager.Instance.Revive();
            TestShip.Run(1.5f);
        }
    }

    /// <summary>It has grown with the ship, from what its owner had made of it.</summary>
    [Fact]
    public void A_drone_is_as_strong_as_before_when_its_ship_comes_back()
    {
        Mission mission = Visit(MissionKind.Drone, 4);
        DecodeData.Set("PowerMiniShipDC4", 7);
        mission.Choose();
        Scenes.Load(MissionMode.Battle);
        TestShip.Run(1.8f);
        MiniShipController drone = Player.Instance.currentDrone!;
        PlayerController.Instance.LevelBullUp(1);
        int grown = drone.levelPower;
        Assert.True(grown > 7);
        drone.GameObject.SetActive(false);
        Player.Instance.Revive();
        Assert.Equal(grown, drone.levelPower);
    }

    /// <summary>Their gold is no part of it, and must not make it too little to be doubled.</summary>
    [Fact]
    public void Pilots_who_find_gold_take_none_from_a_mission()
    {
        static int Paid(int percent)
        {
            Mission mission = Visit(MissionKind.Drone, 2);
            DecodeData.Set(GAMESTATE.LEVEL, 60);
            Fly(mission);
            PilotManager.Instance.pilotIndex[(int)PilotSkill.INCREASE_GOLD_RECEIVE] = percent;
            int gold = DecodeData.Get(GAMESTATE.GOLD);
            GameManager.Instance.Win();
            return DecodeData.Get(GAMESTATE.GOLD) - gold;
        }
        Assert.Equal((6000, 6000), (Paid(0), Paid(20)));
    }
}
