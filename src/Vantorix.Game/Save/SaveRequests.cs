namespace Vantorix.Game;

/// <summary>Sends the player's progress to the server, and reads what is stored there.</summary>
static class SaveRequests
{
    static int saveCount;

    static SaveRequests() => World.OnReset(static () => saveCount = 0);

    /// <summary>Calls back with null if there is no server or no stored progress.</summary>
    public static void Download(string id, Action<PlayerSave?> onDone) =>
        GameRequests.Send<DownloadSaveResponse>(
            new DownloadSaveRequest { PlayerId = id, KnownVersion = ServerIdentity.GetSaveVersion(id) },
            reply => onDone(reply is { Status: ReplyStatus.Ok } ? reply.Save : null)
        );

    /// <summary>Sends the whole progress. It is serialised on a background thread.</summary>
    /// <param name="progress">Returns the progress. It is called on a background thread.</param>
    /// <param name="envelope">The message, still without the progress.</param>
    /// <param name="isBatch">Whether this save only collects smaller changes.</param>
    /// <param name="onDone">Receives null if the server did not answer.</param>
    public static void Upload(
        Func<PlayerProgress> progress,
        PlayerSave envelope,
        bool isBatch,
        Action<UploadSaveResponse?> onDone
    )
    {
        UploadSaveRequest request = isBatch ? new UploadFrequentSaveRequest() : new UploadSaveRequest();
        request.AccountSummary = GameContext.Instance.AccountAtStart;
        request.Save = envelope;
        request.DeviceType = DeviceType.Android;
        request.SaveCount = ++saveCount;
        request.SecondsSinceStart = (int)Time.SecondsSinceLaunch;
        GameRequests.Send(request, onDone, timeout: 10, completeInBackground: () => FillEnvelope(envelope, progress()));
    }

    /// <summary>Adds the progress to the message.</summary>
    internal static void FillEnvelope(PlayerSave envelope, PlayerProgress progress)
    {
        envelope.ProgressJson = progress.ToJson();
        envelope.PossessionsDigest = PossessionsDigest.Get(progress);
    }
}
