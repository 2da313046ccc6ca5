namespace Vantorix.Game;

[Unbuilt("the merge hint")]
public partial class UIShipMerge : Component
{
    public const int Nothing = -1;

    /// <summary>The two parts taken so far, by index.</summary>
    public static readonly int[] stakingShip = [Nothing, Nothing];

    public static void ShowUIMerge() { }
}
