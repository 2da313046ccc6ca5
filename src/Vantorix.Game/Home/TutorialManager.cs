namespace Vantorix.Game;

[Unbuilt("the first-play tutorial")]
public partial class TutorialManager : Component
{
    public static TutorialManager? Instance;

    /// <summary>The battle waits for the first touch.</summary>
    public bool checkFirstTouch;

    public void ShowText(bool active) { }
    public void HideTutorial() { }
}
