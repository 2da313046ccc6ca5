namespace Vantorix.Game;

// The buttons of the ways: which of them stand there now.
public partial class HomeController
{
    const float SecondsBetweenLooks = 0.5f;

    public Transform? waysMiddle, waysBottom, waysLeft, waysRight;

    /// <summary>Leads to what finds no room.</summary>
    public Button? btnMore;

    readonly List<HomeWayButton> buttons = [];

    /// <summary>Open ways without a button of their own at the moment.</summary>
    public List<HomeWay> HiddenWays { get; } = [];

    public HomeWayButton? ButtonOf(HomeWay way) => buttons.Find(button => button.Way == way);

    void BuildWays()
    {
        (HomePlace Place, Transform? Parent, string Template)[] places =
        [
            (HomePlace.Middle, waysMiddle, "UI/HomeMiddleButton"), (HomePlace.Bottom, waysBottom, "UI/HomeBottomButton"),
            (HomePlace.Left, waysLeft, "UI/HomeSideButton"), (HomePlace.Right, waysRight, "UI/HomeSideButton"),
        ];
        foreach ((HomePlace place, Transform? parent, string template) in places)
        {
            foreach (HomeWay way in HomeWays.All.Where(way => way.Place == place && way.Exists))
            {
                if (parent != null)
                    buttons.Add(HomeWayButton.Create(way, template, parent));
            }
        }
        btnMore?.OnClick.Set(static () => UIHomeMore.Instance.Show());
        ShowWays();
        foreach ((_, Transform? parent, _) in places)
            parent?.GameObject.Get<LayoutGroup>()?.RebuildNow();
        InvokeRepeating(nameof(ShowWays), SecondsBetweenLooks, SecondsBetweenLooks, unscaled: true);
    }

    /// <summary>Whoever cannot wait for the next look calls this.</summary>
    public void ShowWays()
    {
        HiddenWays.Clear();
        foreach (IGrouping<HomePlace, HomeWayButton> place in buttons.GroupBy(static button => button.Way.Place))
        {
            int room = HomeWays.RoomOf(place.Key);
            foreach (HomeWayButton button in place)
            {
                HomeWay way = button.Way;
                bool isThere = way.IsOpen && way.IsWanted(), isShown = isThere && (room > 0 || way.Calls);
                if (isShown)
                    room--;
                else if (isThere)
                    HiddenWays.Add(way);
                button.Show(isShown);
            }
            // The next one in the bar is a promise.
            if (place.Key == HomePlace.Bottom && room > 0)
                place.FirstOrDefault(static button => !button.Way.IsOpen)?.Show(true);
        }
        btnMore?.GameObject.SetActive(HiddenWays.Count > 0);
    }
}
