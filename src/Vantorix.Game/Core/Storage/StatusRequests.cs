namespace Vantorix.Game;

/// <summary>Asks the server whether the account is marked as encrypted.</summary>
public class GetEncryptionStatusBehaviour : RequestBehaviour<GetEncryptionStatusRequest, GetEncryptionStatusResponse>
{
    Action<bool, bool>? callback;

    public virtual void Request(string id, Action<bool, bool> callback)
    {
        this.callback = callback;
        PostRequest(new GetEncryptionStatusRequest { id = id }, timeout: 10);
    }

    public override void Process(GetEncryptionStatusResponse? data)
    {
        bool success = data is { status: 0 };
        bool encrypted = success && data!.e && !(MGDebugHotkey.instance.IsAlive() && MGDebugSetup.skipEncValid);
        callback?.Invoke(success, encrypted);
    }

    public override void OnError(string error)
    {
        base.OnError(error);
        callback?.Invoke(false, false);
    }
}

/// <summary>Sends the version of the local save file to the server, which accepts or rejects it.</summary>
public class UpdateLastVersionBehaviour : RequestBehaviour<UpdateLastVersionRequest, UpdateLastVersionResponse>
{
    Action<bool, bool>? callback;

    public virtual void Request(string id, int appVer, int lastVer, Action<bool, bool> callback)
    {
        this.callback = callback;
        PostRequest(
            new UpdateLastVersionRequest
            {
                id = id,
                ver = appVer,
                lastVer = lastVer,
                platform = SyncUtils.GetPlatformType().ToString(),
            },
            timeout: 10
        );
    }

    public override void Process(UpdateLastVersionResponse? data)
    {
        bool success = data is { status: 0 };
        bool acceptsAnyVersion =
            !UpdateProfileBehaviour.config.lstVer || (MGDebugHotkey.instance.IsAlive() && MGDebugSetup.skipLastVer);
        callback?.Invoke(success, success && (data!.ok || acceptsAnyVersion));
    }

    public override void OnError(string error)
    {
        base.OnError(error);
        callback?.Invoke(false, false);
    }
}
