namespace Vantorix.Game;

/// <summary>
/// Requests that keep the local data and the server's copy of an account from damaging each other. The callbacks
/// receive whether the server has answered, and the answer.
/// </summary>
static class StatusRequests
{
    const int TimeoutSeconds = 10;

    /// <summary>Asks the server whether the account is marked as encrypted.</summary>
    public static void ReadEncryptionStatus(string playerId, Action<bool, bool> onDone) =>
        GameRequests.Send<ReadSaveProtectionResponse>(
            new ReadSaveProtectionRequest { PlayerId = playerId },
            reply =>
            {
                bool canLoadPlainData = DevPanel.Instance.Exists() && DebugSetup.CanLoadPlainData;
                bool isAnswered = reply is { Status: ReplyStatus.Ok };
                onDone(isAnswered, isAnswered && reply!.IsSaveProtected && !canLoadPlainData);
            },
            TimeoutSeconds
        );

    /// <summary>
    /// Sends the version of the local save file to the server. The answer is whether it accepts the version.
    /// </summary>
    public static void SendVersion(string playerId, int gameVersion, int saveVersion, Action<bool, bool> onDone) =>
        GameRequests.Send<CheckSaveVersionResponse>(
            new CheckSaveVersionRequest
            {
                PlayerId = playerId,
                GameVersion = gameVersion,
                SaveVersion = saveVersion,
                Platform = ServerIdentity.GetPlatformNumber().ToString(),
            },
            reply =>
            {
                bool acceptsAnyVersion =
                    !ProfileChangeLog.Settings.CanRefuseSaveVersion
                    || (DevPanel.Instance.Exists() && DebugSetup.CanLoadAnyVersion);
                bool isAnswered = reply is { Status: ReplyStatus.Ok };
                onDone(isAnswered, isAnswered && (reply!.IsAccepted || acceptsAnyVersion));
            },
            TimeoutSeconds
        );
}
