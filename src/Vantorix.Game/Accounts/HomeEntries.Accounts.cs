namespace Vantorix.Game;

public static partial class HomeEntries
{
    const string SeenSignIn = "SeenSignIn";

    public static readonly HomeEntry SignIn = new("txt_login", "icons/player", HomePlace.Left, 97)
    {
        Level = 10,
        AnnounceLevel = 1,
        IsNeeded = static () => Level < 30 && ServerLink.IsUp && AccountGift.HasGift,
        // Only until the first visit: a player who wants no account should not be reminded every day.
        HasNews = static () => Prefs.GetInt(SeenSignIn) == 0,
        Open = static () =>
        {
            Prefs.SetInt(SeenSignIn, 1);
            UISignIn.Instance.Show();
        },
    };
}
