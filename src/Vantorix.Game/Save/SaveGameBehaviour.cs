namespace Vantorix.Game;

/// <summary>Sends the whole progress to the server. It is serialised on a background thread.</summary>
public sealed class SaveGameBehaviour : RequestBehaviour<UploadSaveRequest, UploadSaveResponse>
{
    int saveCount;

    /// <param name="progress">Returns the progress. It is called on a background thread.</param>
    /// <param name="envelope">The message, still without the progress.</param>
    /// <param name="isBatch">Whether this save only collects smaller changes.</param>
    /// <param name="answered">Receives null if the server did not answer.</param>
    public void SaveGame(
        Func<PlayerProgress> progress,
        PlayerSave envelope,
        bool isBatch,
        Action<UploadSaveResponse?> answered
    )
    {
        UploadSaveRequest request = isBatch ? new UploadFrequentSaveRequest() : new UploadSaveRequest();
        request.AccountSummary = GameContext.Instance.AccountAtStart;
        request.Save = envelope;
        request.DeviceType = DeviceType.Android;
        request.SaveCount = ++saveCount;
        request.SecondsSinceStart = (int)Time.SecondsSinceLaunch;
        SendRequest(request, answered, timeout: 10, fillIn: () => FillEnvelope(envelope, progress()));
    }

    /// <summary>Adds the progress to the message.</summary>
    internal static void FillEnvelope(PlayerSave envelope, PlayerProgress progress)
    {
        envelope.ProgressJson = progress.ToJson();
        envelope.PossessionsDigest = progress.Digest();
    }
}
