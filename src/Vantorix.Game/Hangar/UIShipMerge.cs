/*
 * Provides ShowUIMerge, a call that does nothing and returns at once.
 */
namespace Vantorix.Game;

[Unbuilt("the merge hint")]
public partial class UIShipMerge : Component
{
    public static void ShowUIMerge() { }
}
