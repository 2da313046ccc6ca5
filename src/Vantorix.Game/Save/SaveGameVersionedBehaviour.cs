/*
 * Puts a still unfilled envelope into a plain or batch request, and leaves fetching, serialising
 * and hashing the progress to the finish callback of SendRequest.
 */
namespace Vantorix.Game;

/// <summary>Sends the whole progress to the server. It is serialised on a background thread.</summary>
public sealed class SaveGameVersionedBehaviour : RequestBehaviour<SaveGameVersionedRequest, SaveGameVersionedResponse>
{
    public void SaveData(
        Func<SyncData> progress,
        SavedDataVersioned envelope,
        bool isBatch,
        Action<SaveGameVersionedResponse?> answered
    )
    {
        SaveGameVersionedRequest request = isBatch
            ? new SaveGameVersionedBatchRequest()
            : new SaveGameVersionedRequest();
        request.uf = GameContext.Instance.UserFootprint;
        request.data = envelope;
        request.deviceType = DeviceType.ANDROID;
        // The request already holds this envelope, so Fill must write into that same object. The
        // progress delegate is called only inside the callback, so it has to work off the main
        // thread.
        SendRequest(request, answered, timeout: 10, finish: () => Fill(envelope, progress()));
    }

    internal static void Fill(SavedDataVersioned envelope, SyncData progress)
    {
        // Both values come from one SyncData, so the digest describes exactly the progress in the
        // JSON.
        envelope.data = progress.ToJson();
        envelope.have = progress.Digest();
    }
}
