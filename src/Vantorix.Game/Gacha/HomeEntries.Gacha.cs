/*
 * Describes the home screen's entry with callbacks instead of stored values, so colours, news
 * count and remaining event time are worked out at each call.
 */
namespace Vantorix.Game;

// The button for the lucky wheel, the chests and the matrix.
public static partial class HomeEntries
{
    public static readonly HomeEntry Spin = new("gacha_title", "icons/wheel", HomePlace.Left, order: 10)
    {
        UnlockLevel = GachaPopup.UnlockLevel,
        AnnounceLevel = 19,
        SpritePalette = static () => GachaPopup.Palette,
        NewsCount = static () => GachaPopup.FreeOpenings,
        Note = static () =>
            WheelEvent.IsRunning ? EventTime.FormatTimeLeft(TimeSpan.FromSeconds(WheelEvent.SecondsLeft)) : "",
        OpenAction = static () =>
        {
            // GachaPopup makes the avatar visible again when it is destroyed.
            HomeScreen.Instance.SetAvatarVisible(false);
            GachaPopup.Show();
        },
    };
}
