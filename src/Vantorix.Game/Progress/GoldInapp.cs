/*
 * Accepts gold and crystal changes with their source; both methods are empty, so calling them
 * changes no total.
 */
namespace Vantorix.Game;

/// <summary>The wallet.</summary>
[Unbuilt("the wallet")]
public partial class GoldInapp : Component
{
    public static void UpdateGold(int amount, CollectGold source, int pvpKind) { }

    public static void UpdateCrystal(int amount, CollectCrystal source, string description, bool save, string? bindingToken, TransactionSource transaction) { }
}
