namespace Vantorix.Game;

[Unbuilt("the first-play tutorial")]
public partial class TutorialManager : Component
{
    public static TutorialManager? Instance;

    /// <summary>The battle waits for the first touch.</summary>
    public bool checkFirstTouch;

    public void ShowText(bool active) { }
    public void HideTutorial() { }

    /// <summary>The lesson on a pickup that has just dropped.</summary>
    public void CheckShowTutorialWithItem(BonusController bonus) { }
}
