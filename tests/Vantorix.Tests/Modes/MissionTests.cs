namespace Vantorix.Tests;

public sealed class MissionTests : GameTest
{
    internal static Mission PrepareMission(MissionKind kind, int number)
    {
        GameRandom.Seed(10 * number + (int)kind);
        Mission mission = new(kind, number);
        TypicalPlayers.SetUpPlayer(mission.UnlockLevel + 2);
        ProtectedData.Set(Ships.GetOwnedKey(number), 1);
        ProtectedData.Set($"{SaveKeys.ShipSkinOwned}{number}1", 1);
        ProtectedData.Set($"{SaveKeys.ShipSkinOwned}{number}2", 1);
        PlayerHangar.SetDroneOwned(number);
        return mission;
    }

    internal static void Fly(Mission mission)
    {
        mission.SetUpBattle();
        Scenes.Load(MissionMode.BattleSceneName);
        Run(1.8f);
    }

    /// <summary>The mission has the same number as the newest campaign level, which has just unlocked it.</summary>
    [Fact]
    public void Lost_mission_does_not_count_as_a_defeat_in_the_campaign()
    {
        Mission mission = PrepareMission(MissionKind.Ship, 5);
        ProtectedData.Set(SaveKeys.CampaignLevel, mission.UnlockLevel);
        Fly(mission);
        BattleManager.Instance.RecordLossAndShowResult();
        Assert.Equal(0, LosingStreakHelp.ConsecutiveLosses);
    }

    /// <summary>The result screen shows the skin that was used, and "Again" continues with the next one.</summary>
    [Fact]
    public void Current_mission_stays_at_the_step_that_was_played_after_a_win()
    {
        Mission mission = PrepareMission(MissionKind.Drone, 2);
        mission.SetUpBattle();
        MissionRewards.GrantWinRewards(RunningMission.Current);
        Assert.Equal((0, 1), (RunningMission.Current.Skin, RunningMission.Current.ForReplay.Skin));
    }

    [Fact]
    public void Mission_requires_its_ship_and_then_restores_the_skin_of_the_player()
    {
        Mission mission = PrepareMission(MissionKind.Skin, 3);
        Assert.Null(mission.Obstacle);
        ProtectedData.Set(Ships.GetOwnedKey(3), 0);
        Assert.NotNull(mission.Obstacle);
        mission.SetUpBattle();
        Assert.Equal((2, mission), (BattleSkins.GetSkin(3), RunningMission.Current.ForReplay));
        // This happens whichever scene follows the battle.
        Scenes.Load("Hangar");
        World.RunFrame();
        Assert.Equal((0, false), (BattleSkins.GetSkin(3), RunningMission.Exists));
    }

    /// <summary>An expert item and some pilot squads drop other ships.</summary>
    [Fact]
    public void Ship_pickup_does_not_replace_the_ship_of_a_mission()
    {
        Fly(PrepareMission(MissionKind.Ship, 5));
        Pickup pickup = Pools.Spawn<Pickup>("Pickup", new(0, 3));
        pickup.SetType(Pickup.GetTypeForShip(9));
        pickup.Collect();
        Run(0.1f);
        Assert.Equal((5, 5), (PlayerShip.Instance.Bodies.ShownShip, PlayerController.Instance.CurrentShip));
    }

    /// <summary>Other drones, even of the same type, can only join it. After a quick revive, it is back.</summary>
    [Fact]
    public void Drone_of_a_mission_is_never_replaced()
    {
        Fly(PrepareMission(MissionKind.Drone, 8));
        DroneController drone = PlayerShip.Instance.BorrowedDrone.MissionDrone!;
        for (int life = 0; life < 2; life++)
        {
            foreach (int other in new[] { 8, 7, 9, 10 })
                DronePickup.AddDroneBesideShip(other);
            Assert.True(drone is { GameObject.IsActive: true, Side: DroneController.Left, SecondsLeft: > 1000 });
            PlayerShip.Instance.Kill();
            Run(0.5f);
            BattleManager.Instance.Revive();
            Run(1.5f);
        }
    }

    /// <summary>The drone's power has risen with the ship's, starting from the drone's own upgrades.</summary>
    [Fact]
    public void Drone_keeps_its_power_when_its_ship_is_revived()
    {
        Mission mission = PrepareMission(MissionKind.Drone, 4);
        ProtectedData.Set(SaveKeys.DroneLevel + 4, 7);
        Fly(mission);
        DroneController drone = PlayerShip.Instance.BorrowedDrone.MissionDrone!;
        PlayerController.Instance.Power.Raise(1);
        int grown = drone.PowerLevel;
        Assert.True(grown > 7);
        drone.GameObject.SetActive(false);
        PlayerShip.Instance.Revive();
        Assert.Equal(grown, drone.PowerLevel);
    }
}
