namespace Vantorix.Game;

/// <summary>Fetches the progress that the server keeps.</summary>
public sealed class LoadGameVersionedBehaviour : RequestBehaviour<LoadGameVersionedRequest, LoadGameVersionedResponse>
{
    /// <summary>None without a server and when it has none.</summary>
    public void LoadGame(string id, Action<SavedDataVersioned?> loaded) =>
        Ask(new() { id = id, version = SyncUtils.GetVersionByID(id) }, reply => loaded(reply is { status: ReplyStatus.Ok } ? reply.data : null));
}
