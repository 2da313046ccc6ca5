namespace Vantorix.Game;

[Unbuilt("the expert inventory")]
public partial class Inventory : Component
{
    /// <summary>Takes the two items assigned to that ship, by its number.</summary>
    public static void UpdateItemUsingByShip(int ship) { }
    public static bool IsUsingNewExpertItem(ExpertItemId id) => false;
    public static float GetValueNewExpertItem(ExpertItemId id) => 0;
    public static float GetDamagePerPiece(int ship) => 0;
    public static int GetUnlockRank(int ship) => 0;
}
