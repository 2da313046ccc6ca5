/*
 * Checks the ways offered by HomeController at several levels, and the single recommendation of a
 * mode by UIRecommendPlay. Both tests open the data and register the game before they set the
 * level.
 */
namespace Vantorix.Tests;

public class HomeWayTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(12)]
    [InlineData(25)]
    [InlineData(60)]
    [InlineData(180)]
    public void Whatever_is_open_can_be_reached_and_no_place_overflows(int level)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        ItemManager.InitInstance();
        ItemManager.BeginRun();
        DecodeData.Set(GAMESTATE.LEVEL, level);
        Scenes.Load("Home");
        World.Tick();
        World.Tick();
        HomeController home = GameObject.FindFirst<HomeController>()!;
        // Exactly one must hold: the way is listed as hidden, or its button is active.
        foreach (HomeWay way in HomeWays.All.Where(static way => way.Exists && way.IsOpen && way.IsWanted()))
            Assert.True(home.HiddenWays.Contains(way) != home.ButtonOf(way)!.GameObject.Active, way.Name);
        // Ways that call for attention do not count towards the room of their place.
        Assert.All(HomeWays.All.Where(way => home.ButtonOf(way) is { GameObject.Active: true } && !way.Calls).GroupBy(static way => way.Place),
            static place => Assert.True(place.Count() <= HomeWays.RoomOf(place.Key), place.Key.ToString()));
    }

    [Fact]
    public void A_mode_that_was_never_tried_is_recommended_once()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        DecodeData.Set(GAMESTATE.LEVEL, HomeWays.Events.Introduced);
        Assert.Null(UIRecommendPlay.Next());
        // Nothing is recommended at the level of introduction itself, but six levels later Events
        // is due, until Mark records it.
        DecodeData.Set(GAMESTATE.LEVEL, HomeWays.Events.Introduced + 6);
        Assert.Same(HomeWays.Events, UIRecommendPlay.Next());
        UIRecommendPlay.Mark(HomeWays.Events);
        Assert.NotSame(HomeWays.Events, UIRecommendPlay.Next());
    }
}
