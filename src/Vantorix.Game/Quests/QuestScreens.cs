/*
 * Holds a static instance reference and a SetInfo that does nothing.
 */
namespace Vantorix.Game;

[Unbuilt("the egg hunt")]
public partial class UIEasterHoliday : Component
{
    public static UIEasterHoliday? instance;

    public void SetInfo() { }
}
