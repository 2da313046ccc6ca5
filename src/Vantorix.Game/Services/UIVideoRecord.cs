/*
 * Show has an empty body, so HomeWays.Free displays nothing when opened.
 */
namespace Vantorix.Game;

[Unbuilt("the rewards of the daily videos")]
public partial class UIVideoRecord : Component
{
    public static void Show() { }
}
