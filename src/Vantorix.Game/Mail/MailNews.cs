namespace Vantorix.Game;

/// <summary>
/// Keeps the number of unread mails, which the home screen updates every half minute, and prepares the texts of mails.
/// </summary>
public static class MailNews
{
    static MailNews() =>
        World.OnReset(static () =>
        {
            UnreadMail.PersonalCount = 0;
            UnreadMail.GlobalCount = 0;
            ClanScreen.News = null;
            IsNewsLoaded = false;
        });

    /// <summary>Whether the server has reported the player's news in this run.</summary>
    public static bool IsNewsLoaded { get; private set; }

    public static int UnreadCount => UnreadMail.PersonalCount + UnreadMail.GlobalCount;

    public static void RequestNews() =>
        ClanRequests.Send(
            new CountUnreadMailRequest(),
            static response =>
            {
                ClanScreen.News = response.ClanNotificationCounts;
                IsNewsLoaded = true;
                if (response.ClanName is { } name)
                    OwnClan.Store(name, response.ClanEmblem);
                SetUnreadCounts(response.UnreadReceivedCount, response.UnreadBroadcastCount);
            }
        );

    internal static void SetUnreadCounts(int personal, int global)
    {
        UnreadMail.PersonalCount = personal;
        UnreadMail.GlobalCount = global;
        if (HomeScreen.HasInstance)
            HomeScreen.Instance.RefreshEntries();
    }

    /// <summary>
    /// Returns a text of a mail as the player should see it. Mails of the game itself contain keys for texts in the
    /// player's language.
    /// </summary>
    public static string FormatText(string text, MailMessage mail)
    {
        bool isFromPlayer = mail.SenderId != "";
        if (isFromPlayer)
            return Text.Escape(ProfanityFilter.Censor(text));
        object[] values =
        [
            .. mail.PlaceholderValues.Select(static value =>
                long.TryParse(value, out long number) ? FormatNumber(number) : value
            ),
        ];
        string translation = Localize(text, values);
        return translation == LocalizationManager.MissingText ? Text.Escape(text) : translation;
    }

    public static string GetSenderName(MailMessage mail) =>
        mail.SenderId == "" ? Localize("mail_from_crew") : Text.Escape(mail.SenderName);

    public static Sprite? GetAvatar(MailMessage mail) =>
        mail.SenderId == "" ? Sprite.Load("icons/mail") : Avatars.GetPicture(mail.SenderAvatar);

    /// <summary>Returns how long ago a mail was sent, or "" if the time is 0.</summary>
    public static string FormatAge(long time)
    {
        if (time == 0)
            return "";
        TimeSpan age = TrustedTime.Instance.UtcNow - TrustedTime.ToDate(time);
        if (age.TotalDays >= 1)
            return Localize("mail_days_ago", (int)age.TotalDays);
        if (age.TotalHours >= 1)
            return Localize("mail_hours_ago", (int)age.TotalHours);
        return Localize("mail_minutes_ago", (int)Math.Max(1, age.TotalMinutes));
    }
}

public static partial class HomeEntries
{
    public static readonly HomeEntry Mail = new("mail_title", "icons/mail", HomePlace.Right, order: 80)
    {
        UnlockLevel = 6,
        AnnounceLevel = 1,
        IsNeeded = static () => ServerLink.IsUp,
        NewsCount = static () => MailNews.UnreadCount,
        ShouldReturnToday = static () => MailNews.UnreadCount > 0,
        Note = static () =>
            MailNews.UnreadCount switch
            {
                0 => "",
                > 99 => "99+",
                var count => $"{count}",
            },
        OpenAction = static () => MailboxPopup.Instance.Show(),
    };
}
