namespace Vantorix.Game;

// The buttons of the home screen: which of them are shown.
public partial class HomeController
{
    const float RefreshInterval = 0.5f;

    public Transform? waysTop,
        waysMiddle,
        waysBottom,
        waysLeft,
        waysRight;

    /// <summary>Opens the list of entries for which there is no room.</summary>
    public Button? btnMore;
    public GameObject? dotOfMore;

    readonly List<HomeEntryButton> buttons = [];

    /// <summary>
    /// The last pressed button of each area. It stays visible, so that the player finds it again after returning from
    /// another scene.
    /// </summary>
    static readonly Dictionary<HomePlace, HomeEntry> LastPressed = [];

    static HomeController() => World.OnReset(LastPressed.Clear);

    /// <summary>Available entries without a visible button.</summary>
    public IEnumerable<HomeEntry> HiddenEntries =>
        buttons
            .Where(static button => !button.GameObject.ActiveSelf && button.Entry.IsAvailable)
            .Select(static button => button.Entry);

    public HomeEntryButton? ButtonOf(HomeEntry way) => buttons.Find(button => button.Entry == way);

    void CreateEntryButtons()
    {
        (HomePlace Place, Transform? Parent, string Template)[] places =
        [
            (HomePlace.Top, waysTop, "UI/HomeTopButton"),
            (HomePlace.Middle, waysMiddle, "UI/HomeMiddleButton"),
            (HomePlace.Bottom, waysBottom, "UI/HomeBottomButton"),
            (HomePlace.Left, waysLeft, "UI/HomeSideButton"),
            (HomePlace.Right, waysRight, "UI/HomeSideButton"),
        ];
        foreach ((HomePlace place, Transform? parent, string template) in places)
        {
            foreach (HomeEntry way in HomeEntries.All.Where(way => way.Place == place))
            {
                if (parent == null)
                    continue;
                HomeEntryButton button = HomeEntryButton.Create(way, template, parent);
                button
                    .Get<Button>()!
                    .OnClick.Set(() =>
                    {
                        LastPressed[way.Place] = way;
                        way.Go();
                    });
                buttons.Add(button);
            }
        }
        btnMore?.OnClick.Set(static () => UIHomeMore.Instance.Show());
        ArrangeEntries();
        foreach ((_, Transform? parent, _) in places)
            parent?.GameObject.Get<LayoutGroup>()?.RebuildNow();
        InvokeRepeating(nameof(RefreshEntries), RefreshInterval, RefreshInterval, unscaled: true);
    }

    /// <summary>
    /// Updates the buttons at once, without waiting for the next regular check. During input no button is replaced, so
    /// that the player does not press the wrong one.
    /// </summary>
    public void RefreshEntries()
    {
        if (Input.IsIdle || IsCovered)
            ArrangeEntries();
        else
            buttons.FindAll(static button => button.GameObject.ActiveSelf).ForEach(static button => button.Show(true));
    }

    /// <summary>
    /// Whether something covers the buttons, so that they can be rearranged without the risk of a wrong press.
    /// </summary>
    static bool IsCovered =>
        PopupManager.Instance.popupStacks.Exists(static popup => popup.IsShowed)
        || UIRewardAll.hasInstance && UIRewardAll.instance.IsOpen;

    void ArrangeEntries()
    {
        foreach (IGrouping<HomePlace, HomeEntryButton> place in buttons.GroupBy(static button => button.Entry.Place))
        {
            // After the last pressed entry, those with news go first.
            HomeEntryButton[] there = [.. place.Where(static button => button.Entry.IsAvailable)];
            HashSet<HomeEntryButton> shown =
            [
                .. there
                    .OrderByDescending(button =>
                        button.Entry == LastPressed.GetValueOrDefault(place.Key) && button.GameObject.ActiveSelf
                    )
                    .ThenByDescending(static button => button.Entry.Urgency)
                    .Take(HomeEntries.MaxButtons(place.Key)),
            ];
            // A new button reuses the slot of a removed one, so that no button moves while the player is about to press
            // it.
            HomeEntryButton[] gone =
            [
                .. place.Where(button =>
                    button.GameObject.ActiveSelf && button.Entry.IsOpen && !shown.Contains(button)
                ),
            ];
            foreach (
                (HomeEntryButton old, HomeEntryButton next) in gone.Zip(
                    place.Where(button => !button.GameObject.ActiveSelf && shown.Contains(button)).ToArray()
                )
            )
                (old.Transform.SiblingIndex, next.Transform.SiblingIndex) = (
                    next.Transform.SiblingIndex,
                    old.Transform.SiblingIndex
                );
            foreach (HomeEntryButton button in place)
                button.Show(shown.Contains(button));
            // A free slot in the bottom bar shows the next entry to be unlocked.
            if (place.Key == HomePlace.Bottom && shown.Count < HomeEntries.MaxButtons(place.Key))
                place.FirstOrDefault(static button => !button.Entry.IsOpen)?.Show(true);
        }
        btnMore?.GameObject.SetActive(HiddenEntries.Any());
        dotOfMore?.SetActive(HiddenEntries.Any(static way => way.HasRedDot));
    }
}
