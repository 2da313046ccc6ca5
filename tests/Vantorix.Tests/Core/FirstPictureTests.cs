/*
 * Compares the graphics of a page in the frame in which a press opens it with those two frames
 * later. Pages holds the scene, the preparation, the press and the way to find each page, and Read
 * turns its active graphics into lines with path, content and color.
 */
namespace Vantorix.Tests;

public sealed class FirstPictureTests : IDisposable
{
    const int Level = 100;

    static readonly Dictionary<string, (string Scene, Action? Before, Action Press, Func<Component> Page)> Pages = new()
    {
        ["chests"] = ("Home", SpinController.Show, static () => SpinController.Instance.tabChest.button.Click(), static () => SpinController.Instance.chests),
        ["tech"] = ("Card", null, static () => GameObject.FindFirst<TechTalentCanvas>()!.techBtn.Click(), static () => GameObject.FindFirst<UITech>()!),
        ["talents of the roguelite"] = ("UniverseXHome", null, static () => GameObject.FindFirst<UIUniverseX>()!.tabs[UIUniverseX.Talent].button.Click(), static () => GameObject.FindFirst<UIUniverseXTalent>()!),
        ["shop of the roguelite"] = ("UniverseXHome", null, static () => GameObject.FindFirst<UIUniverseX>()!.ClickShop(), static () => GameObject.FindFirst<UIWatchAds>()!),
    };

    public static TheoryData<string> Names => [.. Pages.Keys];

    /// <summary>
    /// The handler is static and would outlive the test, which replaces it. The test framework
    /// calls this after each case.
    /// </summary>
    public void Dispose() => Outside.Notify = null;

    /// <summary>A press switches it on in the middle of a frame: it is drawn before anything in it starts.</summary>
    [Theory, MemberData(nameof(Names))]
    public void A_page_shows_the_same_in_its_first_picture_as_in_the_next(string name)
    {
        (string scene, Action? before, Action press, Func<Component> page) = Pages[name];
        TestProfile.Begin();
        TypicalPlayers.Become(Level);
        Outside.Notify = static _ => { };
        Scenes.Load(scene);
        TestShip.Run(1);
        before?.Invoke();
        TestShip.Run(1);
        // Runs the press within the next tick and not between two ticks, which is the situation
        // under test.
        PopupManager.Instance.Invoke(press, 0);
        World.Tick();
        string[] first = Read();
        World.Tick();
        World.Tick();
        // Guards against a comparison of two empty lists.
        Assert.NotEmpty(first);
        Assert.Equal(Read(), first);

        string[] Read() => [.. page().GameObject.GetAllInChildren<Graphic>().Where(static shown => shown.IsActiveAndEnabled)
            .Select(static shown => $"{shown.Transform.Path()}: {(shown is Text text ? text.Value : (shown as Image)?.Sprite?.Name)} {shown.Color}")];
    }
}
