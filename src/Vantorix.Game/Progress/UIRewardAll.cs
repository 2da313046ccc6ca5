namespace Vantorix.Game;

/// <summary>The shared reward popup.</summary>
[Unbuilt("the reward popup")]
public partial class UIRewardAll : Component
{
    /// <summary>A desktop does not shake.</summary>
    public static void Vibrate(int volume) { }
}
