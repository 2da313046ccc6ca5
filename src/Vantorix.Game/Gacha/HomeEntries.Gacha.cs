namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry Spin = new("gacha_title", "icons/wheel", HomePlace.Left, 10)
    {
        Level = SpinController.FirstLevel,
        AnnounceLevel = 19,
        Palette = static () => SpinController.Palette,
        NewsCount = static () => SpinController.Waiting,
        Note = static () =>
            ItemManager.isSpinEvent ? EventTime.Text(TimeSpan.FromSeconds(ItemManager.timeSpinEvent)) : "",
        Open = static () =>
        {
            HomeController.Instance.CheckShowAvatar(false);
            SpinController.Show();
        },
    };
}
