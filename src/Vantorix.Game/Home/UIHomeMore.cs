namespace Vantorix.Game;

/// <summary>The entries for which the home screen has no room.</summary>
public sealed class UIHomeMore : SingletonPopup<UIHomeMore>
{
    const int Columns = 4;
    const float Frame = 132, Row = 138, SecondsBetweenLooks = 0.5f;

    public Transform list = null!;
    public UIRect frame = null!;

    readonly List<HomeWayButton> buttons = [];

    protected override void Start()
    {
        base.Start();
        HomeWay[] hidden = [.. HomeController.Instance.HiddenWays.OrderByDescending(static way => way.Calls).ThenByDescending(static way => way.Urgency)];
        frame.SizeDelta = frame.SizeDelta with { Y = Frame + Row * ((hidden.Length + Columns - 1) / Columns) };
        foreach (HomeWay way in hidden)
        {
            HomeWayButton button = HomeWayButton.Create(way, "UI/HomeSideButton", list);
            button.Get<Button>()!.OnClick.Set(() => HideFor(way.Go, static () => Instance.Show()));
            buttons.Add(button);
        }
        ShowWays();
        InvokeRepeating(nameof(ShowWays), SecondsBetweenLooks, SecondsBetweenLooks, unscaled: true);
    }

    /// <summary>Refreshes the buttons, since some of them show the time left.</summary>
    void ShowWays() => buttons.ForEach(static button => button.Show(true));

    public void ClickClose() => Hide();
}
