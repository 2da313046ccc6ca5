using System.Reflection;

namespace Vantorix.Tests;

public class StaticFieldResetTests
{
    [Fact]
    public void Restart_forgets_what_the_last_battle_has_stored_for_each_ship()
    {
        const int Ship = 3;
        BattleSkins.SetSkin(Ship, 1);
        BattleEquipment.EvolveStages[Ship] = BattleDrops.ShipDropCounts[Ship] = 1;
        BattleDrops.OwnedMergedShips.Add(Ship);
        TestProfile.CreatePlayer();
        Assert.Equal(
            (0, 0, 0),
            (BattleSkins.GetSkin(Ship), BattleEquipment.EvolveStages[Ship], BattleDrops.ShipDropCounts[Ship])
        );
        Assert.Empty(BattleDrops.OwnedMergedShips);
    }

    [Fact]
    public void Restart_forgets_the_world_boss_and_the_friends_of_the_last_player()
    {
        WorldBossStatus.Boss = new();
        SocialData.FollowedPlayers.Add(new("ann", "Ann", 1));
        TestProfile.CreatePlayer();
        Assert.Null(WorldBossStatus.Boss);
        Assert.Empty(SocialData.FollowedPlayers);
    }

    /// <summary>A listener that stays acts once more in each further battle.</summary>
    [Fact]
    public void Battles_leave_no_listeners_behind()
    {
        TestBattle.Begin();
        VisitAllModes();
        string before = DescribeListeners();
        VisitAllModes();
        Assert.Equal(before, DescribeListeners());

        static void VisitAllModes()
        {
            foreach (string scene in BattleMode.All.Select(static mode => mode.Scene).Distinct())
            {
                Scenes.Load(scene);
                TestShip.Run(1);
            }
            Scenes.Load("Home");
            TestShip.Run(1);
        }
    }

    /// <summary>Returns the number of listeners of each static event.</summary>
    static string DescribeListeners() =>
        string.Join(
            '\n',
            typeof(BattleManager)
                .Assembly.GetTypes()
                .SelectMany(static type => type.GetEvents(BindingFlags.Static | BindingFlags.Public))
                .Select(static raised =>
                {
                    FieldInfo listeners = raised.DeclaringType!.GetField(
                        raised.Name,
                        BindingFlags.Static | BindingFlags.NonPublic
                    )!;
                    int count = (listeners.GetValue(null) as Delegate)?.GetInvocationList().Length ?? 0;
                    return $"{raised.DeclaringType.Name}.{raised.Name} {count}";
                })
        );
}
