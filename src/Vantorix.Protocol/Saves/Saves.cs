namespace Vantorix.Protocol;

/// <summary>One player's whole progress, and how far it has come.</summary>
public sealed class SavedDataVersioned
{
    public string id { get; set; } = "";
    public string data { get; set; } = "";

    /// <summary>The last version of the server that the sender knows; -1 for none.</summary>
    public int version { get; set; }

    /// <summary>The campaign level and the combat power.</summary>
    public int lv { get; set; }
    public int cp { get; set; }

    /// <summary>Made when the player's folder was made: a device that starts anew is another installation.</summary>
    public string inst { get; set; } = "";

    /// <summary>Counts the saves that this installation sent: they may arrive in another order. With each game that its player gives up it goes on a row below.</summary>
    public int step { get; set; }

    /// <summary>A row is a million steps.</summary>
    public const int RowInBits = 20;

    /// <summary>A digest of all that was won and bought. Two equal ones mean that nothing happened in between.</summary>
    public string have { get; set; } = "";

    /// <summary>The same of what this device had with another account, where it is safe.</summary>
    public string safe { get; set; } = "";
}

public class SaveGameVersionedRequest(KorvoRequestType type) : BaseRequest(type)
{
    public SaveGameVersionedRequest() : this(KorvoRequestType.SAVE_GAME_VERSIONED) { }

    public UserFootprint? uf { get; set; }
    public SavedDataVersioned? data { get; set; }
    public DeviceType deviceType { get; set; }

    /// <summary>The saves and the seconds of this run.</summary>
    public int cs { get; set; }
    public int ts { get; set; }
}

/// <summary>One of the many small saves between the great moments.</summary>
public sealed class SaveGameVersionedBatchRequest() : SaveGameVersionedRequest(KorvoRequestType.SAVE_GAME_VERSIONED_BATCH);

public sealed class SaveGameVersionedResponse : BaseResponse
{
    public string? s { get; set; }

    /// <summary>The version that the server keeps now.</summary>
    public int version { get; set; }

    /// <summary>False: the server has a save that the sender does not know, and sends it.</summary>
    public bool accepted { get; set; }
    public string? data { get; set; }

    /// <summary>With a refusal: all that the sender has won had once gone into what the server keeps.</summary>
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
    /// <summary>None when the server has no save.</summary>
    public SavedDataVersioned? data { get; set; }
    public bool outdated { get; set; }
}

public sealed class DeleteAccountRequest() : BaseRequest(KorvoRequestType.DELETE_ACCOUNT);

public sealed class DeleteAccountResponse : BaseResponse
{
    /// <summary>Of these ids nothing is kept any more: the player's, and that of the guest who made his account on this device.</summary>
    public List<string> gone { get; set; } = [];
}
