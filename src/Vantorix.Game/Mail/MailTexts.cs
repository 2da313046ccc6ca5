namespace Vantorix.Game;

/// <summary>What the player sees of a mail.</summary>
static class MailTexts
{
    /// <summary>
    /// Returns a text of a mail as the player should see it. Mails of the game itself contain keys for texts in the
    /// player's language.
    /// </summary>
    public static string Format(string text, MailMessage mail)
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
