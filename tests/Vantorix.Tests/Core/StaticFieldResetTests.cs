namespace Vantorix.Tests;

public class StaticFieldResetTests
{
    [Fact]
    public void Restart_forgets_what_the_last_battle_has_stored_for_each_ship()
    {
        const int Ship = 3;
        BattleSkins.GetSkinRef(Ship) = BattleEquipment.EvolveStages[Ship] = DropCounters.ShipDropCounts[Ship] = 1;
        TestProfile.CreatePlayer();
        Assert.Equal(
            (0, 0, 0),
            (BattleSkins.GetSkinRef(Ship), BattleEquipment.EvolveStages[Ship], DropCounters.ShipDropCounts[Ship])
        );
    }

    [Fact]
    public void Restart_forgets_the_world_boss_and_the_friends_of_the_last_player()
    {
        SharedBossStatus.Boss = new();
        SocialData.FollowedPlayers.Add(new("ann", "Ann", 1));
        TestProfile.CreatePlayer();
        Assert.Null(SharedBossStatus.Boss);
        Assert.Empty(SocialData.FollowedPlayers);
    }
}
