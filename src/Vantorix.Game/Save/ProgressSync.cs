using System.Runtime.CompilerServices;

namespace Vantorix.Game;

/// <summary>
/// Saves the player's progress on the server. Features request saves, which are sent at the end of a frame, one at a
/// time and never during a running battle. Each is written to disk first, so the server never has newer data than this
/// device. There are several ways to request a save:
/// <list type="bullet">
/// <item><see cref="RequestSave"/> saves changes, at once or some minutes later.</item>
/// <item><see cref="RequestSync"/> saves at once, even without changes.</item>
/// <item><see cref="SaveNow"/> does the same, and reports the result.</item>
/// <item><see cref="SyncUntilAccepted"/> does it until the server has accepted the save.</item>
/// </list>
/// </summary>
public sealed partial class ProgressSync : PersistentSingleton<ProgressSync>
{
    /// <summary>What has changed since the last save, and how soon it has to be saved.</summary>
    enum UnsavedChanges
    {
        None,

        /// <summary>The changes can wait until the last save is some minutes old.</summary>
        CanWait,
        Urgent,
    }

    /// <summary>Called after a save.</summary>
    /// <param name="isReached">Whether the server has answered.</param>
    /// <param name="isAccepted">Whether it has stored the save.</param>
    public delegate void SaveCallback(bool isReached, bool isAccepted);

    const float RetrySeconds = 30;
    static readonly TimeSpan QuitSaveTimeout = TimeSpan.FromSeconds(1.5);

    /// <summary>
    /// Whether saves may be sent. Developer tools switch this off during large changes, and it is off once the local
    /// data was replaced or deleted.
    /// </summary>
    public static bool CanSave = true;

    static UnsavedChanges unsavedChanges;

    /// <summary>
    /// Whether to save at once even without changes. The response tells whether the server has a newer save than this
    /// device.
    /// </summary>
    static bool isSyncRequested;

    /// <summary>Whether the server has confirmed in this run who plays on this device.</summary>
    static bool isPlayerConfirmed;

    static SaveUploadReason saveReason;
    static double lastSaveTime = double.NegativeInfinity;

    /// <summary>Those who wait for the next save.</summary>
    readonly List<SaveCallback> pendingCallbacks = [];
    bool isSending;
    bool wasServerUp;

    static ProgressSync()
    {
        World.OnReset(static () =>
        {
            CanSave = true;
            unsavedChanges = UnsavedChanges.None;
            isSyncRequested = false;
            saveReason = default;
            isPlayerConfirmed = false;
            isStarting = false;
            hasServerAnswered = false;
            lastSaveTime = double.NegativeInfinity;
            finalNotice = null;
            AcceptedDigest = "";
        });
        World.Quitting += SaveBeforeQuit;
    }

    protected override void Wake()
    {
        _ = Task.Run(PreloadTables);
    }

    /// <summary>Loads large tables in the background, so that the first save does not delay a frame.</summary>
    static void PreloadTables()
    {
        _ = SavedGameLayout.Members;
        RuntimeHelpers.RunClassConstructor(typeof(ProfileTable).TypeHandle);
    }

    /// <summary>
    /// Saves when the player returns to the window. Progress made on another device should be found before the player
    /// wins anything here.
    /// </summary>
    protected override void OnBackgroundChanged(bool paused)
    {
        if (!paused && PlayerAccount.IsSignedIn)
            RequestSync();
    }

    /// <summary>Whether a save is pending or will be sent at the end of this frame.</summary>
    internal bool IsBusy
    {
        get
        {
            bool mustSaveNow = isSyncRequested || unsavedChanges == UnsavedChanges.Urgent;
            return isSending || mustSaveNow && CanSave && !SavedGamePopup.HasInstance;
        }
    }

    /// <summary>Requests a save of changes that should not be lost with this device.</summary>
    /// <param name="isUrgent">Whether to save at once, instead of some minutes after the last save.</param>
    public static void RequestSave(bool isUrgent, SaveUploadReason reason)
    {
        if (!CanSave || !ServerLink.IsOpen || SaveData.OpenStore == null)
            return;
        if (isUrgent)
            unsavedChanges = UnsavedChanges.Urgent;
        else if (unsavedChanges == UnsavedChanges.None)
            unsavedChanges = UnsavedChanges.CanWait;
        saveReason = reason;
        SaveData.Save(canWait: true);
        EnsureInstance();
    }

    /// <summary>Saves at once, even without changes, to learn whether the server has a newer save.</summary>
    internal static void RequestSync()
    {
        isSyncRequested = true;
        saveReason = SaveUploadReason.CheckSync;
    }

    /// <summary>Saves at once, even without changes. Reports a failure if the server cannot be reached.</summary>
    public void SaveNow(SaveCallback onDone, SaveUploadReason reason)
    {
        if (!CanSave || !ServerLink.IsUp)
        {
            onDone(isReached: false, isAccepted: false);
            return;
        }
        isSyncRequested = true;
        saveReason = reason;
        pendingCallbacks.Add(onDone);
    }

    /// <summary>
    /// Synchronises at the start of each run, because this device may be new or the player may have continued on
    /// another one.
    /// </summary>
    /// <param name="onDone">
    /// Runs once the server has this device's progress. That may take long: after failed requests, or after the player
    /// has chosen between two saves.
    /// </param>
    public void SyncUntilAccepted(Action onDone)
    {
        RequestSync();
        pendingCallbacks.Add(OnSaved);

        void OnSaved(bool isReached, bool isAccepted)
        {
            if (isAccepted && !isSyncRequested)
                onDone();
            else
                pendingCallbacks.Add(OnSaved);
        }
    }

    protected override void EndOfFrame()
    {
        ShowFinalNotice();
        if (!isSending)
            ReportLostConnection();
        if (!CanSave || isSending || !ServerLink.IsUp || SavedGamePopup.HasInstance || IsInBattle)
            return;
        bool canSync = isSyncRequested && !HasUnfinishedBattle;
        if (canSync || AreChangesDue())
            WriteToDiskOrSend();
    }

    /// <summary>Whether there are changes that have to be saved now.</summary>
    static bool AreChangesDue()
    {
        if (unsavedChanges == UnsavedChanges.None || BattleManager.IsPlaying)
            return false;
        return unsavedChanges == UnsavedChanges.Urgent
            || Time.UnscaledNow - lastSaveTime >= OperatorSettings.SecondsBetweenCloudSaves;
    }

    /// <summary>
    /// Tells those who wait for a save if the connection is lost. The save itself is sent once the server is back.
    /// </summary>
    void ReportLostConnection()
    {
        bool isServerUp = ServerLink.IsUp;
        bool isConnectionLost = wasServerUp && !isServerUp;
        wasServerUp = isServerUp;
        if (isConnectionLost)
            InvokeCallbacks(TakeCallbacks(), isReached: false, isAccepted: false);
    }

    /// <summary>
    /// Writes to disk first, and sends the save in a later frame. Otherwise the game could be killed before it has
    /// written what the server already has. The older state on disk would then be sent with the same save number, and
    /// replace the newer save.
    /// </summary>
    void WriteToDiskOrSend()
    {
        if (!BattleManager.IsPlaying && SaveData.HasUnwrittenChanges)
        {
            SaveData.HurryDelayedSave();
            return;
        }
        isSending = true;
        if (isPlayerConfirmed)
            Send();
        else
            PlayerAccount.Instance.RenewSignIn(HandleRenewedSignIn);
    }

    /// <summary>If the server has answered, the save follows in the next frame.</summary>
    void HandleRenewedSignIn(bool hasAnswered)
    {
        isSending = false;
        isPlayerConfirmed = hasAnswered;
        if (!hasAnswered)
            RetryLater();
    }

    /// <summary>
    /// Whether a battle is running. The tutorial does not count: a player who returns with an empty folder starts in
    /// it, and the server's save may interrupt it.
    /// </summary>
    static bool IsInBattle => BattleManager.IsPlaying && !GameContext.Instance.IsTutorial;

    /// <summary>
    /// Whether there is an unfinished battle, even a paused one. Loading another save would end it and lose everything
    /// collected in it.
    /// </summary>
    static bool HasUnfinishedBattle =>
        IsInBattle || BattleManager.HasInstance && !BattleManager.HasEnded && !GameContext.Instance.IsTutorial;

    SaveCallback[] TakeCallbacks()
    {
        SaveCallback[] all = [.. pendingCallbacks];
        pendingCallbacks.Clear();
        return all;
    }

    static void InvokeCallbacks(SaveCallback[] callbacks, bool isReached, bool isAccepted)
    {
        foreach (SaveCallback callback in callbacks)
            callback(isReached, isAccepted);
    }

    void Send()
    {
        SaveCallback[] callbacks = TakeCallbacks();
        // A batch collects smaller changes. Nobody has asked for this save in particular.
        bool isBatch = !isSyncRequested;
        unsavedChanges = UnsavedChanges.None;
        isSyncRequested = false;
        lastSaveTime = Time.UnscaledNow;
        Func<PlayerProgress> progress = ProgressStore.TakeSnapshot();
        PlayerSave envelope = CreateEnvelope(CurrentPlayer.LoginId);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogSaveSent(
                envelope.CampaignLevel,
                envelope.CombatPower,
                ProtectedData.Get(SaveKeys.Crystals),
                saveReason
            );
        SaveRequests.Upload(progress, envelope, isBatch, reply => HandleResponse(reply, envelope, callbacks));
        // The response to this second message does not matter: the one to the save tells what the server has.
        if (!SaveData.IsCheckingSaveFormat)
            SaveData.CheckSaveFormat(static (_, _) => { });
    }

    /// <param name="reply">Null if the server did not answer.</param>
    void HandleResponse(UploadSaveResponse? reply, PlayerSave sent, SaveCallback[] callbacks)
    {
        isSending = false;
        bool isReached = reply is { Status: ReplyStatus.Ok };
        bool isSamePlayer = sent.PlayerId == CurrentPlayer.LoginId;
        if (reply?.Status == ReplyStatus.WrongDevicePassword && PlayerAccount.IsSignedIn && isSamePlayer)
        {
            PlayerAccount.Instance.HandleRefusedDevicePassword();
            isPlayerConfirmed = false;
            isSyncRequested = true;
        }
        else if (!isReached)
            RetryLater();
        else if (isSamePlayer)
            ApplyResponse(reply!, sent.PossessionsDigest);
        hasServerAnswered |= isReached;
        InvokeCallbacks(callbacks, isReached, isReached && reply!.IsAccepted);
    }

    /// <summary>Creates the message for a save, but without the progress, which another thread adds later.</summary>
    static PlayerSave CreateEnvelope(string id)
    {
        // If the disk is full, the game continues with an older state after a restart. That state must not replace this
        // save. The server notices the conflict, because only this save gets the new installation id.
        if (SavedValues.CannotSave)
            ServerIdentity.RenewInstallationId();
        return new()
        {
            PlayerId = id,
            Version = ServerIdentity.GetSaveVersion(id),
            CampaignLevel = ProtectedData.Get(SaveKeys.CampaignLevel),
            CombatPower = CombatPowerCalculator.GetSavedPower(),
            InstallationId = ServerIdentity.InstallationId,
            SaveNumber = ServerIdentity.IncrementSaveNumber(),
            SafeProgressDigest = SafeProgress.Digest,
        };
    }

    void RetryLater() => CallLater(static () => unsavedChanges = UnsavedChanges.Urgent, RetrySeconds, unscaled: true);

    /// <summary>
    /// Saves when the game ends, so that the player can continue on another device. Blocks for 1.5 seconds at most.
    /// </summary>
    static void SaveBeforeQuit()
    {
        if (
            !CanSave
            || !isPlayerConfirmed
            || !ServerLink.IsUp
            || SavedGamePopup.HasInstance
            || SaveData.OpenStore == null
        )
            return;
        PlayerSave envelope = CreateEnvelope(CurrentPlayer.LoginId);
        SaveRequests.FillEnvelope(envelope, ProgressStore.ReadProgress());
        ByteArrayContent message = new(MessageFormat.Pack(new UploadFrequentSaveRequest { Save = envelope }));
        ServerLink
            .Send(
                HttpMethod.Post,
                ServerEndpoints.Game,
                message,
                RequestExchange.CreateSenderHeaders(ServerEndpoints.Game),
                QuitSaveTimeout
            )
            .Wait(QuitSaveTimeout);
    }
}
