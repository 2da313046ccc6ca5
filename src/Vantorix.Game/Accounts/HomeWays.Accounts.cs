/*
 * Offers the sign-in on the home screen, through delegates that read the current state at each
 * call.
 */
namespace Vantorix.Game;

public static partial class HomeWays
{
    /// <summary>
    /// Level 29 can still be wanted; 30 is not, even with a gift left.
    /// </summary>
    public static readonly HomeWay SignIn = new("txt_login", "icons/player", HomePlace.Left, 97)
    {
        Level = 10,
        Introduced = 1,
        IsWanted = static () => Level < 30 && ServerLink.IsUp && FirstAccount.HasGift,
        HasNews = static () => true,
        Open = static () => UISignIn.Instance.Show(),
    };
}
