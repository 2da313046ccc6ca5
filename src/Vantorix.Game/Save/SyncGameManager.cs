namespace Vantorix.Game;

/// <summary>
/// Keeps the player's progress on the server. Features say that something changed; one save at the end of the frame, at
/// most one on its way, and never one of a battle that still moves: what the server has, this device has written before.
/// </summary>
public sealed partial class SyncGameManager : Singleton<SyncGameManager>
{
    const float Patience = 30;
    static readonly TimeSpan LastChance = TimeSpan.FromSeconds(1.5);

    /// <summary>Tools switch the saving off while they change much at once; an account that is gone is not saved any more.</summary>
    public static bool canSave = true;

    static bool isAsked, isUrgent;
    static SendSaveReason reason;
    static double lastSave = double.NegativeInfinity;

    bool isSending;
    SaveGameVersionedBehaviour sender = null!;

    static SyncGameManager()
    {
        World.OnReset(static () => (canSave, isAsked, isUrgent, lastSave) = (true, false, false, double.NegativeInfinity));
        World.Quitting += SaveBeforeQuit;
    }

    /// <summary>The id by which the servers know the player.</summary>
    public static string GetCurrentId(bool noAutoGen = false) => GetCurrentOrDeviceId(noAutoGen);

    public static string GetCurrentOrDeviceId(bool noAutoGen = false) =>
        MGEncryptedData.encData?.strings.GetValueOrDefault("currentID") ?? "";

    /// <summary>The stored id when the device made it itself, else none.</summary>
    public static string? GetAutoGenId() => null;

    protected override void Wake()
    {
        SetInstance(this);
        GameObject.Persist();
        sender = GameObject.Add<SaveGameVersionedBehaviour>();
        _ = Task.Run(static () => SaveRecord.Rows);
    }

    /// <summary>A save is on its way or will leave at the end of this frame.</summary>
    internal bool IsBusy => isSending || isAsked && isUrgent;

    /// <summary>Something changed that should not be lost with this device.</summary>
    /// <param name="checkSyncOnDataChanged">It can wait until the last save is some minutes old.</param>
    /// <param name="forceSync">It cannot wait.</param>
    public static void SaveBatchData(bool checkSyncOnDataChanged, bool forceSync, SendSaveReason reason)
    {
        if (!canSave || !ServerLink.IsOpen)
            return;
        isAsked = true;
        isUrgent |= forceSync || !checkSyncOnDataChanged;
        SyncGameManager.reason = reason;
        InitInstance();
    }

    protected override void EndOfFrame()
    {
        if (isAsked && canSave && !isSending && !GameManager.isPlaying && (isUrgent || Time.UnscaledNow - lastSave >= ItemManager.sync_data_capping))
            Send(isBatch: true, null);
    }

    /// <summary>Saves now and tells how it went: whether the server was reached, and whether it took the save.</summary>
    public void SaveData(Action<bool, bool>? completeCallback, SendSaveReason reason)
    {
        SyncGameManager.reason = reason;
        if (canSave && !isSending && !MGEncryptedData.isIniting)
            Send(isBatch: false, completeCallback);
        else
            completeCallback?.Invoke(false, false);
    }

    void Send(bool isBatch, Action<bool, bool>? completeCallback)
    {
        (isAsked, isUrgent, isSending, lastSave) = (false, false, true, Time.UnscaledNow);
        string id = GetCurrentOrDeviceId();
        Func<SyncData> progress = SyncDataUtil.TakePicture();
        SavedDataVersioned envelope = Envelope(id);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnSendSaveData(envelope.lv, envelope.cp, DecodeData.Get(GAMESTATE.CRYSTAl), null, reason);
        sender.SaveData(progress, envelope, isBatch, reply =>
        {
            isSending = false;
            bool success = reply is { status: ReplyStatus.Ok };
            if (!success)
                TryLater();
            else if (reply!.accepted)
                SyncUtils.SaveVersionByID(id, reply.version);
            else if (id == GetCurrentOrDeviceId())
                Settle(id, reply.version, reply.data);
            completeCallback?.Invoke(success, success && reply!.accepted);
        });
    }

    static SavedDataVersioned Envelope(string id) => new()
    {
        id = id,
        version = SyncUtils.GetVersionByID(id),
        lv = DecodeData.Get(GAMESTATE.LEVEL),
        cp = MGEncryptedData.GetInt("CombatPower"),
        inst = SyncUtils.Installation,
    };

    void TryLater() => Invoke(static () => isAsked = true, Patience, unscaled: true);

    /// <summary>What waited for its turn goes out with the game. Nobody waits longer than a moment for it.</summary>
    static void SaveBeforeQuit()
    {
        if (!isAsked || !canSave || !ServerLink.IsUp || MGEncryptedData.encData == null)
            return;
        isAsked = false;
        SavedDataVersioned envelope = Envelope(GetCurrentOrDeviceId());
        envelope.data = SyncDataUtil.GetAllPlayerPrefData().ToJson();
        ByteArrayContent message = new(Messages.Pack(new SaveGameVersionedBatchRequest { data = envelope }));
        ServerLink.Send(HttpMethod.Post, Doors.Game, message, Exchange.Sender(Doors.PasswordHeader, ownIdOnly: true), LastChance).Wait(LastChance);
    }
}
