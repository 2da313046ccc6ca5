namespace Vantorix.Game;

/// <summary>Keeps the number of unread mails. The home screen updates it every half minute.</summary>
public static class MailHome
{
    static MailHome() =>
        World.OnReset(static () =>
            (ItemManager.totalMailUser, ItemManager.totalMailGlobal, ClanHomeManager.News, IsLoaded) = (
                0,
                0,
                null,
                false
            )
        );

    /// <summary>Whether the server has reported the player's news in this run.</summary>
    public static bool IsLoaded { get; private set; }

    public static int Unread => ItemManager.totalMailUser + ItemManager.totalMailGlobal;

    public static void CheckNoti() =>
        GameRequests.SendClanRequest(
            new CountUnreadInboxRequest(),
            static answer =>
            {
                ClanHomeManager.News = answer.clan;
                IsLoaded = true;
                if (answer.clanName is { } name)
                    OwnClan.Store(name, answer.clanAvatar);
                Count(answer.unreadInbox, answer.unreadGlobal);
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
    public static string TextOf(string text, Inbox letter)
    {
        if (letter.userId != "")
            return Text.Escape(MGProfanityFilter.Parse(text));
        string known = Localize(
            text,
            [.. letter.values.Select(static value => long.TryParse(value, out long number) ? Number(number) : value)]
        );
        return known == LocalizationManager.missingTextString ? Text.Escape(text) : known;
    }

    public static string SenderOf(Inbox letter) =>
        letter.userId == "" ? Localize("mail_from_crew") : Text.Escape(letter.name);

    public static Sprite? AvatarOf(Inbox letter) =>
        letter.userId == "" ? Sprite.Load("icons/mail") : Avatars.Picture(letter.avaOff);

    /// <summary>Returns how long ago a mail was sent, or an empty text for 0.</summary>
    public static string AgeOf(long time)
    {
        if (time == 0)
            return "";
        TimeSpan age = TrustedTime.Instance.UtcNow - TrustedTime.DateOf(time);
        (string key, double count) =
            age.TotalDays >= 1 ? ("mail_days_ago", age.TotalDays)
            : age.TotalHours >= 1 ? ("mail_hours_ago", age.TotalHours)
            : ("mail_minutes_ago", Math.Max(1, age.TotalMinutes));
        return Localize(key, (int)count);
    }
}

public partial class HomeController
{
    const float SecondsBetweenTries = 2;
    const float SecondsBetweenMails = 30;

    double nextMail;

    void WatchMail() => InvokeRepeating(nameof(LookForMail), SecondsBetweenTries, SecondsBetweenTries, unscaled: true);

    /// <summary>Checks for new mail every half minute, the first time as soon as the server is available.</summary>
    public void LookForMail()
    {
        LookForBoss();
        if (!ServerLink.IsUp || Time.UnscaledNow < nextMail)
            return;
        nextMail = Time.UnscaledNow + SecondsBetweenMails;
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
