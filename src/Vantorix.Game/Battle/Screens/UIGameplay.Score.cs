/*
 * Adds the battle screen's optional reference to the score component.
 */
namespace Vantorix.Game;

public partial class UIGameplay
{
    public Score? scoreController;
}
