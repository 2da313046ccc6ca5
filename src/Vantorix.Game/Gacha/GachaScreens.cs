namespace Vantorix.Game;

// Wheels and energy, as other features open them.

[Unbuilt("the wheel after a battle")]
public partial class UISpinEndgame : Component
{
    /// <summary>It can be offered.</summary>
    public static bool IsReady => false;

    public static void Show(Action? callback) => callback?.Invoke();
    public static void Hide() { }
    public static void CollectRewardProgress() { }
}

[Unbuilt("the wheel of the endless mode")]
public partial class UISpinEndless : Component
{
    public static void Hide() { }
    public static void CollectRewardProgress() { }
}
