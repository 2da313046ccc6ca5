/*
 * Tests the help that a player gets against a boss that has beaten him. BossFightRecords keeps
 * wins and losses under a record name such as "B1", and RematchHelp decides from them whether a
 * pickup of another ship appears in the fight. One test covers the counts and their storage, one
 * the rule for lending with a TinyBoss, and two use real boss waves and collect the pickup. The
 * tests with a boss write the records before the boss becomes active.
 */
namespace Vantorix.Tests;

public class RematchTests : GameTest
{
    [Fact]
    public void Wins_and_losses_against_a_boss_are_kept_after_a_restart_but_not_after_a_reset()
    {
        Assert.Equal(0, BossFightRecords.GetWins("B1"));
        BossFightRecords.AddLosses("B1", 2);
        BossFightRecords.AddWins("B1", 1);
        World.RunFrame();
        Assert.Equal("""{"B1":{"wins":1,"losses":2}}""", SaveData.GetString("BossWinLoss"));
        TestProfile.Restart();
        Assert.Equal((1, 2), (BossFightRecords.GetWins("B1"), BossFightRecords.GetLosses("B1")));
        BossFightRecords.Reset();
        Assert.Equal((0, 0), (BossFightRecords.GetWins("B1"), BossFightRecords.GetLosses("B1")));
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(0, 1, 1)]
    [InlineData(1, 2, 0)]
    // Modes in which one ship is chosen for the whole run, or many players share the boss.
    [InlineData(0, 1, 0, BattleModeId.BossRush)]
    [InlineData(0, 1, 0, BattleModeId.Survival)]
    [InlineData(0, 1, 0, BattleModeId.UniverseX)]
    [InlineData(0, 1, 0, BattleModeId.BossWorld)]
    [InlineData(0, 1, 0, BattleModeId.ClanBoss)]
    public void Player_who_has_lost_to_a_boss_and_never_beaten_it_is_lent_a_ship(
        int wins,
        int losses,
        int ships,
        BattleModeId mode = BattleModeId.Campaign
    )
    {
        // TinyBoss runs this callback while the boss is still inactive, so mode, record name and
        // counts are in place before the fight begins. The counts follow AddTo, so the help has to
        // read them later than that.
        TinyBoss tiny = new(
            [1],
            boss =>
            {
                BattleManager.Instance.Mode = BattleMode.All.First(one => one.Id == mode);
                boss.BossId = "B1";
                RematchHelp.AddTo(boss, new RematchShip(5, Skin: 0));
                BossFightRecords.AddWins("B1", wins);
                BossFightRecords.AddLosses("B1", losses);
            }
        );
        Run(1);
        int type = Pickup.GetTypeForShip(5);
        Assert.Equal(ships, GameObject.FindAll<Pickup>().Count(pickup => pickup.Type == type));
        Run(2);
        Assert.Equal(1, Time.Speed);
        Assert.Equal("B1", tiny.Ship.Battle.Boss.RecordId);
    }

    [Theory]
    [InlineData(1, 6)]
    [InlineData(6, 8)]
    public void Lent_ship_differs_from_the_current_one_and_has_the_skin_that_the_player_selected_for_it(
        int flown,
        int lent
    )
    {
        // With ship 1 flown, ship 6 is expected. With ship 6 flown that would be no change, so
        // ship 8 is expected instead.
        TestShip ship = new(flown);
        BattleSkins.SetSkin(lent, 2);
        BossFightRecords.AddLosses("B1", 1);
        Templates.Create(BossCatalog.GetWavePath(1, 1));
        Run(3);
        // Single also fails if the same ship is offered twice.
        GameObject.FindAll<Pickup>().Single(pickup => pickup.Type == Pickup.GetTypeForShip(lent)).Collect();
        Assert.Equal((lent, 2), (ship.Controller.CurrentShip, BattleSkins.GetSkin(lent)));
    }

    /// <summary>The fight starts with two bosses, and a stronger one replaces the survivor.</summary>
    [Fact]
    public void Fight_against_a_boss_pair_lends_only_one_ship()
    {
        const int Pair = 43;
        TestShip ship = new(1);
        BossFightRecords.AddLosses("B" + Pair, 1);
        Templates.Create(BossCatalog.GetWavePath(Pair, 1));
        Run(3);
        LentShips().Single().Collect();
        // The copy is taken before the kill, so that Except(pair) below leaves just the boss that
        // has joined since.
        BossController[] pair = [.. BossController.AllBosses];
        pair[0].KillWithoutAnimation();
        Run(3);
        Assert.True(Assert.Single(BossController.AllBosses.Except(pair)).Get<BossGrief>()!.HasBegun);
        Assert.Empty(LentShips());
        // Enemies that die with a boss may drop other pickups.
        static IEnumerable<Pickup> LentShips() =>
            GameObject.FindAll<Pickup>().Where(static pickup => Pickup.IsShip(pickup.Type));
    }
}
