/*
 * Describes the home screen's way into SpinController; palette, news and event note are callbacks,
 * worked out when called, and the note stays empty unless the spin event is on.
 */
namespace Vantorix.Game;

public static partial class HomeWays
{
    public static readonly HomeWay Spin = new("gacha_title", "icons/wheel", HomePlace.Left, 10)
    {
        Level = SpinController.FirstLevel,
        Introduced = 19,
        Palette = static () => SpinController.Palette,
        News = static () => SpinController.Waiting,
        Note = static () => ItemManager.isSpinEvent ? EventTime.Text(TimeSpan.FromSeconds(ItemManager.timeSpinEvent)) : "",
        Open = static () =>
        {
            HomeController.Instance.CheckShowAvatar(false);
            SpinController.Show();
        },
    };
}
