namespace Vantorix.Tests;

public sealed class ClosedWindowTests : IDisposable
{
    const int Far = 40;

    static readonly DateTime Noon = new(2026, 3, 10, 12, 0, 0, DateTimeKind.Utc);

    readonly Func<DateTime> usualClock = DeviceClock.Device;

    public ClosedWindowTests() => DeviceClock.Device = static () => Noon;

    public void Dispose() => DeviceClock.Device = usualClock;

    public static TheoryData<string> Decided => [.. BattleMode.All.Where(static mode => mode is { IsBuilt: true, IsEndless: false }).Select(static mode => mode.Scene)];

    /// <summary>What the result writes down is there at the next start, too, if the window was closed before it came.</summary>
    [Theory, MemberData(nameof(Decided))]
    public void Who_has_won_keeps_all_of_it_when_he_closes_the_window_before_the_result(string scene)
    {
        Dictionary<string, int> before = Begin(scene);
        GameManager.Instance.ClearField();
        TestShip.Run(7);
        Assert.Equal(BattleEnd.Won, GameManager.Instance.Ended);
        Dictionary<string, int> won = Stored();
        Assert.NotEqual(before, won);
        World.Quit();
        Assert.Equal(won, Stored());
        Begin(scene);
        GameManager.Instance.ClearField();
        TestShip.Run(2);
        World.Quit();
        TestProfile.Restart();
        Assert.Equal(won, Stored());
    }

    [Fact]
    public void A_stage_that_is_won_pays_whether_its_result_is_waited_for_or_not()
    {
        Begin("EndLess");
        GameManager.Instance.ShowEndLessStageWin();
        TestShip.Run(3);
        Dictionary<string, int> won = Stored();
        World.Quit();
        Assert.Equal(won, Stored());
        Begin("EndLess");
        GameManager.Instance.ShowEndLessStageWin();
        World.Quit();
        Assert.Equal(won, Stored());
    }

    [Theory]
    [InlineData("Level")]
    [InlineData("EndLess")]
    [InlineData("LevelHell")]
    [InlineData("BossRush")]
    [InlineData("LevelDailyChalenge")]
    public void A_window_that_is_closed_over_the_offer_of_a_life_has_said_no(string scene)
    {
        LoseShip(scene);
        UISaveMe.instance!.ClickSkip();
        TestShip.Run(1);
        Dictionary<string, int> declined = Stored();
        LoseShip(scene);
        World.Quit();
        Assert.Equal(declined, Stored());
    }

    static void LoseShip(string scene)
    {
        Begin(scene);
        LevelManager.Instance.coutWave = 6;
        GameManager.Instance.endlessLife = 0;
        Player.Instance.ClearInvulStatus();
        Player.Instance.Die(true);
        TestShip.Run(2);
        Assert.True(UIGameplay.instance!.isShowSaveMe);
    }

    /// <summary>He takes his time to fall apart.</summary>
    [Theory]
    [InlineData("BossCampaign")]
    [InlineData("ClanBossPlay")]
    public void A_boss_that_is_dying_is_beaten(string scene)
    {
        Begin(scene);
        TestShip.Run(8);
        foreach (MGBossController boss in MGBossController.instances.ToArray())
            boss.PlayDieAnim();
        TestShip.Run(0.5f);
        Assert.Equal((GameManager.State.Playing, BattleEnd.None), (GameManager.state, GameManager.Instance.Ended));
        World.Quit();
        Assert.Equal(BattleEnd.Won, GameManager.Instance.Ended);
    }

    static Dictionary<string, int> Begin(string scene)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        Rng.Seed(1);
        if (Array.Find(SideLevels.All, row => row.Scene == scene) is { } side)
        {
            side.Begin(1);
        }
        else
        {
            TypicalPlayers.Become(Far);
            (GameManager.levelScene, NewbieEventManager.bossRushLevel, NewbieEventManager.bossRushNum) = (Far, 1, 1);
            Scenes.Load(scene);
        }
        TestShip.Run(2);
        Player.Instance.SetInvul(60);
        TestShip.Run(2);
        return Stored();
    }

    /// <summary>All numbers of the player's data, plain and coded, but for whom he has met.</summary>
    static Dictionary<string, int> Stored() => MGEncryptedData.encData!.ints.Concat(MGEncryptedData.encData.strings.Select(static row => KeyValuePair.Create(row.Key, DecodeData.DecodeValue(row.Value))))
        .Where(static row => row.Value != 0 && !row.Key.StartsWith("KnowsGuest", StringComparison.Ordinal)).OrderBy(static row => row.Key, StringComparer.Ordinal).ToDictionary();
}
