namespace Vantorix.Game;

/// <summary>Asks the server whether the account is marked as encrypted.</summary>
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
            success && data!.IsSaveProtected && !(DevPanel.Instance.IsAlive() && DebugSetup.CanLoadPlainData);
        callback?.Invoke(success, encrypted);
    }

    public override void HandleError(string error)
    {
        base.HandleError(error);
        callback?.Invoke(false, false);
    }
}

/// <summary>Sends the version of the local save file to the server, which accepts or rejects it.</summary>
public class UpdateLastVersionBehaviour : RequestBehaviour<CheckSaveVersionRequest, CheckSaveVersionResponse>
{
    Action<bool, bool>? callback;

    public virtual void Request(string id, int appVer, int lastVer, Action<bool, bool> callback)
    {
        this.callback = callback;
        SendAndProcess(
            new CheckSaveVersionRequest
            {
                PlayerId = id,
                GameVersion = appVer,
                SaveVersion = lastVer,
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
            || (DevPanel.Instance.IsAlive() && DebugSetup.CanLoadAnyVersion);
        callback?.Invoke(success, success && (data!.IsAccepted || acceptsAnyVersion));
    }

    public override void HandleError(string error)
    {
        base.HandleError(error);
        callback?.Invoke(false, false);
    }
}
