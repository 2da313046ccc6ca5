namespace Vantorix.Game;

public static partial class HomeEntries
{
    const string SignInSeenKey = "SeenSignIn";

    /// <summary>The entry disappears when the player reaches this level of the campaign.</summary>
    const int SignInEndLevel = 30;

    public static readonly HomeEntry SignIn = new("account_sign_in", "icons/player", HomePlace.Left, order: 97)
    {
        UnlockLevel = 10,
        AnnounceLevel = 1,
        IsNeeded = static () => HighestOpenLevel < SignInEndLevel && ServerLink.IsUp && AccountGift.HasGift,
        // Only until the first visit: a player who wants no account should not be reminded every day.
        HasNews = static () => SavedValues.GetInt(SignInSeenKey) == 0,
        OpenAction = static () =>
        {
            SavedValues.SetInt(SignInSeenKey, 1);
            SignInPopup.Instance.Show();
        },
    };
}
