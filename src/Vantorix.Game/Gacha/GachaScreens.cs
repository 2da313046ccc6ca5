namespace Vantorix.Game;

// Wheels and energy, as other features open them.

[Unbuilt("the wheel of the endless mode")]
public partial class UISpinEndless : Component
{
    public static void Hide() { }
    public static void CollectRewardProgress() { }
}
