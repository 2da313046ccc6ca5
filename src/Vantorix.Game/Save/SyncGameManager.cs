using System.Runtime.CompilerServices;

namespace Vantorix.Game;

/// <summary>
/// Saves the player's progress on the server. Features request saves, which are sent at the end of a frame, one at a
/// time and never during a running battle. Each is written to disk first, so the server never has newer data than this
/// device.
/// </summary>
public sealed partial class SyncGameManager : PersistentSingleton<SyncGameManager>
{
    const float RetrySeconds = 30;
    static readonly TimeSpan QuitSaveTimeout = TimeSpan.FromSeconds(1.5);

    /// <summary>
    /// Whether saves may be sent. Developer tools switch this off during large changes, and it is off once the local
    /// data was replaced or deleted.
    /// </summary>
    public static bool canSave = true;

    /// <summary>
    /// Whether there are unsaved changes, whether they are urgent, and whether to save even without changes.
    /// </summary>
    static bool hasUnsavedChanges;
    static bool isUrgent;
    static bool isSaveRequested;

    /// <summary>Whether it has been established in this run which player uses this device.</summary>
    static bool knowsPlayer;

    static SendSaveReason reason;
    static double lastSave = double.NegativeInfinity;

    readonly List<Action<bool, bool>> pendingCallbacks = [];
    bool isSending;
    bool wasUp;
    SaveGameVersionedBehaviour sender = null!;

    static SyncGameManager()
    {
        World.OnReset(static () =>
        {
            canSave = true;
            hasUnsavedChanges = false;
            isUrgent = false;
            isSaveRequested = false;
            knowsPlayer = false;
            isStarting = false;
            hasServerAnswered = false;
            lastSave = double.NegativeInfinity;
            finalNotice = null;
            AcceptedDigest = "";
        });
        World.Quitting += SaveBeforeQuit;
    }

    /// <summary>Returns the player's id on the servers.</summary>
    public static string GetCurrentOrDeviceId(bool noAutoGen = false) => CurrentPlayer.Id;

    protected override void Wake()
    {
        sender = GameObject.Add<SaveGameVersionedBehaviour>();
        _ = Task.Run(PreloadTables);
    }

    /// <summary>Loads large tables in the background, so that the first save does not delay a frame.</summary>
    static void PreloadTables()
    {
        _ = SaveRecord.Rows;
        RuntimeHelpers.RunClassConstructor(typeof(ProfileTable).TypeHandle);
    }

    /// <summary>
    /// Saves when the player returns to the window. Progress made on another device should be found before the player
    /// wins anything here.
    /// </summary>
    protected override void OnAppPause(bool paused)
    {
        if (!paused && MGMonoAccount.IsSignedIn)
        {
            isSaveRequested = true;
            reason = SendSaveReason.CheckSync;
        }
    }

    /// <summary>Whether a save is pending or will be sent at the end of this frame.</summary>
    internal bool IsBusy =>
        isSending || canSave && !SavedGamePopup.hasInstance && (isSaveRequested || hasUnsavedChanges && isUrgent);

    /// <summary>Requests a save of changes that should not be lost with this device.</summary>
    /// <param name="checkSyncOnDataChanged">Whether the save can wait until the last one is some minutes old.</param>
    /// <param name="forceSync">
    /// Whether the save is urgent, whatever <paramref name="checkSyncOnDataChanged"/> says.
    /// </param>
    public static void SaveBatchData(bool checkSyncOnDataChanged, bool forceSync, SendSaveReason reason)
    {
        if (!canSave || !ServerLink.IsOpen || MGEncryptedData.encData == null)
            return;
        hasUnsavedChanges = true;
        isUrgent |= forceSync || !checkSyncOnDataChanged;
        SyncGameManager.reason = reason;
        MGEncryptedData.Save(checkLimit: true);
        InitInstance();
    }

    /// <summary>
    /// Synchronises at the start of each run, because this device may be new or the player may have continued on
    /// another one.
    /// </summary>
    /// <param name="done">
    /// Runs once the server has this device's progress. That may take long: after failed requests, or after the player
    /// has chosen between two saves.
    /// </param>
    public void CheckSync(Action done)
    {
        isSaveRequested = true;
        reason = SendSaveReason.CheckSync;
        pendingCallbacks.Add(OnSaved);

        void OnSaved(bool isReached, bool isAccepted)
        {
            if (isAccepted && !isSaveRequested)
                done();
            else
                pendingCallbacks.Add(OnSaved);
        }
    }

    /// <summary>
    /// Saves now. The callback receives whether the server was reached, and whether it accepted the save.
    /// </summary>
    public void SaveData(Action<bool, bool> completeCallback, SendSaveReason reason)
    {
        if (!canSave || !ServerLink.IsUp)
        {
            completeCallback(false, false);
            return;
        }
        isSaveRequested = true;
        SyncGameManager.reason = reason;
        pendingCallbacks.Add(completeCallback);
    }

    protected override void EndOfFrame()
    {
        ShowFinalNotice();
        if (!isSending && wasUp != ServerLink.IsUp)
        {
            wasUp = !wasUp;
            // The connection is lost. Report the failure, and send the save after the reconnect.
            if (!wasUp)
                InvokeCallbacks(TakeCallbacks(), false, false);
        }
        if (!canSave || isSending || !ServerLink.IsUp || SavedGamePopup.hasInstance || IsInBattle)
            return;
        bool canSendRequested = isSaveRequested && !HasBattle;
        if (!canSendRequested && !IsDue())
            return;
        // Write to disk first. If the game were killed now, the older state on disk would later be sent with the same
        // step number and replace this save.
        if (!GameManager.isPlaying && MGEncryptedData.HasUnwritten)
        {
            MGEncryptedData.SaveQueuedNow();
            return;
        }
        isSending = true;
        if (knowsPlayer)
            Send();
        else
            MGMonoAccount.Instance.RenewSignIn(answered =>
            {
                isSending = false;
                knowsPlayer = answered;
                if (!answered)
                    RetryLater();
            });
    }

    /// <summary>
    /// Whether a battle is running. The tutorial does not count: a player who returns with an empty folder starts in
    /// it, and the server's save may interrupt it.
    /// </summary>
    static bool IsInBattle => GameManager.isPlaying && !GameContext.Instance.isTutorial;

    /// <summary>
    /// Whether there is an unfinished battle, even a paused one. Loading another save would end it and lose everything
    /// collected in it.
    /// </summary>
    static bool HasBattle =>
        IsInBattle || GameManager.hasInstance && !GameManager.HasEnded && !GameContext.Instance.isTutorial;

    static bool IsDue() =>
        hasUnsavedChanges
        && !GameManager.isPlaying
        && (isUrgent || Time.UnscaledNow - lastSave >= ItemManager.sync_data_capping);

    Action<bool, bool>[] TakeCallbacks()
    {
        Action<bool, bool>[] all = [.. pendingCallbacks];
        pendingCallbacks.Clear();
        return all;
    }

    static void InvokeCallbacks(Action<bool, bool>[] callbacks, bool isReached, bool isAccepted)
    {
        foreach (Action<bool, bool> callback in callbacks)
            callback(isReached, isAccepted);
    }

    void Send()
    {
        Action<bool, bool>[] callbacks = TakeCallbacks();
        bool isBatch = !isSaveRequested;
        hasUnsavedChanges = false;
        isUrgent = false;
        isSaveRequested = false;
        lastSave = Time.UnscaledNow;
        string id = CurrentPlayer.Id;
        Func<SyncData> progress = SyncDataUtil.TakeSnapshot();
        SavedDataVersioned envelope = CreateEnvelope(id);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnSendSaveData(
                envelope.lv,
                envelope.cp,
                DecodeData.Get(SaveKeys.CRYSTAl),
                null,
                reason
            );
        sender.SaveData(
            progress,
            envelope,
            isBatch,
            reply =>
            {
                isSending = false;
                bool success = reply is { status: ReplyStatus.Ok };
                if (reply?.status == ReplyStatus.WrongPassword && MGMonoAccount.IsSignedIn && id == CurrentPlayer.Id)
                {
                    MGMonoAccount.Instance.Lose();
                    knowsPlayer = false;
                    isSaveRequested = true;
                }
                else if (!success)
                    RetryLater();
                else if (id == CurrentPlayer.Id)
                    ApplyResponse(reply!, envelope.have);
                hasServerAnswered |= success;
                InvokeCallbacks(callbacks, success, success && reply!.accepted);
            }
        );
        // Ignore this response. The one to the save itself tells what the server has.
        if (!MGEncryptedData.isUpdatingLastVersion)
            MGEncryptedData.UpdateLastVersion(static (_, _) => { });
    }

    static SavedDataVersioned CreateEnvelope(string id)
    {
        // The disk is full, so it keeps an older state. With a new installation id, that state cannot replace this save
        // after a restart.
        if (Prefs.CannotSave)
            SyncUtils.RenewInstallation();
        return new()
        {
            id = id,
            version = SyncUtils.GetVersionByID(id),
            lv = DecodeData.Get(SaveKeys.LEVEL),
            cp = ItemManager.GetSavedCombatPower(),
            inst = SyncUtils.Installation,
            step = SyncUtils.NextSaveStep(),
            safe = CurrentPlayer.ReplaceableDigest,
        };
    }

    void RetryLater() =>
        Invoke(
            static () =>
            {
                hasUnsavedChanges = true;
                isUrgent = true;
            },
            RetrySeconds,
            unscaled: true
        );

    /// <summary>
    /// Saves when the game ends, so that the player can continue on another device. Blocks for 1.5 seconds at most.
    /// </summary>
    static void SaveBeforeQuit()
    {
        if (
            !canSave
            || !knowsPlayer
            || !ServerLink.IsUp
            || SavedGamePopup.hasInstance
            || MGEncryptedData.encData == null
        )
            return;
        SavedDataVersioned envelope = CreateEnvelope(CurrentPlayer.Id);
        SaveGameVersionedBehaviour.Fill(envelope, SyncDataUtil.GetAllPlayerPrefData());
        ByteArrayContent message = new(Messages.Pack(new SaveGameVersionedBatchRequest { data = envelope }));
        ServerLink
            .Send(HttpMethod.Post, Doors.Game, message, Exchange.Sender(Doors.PasswordHeader), QuitSaveTimeout)
            .Wait(QuitSaveTimeout);
    }
}
