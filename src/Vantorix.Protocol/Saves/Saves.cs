namespace Vantorix.Protocol;

/// <summary>The whole progress of one player, with a few key figures.</summary>
public sealed class SavedDataVersioned
{
    public string id { get; set; } = "";
    public string data { get; set; } = "";

    /// <summary>Version of the server's save that the sender knows; -1 for none.</summary>
    public int version { get; set; }

    /// <summary>Campaign level and combat power.</summary>
    public int lv { get; set; }
    public int cp { get; set; }

    /// <summary>
    /// Id of the installation, created together with the player's data folder. A device that starts from scratch is a
    /// new installation.
    /// </summary>
    public string inst { get; set; } = "";

    /// <summary>
    /// Counts the saves sent by this installation, because they may arrive out of order. Each time the player gives up
    /// his progress for another save, counting continues one row further down.
    /// </summary>
    public int step { get; set; }

    /// <summary>A row has about a million steps.</summary>
    public const int RowInBits = 20;

    /// <summary>Digest of everything won and bought. Two equal ones mean that nothing happened in between.</summary>
    public string have { get; set; } = "";

    /// <summary>Digest of the progress that this device had under another account, where it is stored safely.</summary>
    public string safe { get; set; } = "";
}

public class SaveGameVersionedRequest(KorvoRequestType type) : BaseRequest(type)
{
    public SaveGameVersionedRequest()
        : this(KorvoRequestType.SAVE_GAME_VERSIONED) { }

    public UserFootprint? uf { get; set; }
    public SavedDataVersioned? data { get; set; }
    public DeviceType deviceType { get; set; }

    /// <summary>Number of saves, and seconds since the start of the game.</summary>
    public int cs { get; set; }
    public int ts { get; set; }
}

/// <summary>One of the frequent small saves between important events.</summary>
public sealed class SaveGameVersionedBatchRequest()
    : SaveGameVersionedRequest(KorvoRequestType.SAVE_GAME_VERSIONED_BATCH);

public sealed class SaveGameVersionedResponse : BaseResponse
{
    public string? s { get; set; }

    /// <summary>Version of the save that the server has stored.</summary>
    public int version { get; set; }

    /// <summary>
    /// False if the server has a save that the sender does not know. The response then contains that save.
    /// </summary>
    public bool accepted { get; set; }
    public string? data { get; set; }

    /// <summary>
    /// After a refusal, whether the server's save continues the sender's progress, played on elsewhere.
    /// </summary>
    public bool known { get; set; }
}

public sealed class LoadGameVersionedRequest() : BaseRequest(KorvoRequestType.LOAD_GAME_VERSIONED)
{
    public string id { get; set; } = "";
    public DeviceType deviceType { get; set; }
    public int version { get; set; }
}

public sealed class LoadGameVersionedResponse : BaseResponse
{
    /// <summary>Null if the server has no save.</summary>
    public SavedDataVersioned? data { get; set; }
    public bool outdated { get; set; }
}

public sealed class DeleteAccountRequest() : BaseRequest(KorvoRequestType.DELETE_ACCOUNT);

public sealed class DeleteAccountResponse : BaseResponse
{
    /// <summary>
    /// Ids whose data was deleted completely: the player's own, and that of the guest who created the account on this
    /// device.
    /// </summary>
    public List<string> gone { get; set; } = [];
}
