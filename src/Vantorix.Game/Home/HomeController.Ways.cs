namespace Vantorix.Game;

// The buttons of the ways: which of them stand there now.
public partial class HomeController
{
    const float SecondsBetweenLooks = 0.5f;

    public Transform? waysTop, waysMiddle, waysBottom, waysLeft, waysRight;

    /// <summary>Leads to what finds no room.</summary>
    public Button? btnMore;
    public GameObject? dotOfMore;

    readonly List<HomeWayButton> buttons = [];

    /// <summary>Where the player has just been, of each place: he finds its button where he has pressed it, also when it had led him to another scene.</summary>
    static readonly Dictionary<HomePlace, HomeWay> LastPressed = [];

    static HomeController() => World.OnReset(LastPressed.Clear);

    /// <summary>Open ways without a button of their own at the moment.</summary>
    public IEnumerable<HomeWay> HiddenWays =>
        buttons.Where(static button => !button.GameObject.ActiveSelf && button.Way.IsThere).Select(static button => button.Way);

    public HomeWayButton? ButtonOf(HomeWay way) => buttons.Find(button => button.Way == way);

    void BuildWays()
    {
        (HomePlace Place, Transform? Parent, string Template)[] places =
        [
            (HomePlace.Top, waysTop, "UI/HomeTopButton"), (HomePlace.Middle, waysMiddle, "UI/HomeMiddleButton"), (HomePlace.Bottom, waysBottom, "UI/HomeBottomButton"),
            (HomePlace.Left, waysLeft, "UI/HomeSideButton"), (HomePlace.Right, waysRight, "UI/HomeSideButton"),
        ];
        foreach ((HomePlace place, Transform? parent, string template) in places)
        {
            foreach (HomeWay way in HomeWays.All.Where(way => way.Place == place))
            {
                if (parent == null)
                    continue;
                HomeWayButton button = HomeWayButton.Create(way, template, parent);
                button.Get<Button>()!.OnClick.Set(() =>
                {
                    LastPressed[way.Place] = way;
                    way.Go();
                });
                buttons.Add(button);
            }
        }
        btnMore?.OnClick.Set(static () => UIHomeMore.Instance.Show());
        ArrangeWays();
        foreach ((_, Transform? parent, _) in places)
            parent?.GameObject.Get<LayoutGroup>()?.RebuildNow();
        InvokeRepeating(nameof(ShowWays), SecondsBetweenLooks, SecondsBetweenLooks, unscaled: true);
    }

    /// <summary>Whoever cannot wait for the next look calls this. No button gives way to another one under a hand that is coming for it.</summary>
    public void ShowWays()
    {
        if (Input.IsAtRest || IsCovered)
            ArrangeWays();
        else
            buttons.FindAll(static button => button.GameObject.ActiveSelf).ForEach(static button => button.Show(true));
    }

    /// <summary>No hand is coming for what lies below: when that is open again, what was taken is gone.</summary>
    static bool IsCovered => PopupManager.Instance.popupStacks.Exists(static popup => popup.IsShowed) || UIRewardAll.hasInstance && UIRewardAll.instance.IsOpen;

    void ArrangeWays()
    {
        foreach (IGrouping<HomePlace, HomeWayButton> place in buttons.GroupBy(static button => button.Way.Place))
        {
            // Where something waits goes first, in its usual order.
            HomeWayButton[] there = [.. place.Where(static button => button.Way.IsThere)];
            HashSet<HomeWayButton> shown = [.. there.OrderByDescending(button => button.Way == LastPressed.GetValueOrDefault(place.Key) && button.GameObject.ActiveSelf)
                .ThenByDescending(static button => button.Way.Urgency).Take(HomeWays.RoomOf(place.Key))];
            // Whoever comes stands where one has gone: no other button moves from under the player's hand.
            HomeWayButton[] gone = [.. place.Where(button => button.GameObject.ActiveSelf && button.Way.IsOpen && !shown.Contains(button))];
            foreach ((HomeWayButton old, HomeWayButton next) in gone.Zip(place.Where(button => !button.GameObject.ActiveSelf && shown.Contains(button)).ToArray()))
                (old.Transform.SiblingIndex, next.Transform.SiblingIndex) = (next.Transform.SiblingIndex, old.Transform.SiblingIndex);
            foreach (HomeWayButton button in place)
                button.Show(shown.Contains(button));
            // The next one in the bar is a promise.
            if (place.Key == HomePlace.Bottom && shown.Count < HomeWays.RoomOf(place.Key))
                place.FirstOrDefault(static button => !button.Way.IsOpen)?.Show(true);
        }
        btnMore?.GameObject.SetActive(HiddenWays.Any());
        dotOfMore?.SetActive(HiddenWays.Any(static way => way.Calls));
    }
}
