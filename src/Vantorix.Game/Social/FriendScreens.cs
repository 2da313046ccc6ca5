/*
 * Shows no screen and runs the close action, if any, at once.
 */
namespace Vantorix.Game;

[Unbuilt("inviting friends")]
public partial class InviteFriends : Component
{
    public static void Show(bool isClan, Action? actionClose) => actionClose?.Invoke();
}
