namespace Vantorix.Tests;

public class ShotControlTests
{
    sealed class Counter : SkarvelBaseShot
    {
        public static readonly List<string> Fired = [];

        public override void ActualShot() => Fired.Add($"{Name}{Time.Frame / 60f:0.0}");
    }

    readonly SkarvelShotCtrl gun;

    public ShotControlTests()
    {
        World.Reset();
        Counter.Fired.Clear();
        gun = new GameObject("Gun").Add<SkarvelShotCtrl>();
        gun._StartOnCreate = false;
        gun._Loop = false;
        foreach ((string name, float delay) in new[] { ("a", 1f), ("b", 0f), ("c", 2f) })
            gun._ShotList.Add(
                new ShotInfo
                {
                    _ShotObj = new GameObject(name, parent: gun.Transform).Add<Counter>(),
                    _AfterDelay = delay,
                }
            );
    }

    public static TheoryData<string, Action<SkarvelShotCtrl>, string> Rhythms =>
        new()
        {
            { "once", _ => { }, "a0.0 b1.0 c1.0" },
            { "for ever", gun => gun._Loop = true, "a0.0 b1.0 c1.0 a3.0 b4.0 c4.0" },
            {
                "stretched by the enemy, shortened by its difficulty",
                gun => (gun.shotDelayMult, gun.shotDelayMultMult) = (3, 0.5f),
                "a0.0 b1.5 c1.5"
            },
            { "one delay for all", gun => gun.globalAfterDelay = 0.3f, "a0.0 b0.3 c0.6" },
            {
                "a missing shot keeps its time",
                gun => gun._ShotList[0]._ShotObj!.GameObject.SetActive(false),
                "b1.0 c1.0"
            },
            {
                "a second start while the first one waits",
                gun => (gun.startDelay, gun.GameObject.Name) = (0.5f, "twice"),
                "a0.5 b1.5 c1.5"
            },
        };

    [Theory]
    [MemberData(nameof(Rhythms))]
    public void Shots_are_fired_with_the_configured_delays(string what, Action<SkarvelShotCtrl> change, string wanted)
    {
        change(gun);
        gun.StartShotRoutine();
        if (gun.Name == "twice")
            gun.StartShotRoutine();
        TestShip.Run(5);
        Assert.True(wanted == string.Join(' ', Counter.Fired), $"{what}: {string.Join(' ', Counter.Fired)}");
    }

    [Fact]
    public void Shuffled_list_fires_every_shot_once_in_each_pass()
    {
        gun._AtRandom = true;
        gun._Loop = true;
        gun.StartShotRoutine();
        TestShip.Run(8.9f);
        string[] names = [.. Counter.Fired.Select(static shot => shot[..1])];
        for (int pass = 0; pass < 2; pass++)
            Assert.Equal(["a", "b", "c"], names.Skip(3 * pass).Take(3).Order());
    }

    [Fact]
    public void A_list_without_any_delay_never_fires()
    {
        gun._ShotList.ForEach(static entry => entry._AfterDelay = 0);
        gun.StartShotRoutine();
        Assert.Empty(Counter.Fired);
        Assert.False(gun._Shooting);
    }
}
