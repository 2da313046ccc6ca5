namespace Vantorix.Game;

/// <summary>Receives the server's answer to a question.</summary>
/// <param name="isYes">False if the server has not answered.</param>
public delegate void ServerAnswer(bool isAnswered, bool isYes);

/// <summary>
/// Requests that keep the local data and the server's copy of an account from damaging each other.
/// </summary>
static class StatusRequests
{
    const int TimeoutSeconds = 10;

    /// <summary>Asks the server whether the account's progress is protected there.</summary>
    public static void ReadSaveProtection(string playerId, ServerAnswer onDone) =>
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

    /// <summary>Asks the server whether this game may use the local save file.</summary>
    /// <param name="gameVersion">The format in which the game writes.</param>
    /// <param name="saveVersion">The format in which the file was last written.</param>
    public static void CheckSaveFormat(string playerId, int gameVersion, int saveVersion, ServerAnswer onDone) =>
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
                    !OperatorRules.Current.CanRefuseSaveVersion
                    || (DevPanel.Instance.Exists() && DebugSetup.CanLoadAnyVersion);
                bool isAnswered = reply is { Status: ReplyStatus.Ok };
                onDone(isAnswered, isAnswered && (reply!.IsAccepted || acceptsAnyVersion));
            },
            TimeoutSeconds
        );
}
