namespace Vantorix.Game;

/// <summary>Teaches the home screen's features one by one.</summary>
[Unbuilt("the tutorials of the home screen")]
public static partial class TutorialMode
{
    /// <summary>For tests: none is shown.</summary>
    public static bool skipTuts;
}
