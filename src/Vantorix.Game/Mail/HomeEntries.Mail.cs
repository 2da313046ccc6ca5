/*
 * Defines the home screen's mailbox entry, whose count, return hint and note read UnreadMail at
 * each call.
 */
namespace Vantorix.Game;

public static partial class HomeEntries
{
    /// <summary>
    /// The note is empty at 0, exact up to 99, and "99+" from 100.
    /// </summary>
    public static readonly HomeEntry Mail = new("mail_title", "icons/mail", HomePlace.Right, order: 80)
    {
        UnlockLevel = 6,
        AnnounceLevel = 1,
        IsNeeded = static () => ServerLink.IsUp,
        NewsCount = static () => UnreadMail.Count,
        ShouldReturnToday = static () => UnreadMail.Count > 0,
        Note = static () =>
            UnreadMail.Count switch
            {
                0 => "",
                > 99 => "99+",
                var count => $"{count}",
            },
        OpenAction = static () => MailboxPopup.Instance.Show(),
    };
}
