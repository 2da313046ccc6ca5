/*
 * Checks that a page looks right from the very first frame after a click opens it. Pages describes
 * for each case the scene, an optional preparation, the click and how to find the page. The test
 * brings the scene to rest, clicks within a frame, and compares what Read returns right after that
 * frame with what it returns a little later.
 */
namespace Vantorix.Tests;

public sealed class FirstFrameTests : GameTest
{
    const int Level = 100;

    static readonly Dictionary<string, (string Scene, Action? Before, Action Press, Func<Component> Page)> Pages = new()
    {
        ["chests"] = (
            "Home",
            GachaPopup.Show,
            static () => GachaPopup.Instance.ChestTab.Button.Click(),
            static () => GachaPopup.Instance.ChestPage
        ),
        ["tech"] = (
            "Talent",
            null,
            static () => GameObject.FindFirst<TalentScreenTabs>()!.TechTabButton.Click(),
            static () => GameObject.FindFirst<TechTreeView>()!
        ),
        ["chapters of the roguelite"] = (
            "UniverseXHub",
            ReturnToTalents,
            static () => GameObject.FindFirst<UniverseXHubScreen>()!.Tabs[UniverseXHubScreen.ChapterTab].Button.Click(),
            static () => GameObject.FindFirst<UniverseXChapterTab>()!
        ),
        ["talents of the roguelite"] = (
            "UniverseXHub",
            null,
            static () => GameObject.FindFirst<UniverseXHubScreen>()!.Tabs[UniverseXHubScreen.TalentTab].Button.Click(),
            static () => GameObject.FindFirst<UniverseXTalentTab>()!
        ),
        ["shop of the roguelite"] = (
            "UniverseXHub",
            null,
            static () => GameObject.FindFirst<UniverseXHubScreen>()!.ClickShop(),
            static () => GameObject.FindFirst<UniverseXShopPanel>()!
        ),
    };

    /// <summary>
    /// Passes only the keys, so that a failure names its page. The test looks up the delegates in
    /// Pages.
    /// </summary>
    public static TheoryData<string> Names => [.. Pages.Keys];

    /// <summary>Opens the talent tab of the roguelite hub, as after a run of an advanced player.</summary>
    static void ReturnToTalents()
    {
        for (int chapter = 1; chapter <= 5; chapter++)
            UniverseXManager.Instance.SetHighestWave(UniverseXWaves.WaveCount, chapter);
        // Has to be set before the scene loads. The hub then starts on the talents, so that the
        // click really switches to the chapters.
        UniverseXManager.Instance.TabToOpen = UniverseXHubScreen.TalentTab;
        Scenes.Load("UniverseXHub");
    }

    /// <summary>
    /// A click activates the page in the middle of a frame, so it is drawn once before its components start.
    /// </summary>
    [Theory, MemberData(nameof(Names))]
    public void Page_looks_the_same_in_its_first_frame_as_in_later_ones(string name)
    {
        (string scene, Action? before, Action press, Func<Component> page) = Pages[name];
        // Stop the clock, so that no countdown changes between the two frames.
        TestProfile.Begin(static () => new DateTime(2027, 2, 3, 12, 0, 0, DateTimeKind.Utc));
        TypicalPlayers.SetUpPlayer(Level);
        BackgroundNotifier.Notify = static _ => { };
        Scenes.Load(scene);
        Run(1);
        before?.Invoke();
        Run(1);
        // Queued instead of called directly, so that the click happens inside the next frame, like
        // that of a player.
        PopupManager.Instance.CallLater(press, 0);
        World.RunFrame();
        string[] first = Read();
        Run(0.1f);
        // Two empty lists would be equal, so this catches a page that shows nothing.
        Assert.NotEmpty(first);
        Assert.Equal(Read(), first);

        // Finds the page on each call, as it may not exist before the click. Scroll positions are
        // rounded to whole units, so tiny movements do not count, but a list that jumps does.
        string[] Read() =>
            [
                .. page()
                    .GameObject.GetAllInChildren<ScrollRect>()
                    .Select(static list => $"{list.Transform.GetPath()}: {list.Content!.AnchoredPosition.Y:0}"),
                .. page()
                    .GameObject.GetAllInChildren<UIGraphic>()
                    .Where(static shown => shown.IsActiveAndEnabled)
                    .Select(static shown =>
                        $"{shown.Transform.GetPath()}: {(shown is Text text ? text.Value : (shown as Image)?.Sprite?.Name)} {shown.Color}"
                    ),
            ];
    }
}
