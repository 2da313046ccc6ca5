/*
 * RunMatrix10 has an empty body, so calling it changes nothing.
 */
namespace Vantorix.Game;

[Unbuilt("the matrix of the big event")]
public partial class BigEventMatrix : Component
{
    public static void RunMatrix10(string bindingToken) { }
}
