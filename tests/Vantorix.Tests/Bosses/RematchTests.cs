namespace Vantorix.Tests;

public class RematchTests
{
    public RematchTests()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
    }

    [Fact]
    public void Wins_and_losses_against_a_boss_are_kept_after_a_restart()
    {
        Assert.Equal(0, MGBossController.GetBossWins("B1"));
        MGBossController.AddBossLosses("B1", 2);
        MGBossController.AddBossWins("B1", 1);
        World.Tick();
        Assert.Equal("""{"B1":{"wins":1,"losses":2}}""", MGEncryptedData.GetString("BossWinLoss"));
        TestProfile.Restart();
        Assert.Equal((1, 2), (MGBossController.GetBossWins("B1"), MGBossController.GetBossLosses("B1")));
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(0, 1, 1)]
    [InlineData(1, 2, 0)]
    // Modes in which one ship is chosen for the whole run, or many players share the boss.
    [InlineData(0, 1, 0, GamePlayMode.BossRush)]
    [InlineData(0, 1, 0, GamePlayMode.Survival)]
    [InlineData(0, 1, 0, GamePlayMode.UniverseX)]
    [InlineData(0, 1, 0, GamePlayMode.BossWorld)]
    [InlineData(0, 1, 0, GamePlayMode.ClanBoss)]
    public void Player_who_has_lost_to_a_boss_and_never_beaten_it_is_lent_a_ship(
        int wins,
        int losses,
        int ships,
        GamePlayMode mode = GamePlayMode.Campaign
    )
    {
        TinyBoss tiny = new(
            [1],
            boss =>
            {
                GameManager.Instance.Mode = BattleMode.All.First(one => one.Id == mode);
                boss.bossId = "B1";
                boss.shipDropOnRematch = [ShipIndex.Ship5, 0];
                MGBossController.AddBossWins("B1", wins);
                MGBossController.AddBossLosses("B1", losses);
            }
        );
        TestShip.Run(1);
        int type = BonusController.TypeOfShip(5);
        Assert.Equal(ships, GameObject.FindAll<BonusController>().Count(pickup => pickup.type == type));
        TestShip.Run(2);
        Assert.Equal(1, Time.Scale);
        Assert.Equal("B1", tiny.Ship.Battle.recordBossId);
    }

    [Theory]
    [InlineData(1, 6)]
    [InlineData(6, 8)]
    public void Lent_ship_differs_from_the_current_one_and_has_the_skin_that_the_player_selected_for_it(
        int flown,
        int lent
    )
    {
        TestShip ship = new(flown);
        ship.Battle.Mode = BattleMode.Campaign;
        ItemManager.SkinOf(lent) = 2;
        GameStart.Register();
        MGBossController.AddBossLosses("B1", 1);
        Templates.Create(BossBook.WaveOf(1, 1));
        TestShip.Run(3);
        GameObject.FindAll<BonusController>().Single(pickup => pickup.type == lent - 1).ApplyBonus();
        Assert.Equal((lent - 1, 2), (ship.Controller.typeBull, ItemManager.SkinOf(lent)));
    }

    /// <summary>The fight starts with two bosses, and a stronger one replaces the survivor.</summary>
    [Fact]
    public void Fight_against_a_boss_pair_lends_only_one_ship()
    {
        const int Pair = 43;
        TestShip ship = new(1);
        ship.Battle.Mode = BattleMode.Campaign;
        GameStart.Register();
        MGBossController.AddBossLosses("B" + Pair, 1);
        Templates.Create(BossBook.WaveOf(Pair, 1));
        TestShip.Run(3);
        LentShips().Single().ApplyBonus();
        MGBossController[] pair = [.. MGBossController.instances];
        pair[0].ForceKill();
        TestShip.Run(3);
        Assert.True(Assert.Single(MGBossController.instances.Except(pair)).isGriefing);
        Assert.Empty(LentShips());
        // Enemies that die with a boss may drop other pickups.
        static IEnumerable<BonusController> LentShips() =>
            GameObject.FindAll<BonusController>().Where(static pickup => BonusController.IsAnyShip(pickup.type));
    }

    [Fact]
    public void Skin_of_a_lent_ship_is_reset_after_the_battle()
    {
        const int Lent = 5;
        TestBattle.Begin(5);
        BonusController pickup = Pools.Spawn<BonusController>("Bonus");
        pickup.SetType(BonusController.SHIP_10_INDEX, Lent);
        pickup.ApplyBonus();
        Assert.Equal(Lent, ItemManager.SkinOf(10));
        Scenes.Load("Level");
        TestShip.Run(1);
        Assert.Equal(0, ItemManager.SkinOf(10));
    }
}
