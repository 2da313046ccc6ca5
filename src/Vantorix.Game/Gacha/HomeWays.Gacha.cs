namespace Vantorix.Game;

public static partial class HomeWays
{
    public static readonly HomeWay Spin = new("btn_spin", "icons/wheel", HomePlace.Left, 10)
    {
        Level = 8,
        Introduced = 19,
        IsBuilt = static () => !Unbuilt.Is<SpinController>(),
        Open = static () =>
        {
            HomeController.Instance.CheckShowAvatar(false);
            SpinController.Show();
        },
    };
}
