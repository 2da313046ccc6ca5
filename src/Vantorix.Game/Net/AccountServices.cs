/*
 * Accepts calls for account, event and picture features with empty static methods, so callers get
 * no result, callback or error.
 */
namespace Vantorix.Game;

[Unbuilt("linked accounts")]
public partial class MGMonoAccount : Singleton<MGMonoAccount>;

[Unbuilt("the social network")]
public partial class FBManager : Component
{
    public static void AppsFlyerTrackEvent(string name) { }

    /// <summary>The network takes no events any more.</summary>
    public static void PutEventFB(string appEvent, float value, IReadOnlyDictionary<string, object>? parameters) { }
}

[Unbuilt("players' pictures")]
public partial class FBAvatarDownloader : Component
{
    /// <summary>
    /// Leaves the picture unchanged and does not apply offlineAvatar either.
    /// </summary>
    public static void DownloadAvatar(Image picture, string userId, int offlineAvatar) { }
}
