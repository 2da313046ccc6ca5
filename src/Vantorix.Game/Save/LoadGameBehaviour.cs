namespace Vantorix.Game;

/// <summary>Requests the progress that is stored on the server.</summary>
public sealed class LoadGameBehaviour : RequestBehaviour<DownloadSaveRequest, DownloadSaveResponse>
{
    /// <summary>Calls back with null if there is no server or no stored progress.</summary>
    public void LoadGame(string id, Action<PlayerSave?> loaded) =>
        SendRequest(
            new() { PlayerId = id, KnownVersion = ServerIdentity.GetSaveVersion(id) },
            reply => loaded(reply is { Status: ReplyStatus.Ok } ? reply.Save : null)
        );
}
