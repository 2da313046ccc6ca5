namespace Vantorix.Game;

/// <summary>The developers' hot keys. The object exists only while the developer tools are on, and much asks only that.</summary>
[Unbuilt("the developer tools")]
public partial class MGDebugHotkey : Component
{
    public static MGDebugHotkey? instance;

    protected override void Wake()
    {
        instance = this;
        GameObject.Persist();
    }

    /// <summary>Tells developers that something must not happen.</summary>
    public static void ThrowException(string message, bool pause = false) => MGDebug.LogError(message);
}
