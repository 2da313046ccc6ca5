namespace Vantorix.Tests;

/// <summary>
/// Shots and equipment of the ship come from pools. They must look the same whether their objects are new or have been
/// used before.
/// </summary>
public sealed class ReusedEquipmentTests : GameTest
{
    const int SkinWithAbility = 4;
    const float UseSeconds = 5;

    static readonly Dictionary<string, Action<TestShip>> Equipment = new()
    {
        ["point defence"] = static ship =>
        {
            for (int i = 0; i < 10; i++)
                PatternField.AddBullet(BulletLooks.Find("orb@red")!, ship.State.Transform.Position + Vector2.One, 0);
            PointDefence.Activate(ship.State.Transform, UseSeconds - 1);
        },
        ["ice column"] = static _ => IceColumn.Activate(0),
        ["flame column"] = static _ => FlameColumn.Activate(0, 100),
        ["orbital shields"] = static ship =>
        {
            OrbitalShields.Activate(ship.Controller.Transform, 3);
            ship.State.CallLater(OrbitalShields.Stop, UseSeconds - 1);
        },
        ["piercing laser"] = static ship =>
        {
            PiercingLaser.Fire(0.01f);
            ship.State.CallLater(PiercingLaser.Stop, UseSeconds - 1);
        },
        ["missile barrage"] = static ship => MissileBarrage.Fire(ship.Controller, 100, 10),
    };

    public static TheoryData<string> EquipmentNames => [.. Equipment.Keys];

    public static TheoryData<int, bool> Ships
    {
        get
        {
            TheoryData<int, bool> ships = [];
            for (int ship = 1; ship <= GameNumbers.ShipCount; ship++)
            {
                ships.Add(ship, false);
                ships.Add(ship, true);
            }
            return ships;
        }
    }

    [Theory]
    [MemberData(nameof(EquipmentNames))]
    public void Equipment_looks_like_new_when_it_is_used_again(string name) =>
        AssertLooksLikeNew(() =>
        {
            TestShip ship = TestShip.CreateIdle();
            for (int x = -2; x <= 2; x++)
                TestBattle.AddEnemy(new Vector2(x, 3), 1e6f);
            return () => Equipment[name](ship);
        });

    [Theory]
    [MemberData(nameof(Ships))]
    public void Shots_of_evolved_and_super_ships_look_like_new_the_next_time(int ship, bool isSuper) =>
        AssertLooksLikeNew(() =>
        {
            TestProfile.CreatePlayer();
            GameRandom.Seed(1);
            BattleEquipment.EvolveStages[ship] = 3;
            BattleSkins.SetSkin(ship, SkinWithAbility);
            TestBattle.Begin(scene: "ShipTest");
            PlayerShip.Instance.ChangeShipAndLimitPower(ship);
            DronePickup.AddDroneBesideShip(ship % GameNumbers.DroneCount + 1);
            PlayerShip.Instance.Evolution.DurationFactor = 0.3f;
            return isSuper
                ? static () => PlayerController.Instance.SuperMode.Start(secondsPassed: 0)
                : static () => PlayerShip.Instance.Evolution.Start(forced: false);
        });

    /// <param name="prepare">Starts a battle, and returns what uses the equipment.</param>
    static void AssertLooksLikeNew(Func<Action> prepare)
    {
        // Only a difference that remains counts: while the compiler still optimises the code, last digits can change.
        if (FindDifference(prepare) != null && FindDifference(prepare) is { } difference)
            Assert.Fail(difference);
    }

    /// <summary>Describes the first lasting difference between new and reused objects; null if there is none.</summary>
    static string? FindDifference(Func<Action> prepare)
    {
        // The order of updates depends on the pools, so something may disappear slightly earlier or later.
        const int MaxDifferentFrames = 4;
        List<string> created = Watch(prepare, isReuseEnabled: false);
        List<string> reused = Watch(prepare, isReuseEnabled: true);
        Assert.True(created.Distinct().Count() > 1);
        int differentFrames = 0;
        for (int frame = 0; frame < created.Count; frame++)
        {
            differentFrames = created[frame] == reused[frame] ? 0 : differentFrames + 1;
            if (differentFrames > MaxDifferentFrames)
                return $"{frame * Time.FrameSeconds:0.0} s: {reused[frame]}, but {created[frame]} with new objects";
        }
        return null;
    }

    /// <summary>Uses the equipment three times, and describes each frame.</summary>
    static List<string> Watch(Func<Action> prepare, bool isReuseEnabled)
    {
        Pools.IsReuseEnabled = isReuseEnabled;
        Action use = prepare();
        List<string> frames = [];
        for (int i = 0; i < 3; i++)
        {
            use();
            frames.AddRange(DescribeFrames());
        }
        return frames;
    }

    /// <summary>Describes what is on the field in each frame of some seconds.</summary>
    static IEnumerable<string> DescribeFrames()
    {
        for (int frame = 0; frame < UseSeconds / Time.FrameSeconds; frame++)
        {
            // Some effects draw random numbers when they are created. This must not change what follows.
            GameRandom.Seed(frame);
            World.RunFrame();
            int pictures = GameObject.FindAll<Renderer>().Count(static shown => shown.IsVisible);
            int corners = GameObject
                .FindAll<LineRenderer>()
                .Where(static line => line.IsVisible)
                .Sum(static line => line.Points.Count);
            yield return $"{pictures} pictures, {corners} corners of lines";
        }
    }
}
