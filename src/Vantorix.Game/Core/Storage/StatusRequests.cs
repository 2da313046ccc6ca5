namespace Vantorix.Game;

/// <summary>
/// Asks the server whether the account is marked as encrypted. The callback receives whether the server has answered,
/// and the answer.
/// </summary>
public class GetEncryptionStatusBehaviour : RequestBehaviour<ReadSaveProtectionRequest, ReadSaveProtectionResponse>
{
    Action<bool, bool>? callback;

    public virtual void Request(string id, Action<bool, bool> callback)
    {
        this.callback = callback;
        SendAndProcess(new ReadSaveProtectionRequest { PlayerId = id }, timeout: 10);
    }

    public override void HandleResponse(ReadSaveProtectionResponse? data)
    {
        bool success = data is { Status: 0 };
        bool encrypted =
            success && data!.IsSaveProtected && !(DevPanel.Instance.Exists() && DebugSetup.CanLoadPlainData);
        callback?.Invoke(success, encrypted);
    }

    public override void HandleError(string error)
    {
        base.HandleError(error);
        callback?.Invoke(false, false);
    }
}

/// <summary>
/// Sends the version of the local save file to the server. The callback receives whether the server has answered, and
/// whether it accepts the version.
/// </summary>
public class UpdateLastVersionBehaviour : RequestBehaviour<CheckSaveVersionRequest, CheckSaveVersionResponse>
{
    Action<bool, bool>? callback;

    public virtual void Request(string id, int gameVersion, int saveVersion, Action<bool, bool> callback)
    {
        this.callback = callback;
        SendAndProcess(
            new CheckSaveVersionRequest
            {
                PlayerId = id,
                GameVersion = gameVersion,
                SaveVersion = saveVersion,
                Platform = ServerIdentity.GetPlatformNumber().ToString(),
            },
            timeout: 10
        );
    }

    public override void HandleResponse(CheckSaveVersionResponse? data)
    {
        bool success = data is { Status: 0 };
        bool acceptsAnyVersion =
            !ProfileChangeLog.Settings.CanRefuseSaveVersion
            || (DevPanel.Instance.Exists() && DebugSetup.CanLoadAnyVersion);
        callback?.Invoke(success, success && (data!.IsAccepted || acceptsAnyVersion));
    }

    public override void HandleError(string error)
    {
        base.HandleError(error);
        callback?.Invoke(false, false);
    }
}
