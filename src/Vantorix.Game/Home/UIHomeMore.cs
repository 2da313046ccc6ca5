namespace Vantorix.Game;

/// <summary>The ways for which the home screen has no room.</summary>
public sealed class UIHomeMore : SingletonPopup<UIHomeMore>
{
    public Transform list = null!;

    protected override void Start()
    {
        base.Start();
        foreach (HomeWay way in HomeController.Instance.HiddenWays)
        {
            HomeWayButton button = HomeWayButton.Create(way, "UI/HomeSideButton", list);
            button.Show(true);
            button.Get<Button>()!.OnClick.Set(() => Hide(way.Go));
        }
    }

    public void ClickClose() => Hide();
}
