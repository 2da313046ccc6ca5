namespace Vantorix.Game;

[Unbuilt("the social network")]
public partial class FBManager : Component
{
    public static void AppsFlyerTrackEvent(string name) { }

    /// <summary>The network takes no events any more.</summary>
    public static void PutEventFB(string appEvent, float value, IReadOnlyDictionary<string, object>? parameters) { }
}
