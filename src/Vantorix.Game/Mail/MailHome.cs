namespace Vantorix.Game;

/// <summary>Keeps the number of unread mails. The home screen updates it every half minute.</summary>
public static class MailHome
{
    static MailHome() =>
        World.OnReset(static () =>
        {
            ItemManager.totalMailUser = 0;
            ItemManager.totalMailGlobal = 0;
            ClanHomeManager.News = null;
            IsLoaded = false;
        });

    /// <summary>Whether the server has reported the player's news in this run.</summary>
    public static bool IsLoaded { get; private set; }

    public static int Unread => ItemManager.totalMailUser + ItemManager.totalMailGlobal;

    public static void CheckNoti() =>
        GameRequests.SendClanRequest(
            new CountUnreadInboxRequest(),
            static response =>
            {
                ClanHomeManager.News = response.clan;
                IsLoaded = true;
                if (response.clanName is { } name)
                    OwnClan.Store(name, response.clanAvatar);
                Count(response.unreadInbox, response.unreadGlobal);
            }
        );

    internal static void Count(int personal, int global)
    {
        ItemManager.totalMailUser = personal;
        ItemManager.totalMailGlobal = global;
        if (HomeController.instanceExists)
            HomeController.Instance.RefreshEntries();
    }

    /// <summary>
    /// Returns a text of a mail: in the player's language if the server sent it, otherwise as it was written.
    /// </summary>
    public static string TextOf(string text, Inbox mail)
    {
        if (mail.userId != "")
            return Text.Escape(MGProfanityFilter.Parse(text));
        object[] values =
        [
            .. mail.values.Select(static value => long.TryParse(value, out long number) ? Number(number) : value),
        ];
        string translation = Localize(text, values);
        return translation == LocalizationManager.missingTextString ? Text.Escape(text) : translation;
    }

    public static string SenderOf(Inbox mail) =>
        mail.userId == "" ? Localize("mail_from_crew") : Text.Escape(mail.name);

    public static Sprite? AvatarOf(Inbox mail) =>
        mail.userId == "" ? Sprite.Load("icons/mail") : Avatars.Picture(mail.avaOff);

    /// <summary>Returns how long ago a mail was sent, or an empty text for 0.</summary>
    public static string AgeOf(long time)
    {
        if (time == 0)
            return "";
        TimeSpan age = TrustedTime.Instance.UtcNow - TrustedTime.DateOf(time);
        if (age.TotalDays >= 1)
            return Localize("mail_days_ago", (int)age.TotalDays);
        if (age.TotalHours >= 1)
            return Localize("mail_hours_ago", (int)age.TotalHours);
        return Localize("mail_minutes_ago", (int)Math.Max(1, age.TotalMinutes));
    }
}

public partial class HomeController
{
    const float MailRetryInterval = 2;
    const float MailCheckInterval = 30;

    double nextMailCheck;

    void WatchMail() => InvokeRepeating(nameof(CheckMail), MailRetryInterval, MailRetryInterval, unscaled: true);

    /// <summary>Checks for new mail every half minute, the first time as soon as the server is available.</summary>
    public void CheckMail()
    {
        CheckWorldBoss();
        if (!ServerLink.IsUp || Time.UnscaledNow < nextMailCheck)
            return;
        nextMailCheck = Time.UnscaledNow + MailCheckInterval;
        MailHome.CheckNoti();
        ClanEarnings.SendReports();
    }
}

public static partial class HomeEntries
{
    public static readonly HomeEntry Mail = new("mail_title", "icons/mail", HomePlace.Right, 80)
    {
        Level = 6,
        AnnounceLevel = 1,
        IsNeeded = static () => ServerLink.IsUp,
        NewsCount = static () => MailHome.Unread,
        IsOngoing = static () => MailHome.Unread > 0,
        Note = static () =>
            MailHome.Unread switch
            {
                0 => "",
                > 99 => "99+",
                var count => $"{count}",
            },
        Open = static () => PopupBoxInbox.Instance.Show(),
    };
}
