namespace Vantorix.Game;

/// <summary>Requests the progress that is stored on the server.</summary>
public sealed class LoadGameVersionedBehaviour : RequestBehaviour<LoadGameVersionedRequest, LoadGameVersionedResponse>
{
    /// <summary>Calls back with null if there is no server or no stored progress.</summary>
    public void LoadGame(string id, Action<SavedDataVersioned?> loaded) =>
        SendRequest(
            new() { id = id, version = SyncUtils.GetVersionByID(id) },
            reply => loaded(reply is { status: ReplyStatus.Ok } ? reply.data : null)
        );
}
