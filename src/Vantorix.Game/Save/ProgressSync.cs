using System.Runtime.CompilerServices;

namespace Vantorix.Game;

/// <summary>
/// Saves the player's progress on the server. Features request saves, which are sent at the end of a frame, one at a
/// time and never during a running battle. Each is written to disk first, so the server never has newer data than this
/// device.
/// </summary>
public sealed partial class ProgressSync : PersistentSingleton<ProgressSync>
{
    const float RetrySeconds = 30;
    static readonly TimeSpan QuitSaveTimeout = TimeSpan.FromSeconds(1.5);

    /// <summary>
    /// Whether saves may be sent. Developer tools switch this off during large changes, and it is off once the local
    /// data was replaced or deleted.
    /// </summary>
    public static bool CanSave = true;

    /// <summary>Whether there are changes that the server does not have yet.</summary>
    static bool hasUnsavedChanges;

    /// <summary>Whether to save these changes at once, instead of some minutes after the last save.</summary>
    static bool isUrgent;

    /// <summary>Whether to save at once even without changes.</summary>
    static bool isSaveRequested;

    /// <summary>Whether it has been established in this run which player uses this device.</summary>
    static bool knowsPlayer;

    static SaveUploadReason saveReason;
    static double lastSaveTime = double.NegativeInfinity;

    /// <summary>
    /// Called after the next save. They receive whether the server was reached, and whether it accepted the save.
    /// </summary>
    readonly List<Action<bool, bool>> pendingCallbacks = [];
    bool isSending;
    bool wasServerUp;
    SaveGameBehaviour saveBehaviour = null!;

    static ProgressSync()
    {
        World.OnReset(static () =>
        {
            CanSave = true;
            hasUnsavedChanges = false;
            isUrgent = false;
            isSaveRequested = false;
            knowsPlayer = false;
            isStarting = false;
            hasServerAnswered = false;
            lastSaveTime = double.NegativeInfinity;
            finalNotice = null;
            AcceptedDigest = "";
        });
        World.Quitting += SaveBeforeQuit;
    }

    /// <summary>Returns the player's id on the servers.</summary>
    public static string GetPlayerId(bool noAutoGen = false) => CurrentPlayer.Id;

    protected override void Wake()
    {
        saveBehaviour = GameObject.Add<SaveGameBehaviour>();
        _ = Task.Run(PreloadTables);
    }

    /// <summary>Loads large tables in the background, so that the first save does not delay a frame.</summary>
    static void PreloadTables()
    {
        _ = SavedGameLayout.Rows;
        RuntimeHelpers.RunClassConstructor(typeof(ProfileTable).TypeHandle);
    }

    /// <summary>
    /// Saves when the player returns to the window. Progress made on another device should be found before the player
    /// wins anything here.
    /// </summary>
    protected override void OnAppPause(bool paused)
    {
        if (!paused && PlayerAccount.IsSignedIn)
        {
            isSaveRequested = true;
            saveReason = SaveUploadReason.CheckSync;
        }
    }

    /// <summary>Whether a save is pending or will be sent at the end of this frame.</summary>
    internal bool IsBusy =>
        isSending || CanSave && !SavedGamePopup.HasInstance && (isSaveRequested || hasUnsavedChanges && isUrgent);

    /// <summary>Requests a save of changes that should not be lost with this device.</summary>
    /// <param name="canWait">Whether the save can wait until the last one is some minutes old.</param>
    /// <param name="isForced">Whether to save at once, even if <paramref name="canWait"/> is set.</param>
    public static void RequestSaveOfChanges(bool canWait, bool isForced, SaveUploadReason reason)
    {
        if (!CanSave || !ServerLink.IsOpen || SaveData.OpenStore == null)
            return;
        hasUnsavedChanges = true;
        isUrgent |= isForced || !canWait;
        saveReason = reason;
        SaveData.Save(checkLimit: true);
        EnsureInstance();
    }

    /// <summary>
    /// Synchronises at the start of each run, because this device may be new or the player may have continued on
    /// another one.
    /// </summary>
    /// <param name="done">
    /// Runs once the server has this device's progress. That may take long: after failed requests, or after the player
    /// has chosen between two saves.
    /// </param>
    public void Synchronise(Action done)
    {
        isSaveRequested = true;
        saveReason = SaveUploadReason.CheckSync;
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
    public void SaveNow(Action<bool, bool> done, SaveUploadReason reason)
    {
        if (!CanSave || !ServerLink.IsUp)
        {
            done(false, false);
            return;
        }
        isSaveRequested = true;
        saveReason = reason;
        pendingCallbacks.Add(done);
    }

    protected override void EndOfFrame()
    {
        ShowFinalNotice();
        if (!isSending)
            ReportLostConnection();
        if (!CanSave || isSending || !ServerLink.IsUp || SavedGamePopup.HasInstance || IsInBattle)
            return;
        bool canSendRequested = isSaveRequested && !HasUnfinishedBattle;
        if (canSendRequested || IsSaveDue())
            WriteToDiskOrSend();
    }

    /// <summary>Tells those who wait for a save that it failed. It is sent after the reconnect.</summary>
    void ReportLostConnection()
    {
        bool isServerUp = ServerLink.IsUp;
        bool isConnectionLost = wasServerUp && !isServerUp;
        wasServerUp = isServerUp;
        if (isConnectionLost)
            InvokeCallbacks(TakeCallbacks(), false, false);
    }

    /// <summary>
    /// Writes to disk first, and sends in a later frame. If the game were killed between the two, the older state on
    /// disk would later be sent with the same step number, and replace this save.
    /// </summary>
    void WriteToDiskOrSend()
    {
        if (!BattleManager.IsPlaying && SaveData.HasUnwrittenChanges)
        {
            SaveData.HurryDelayedSave();
            return;
        }
        isSending = true;
        if (knowsPlayer)
            Send();
        else
            PlayerAccount.Instance.RenewSignIn(answered =>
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
    static bool IsInBattle => BattleManager.IsPlaying && !GameContext.Instance.IsTutorial;

    /// <summary>
    /// Whether there is an unfinished battle, even a paused one. Loading another save would end it and lose everything
    /// collected in it.
    /// </summary>
    static bool HasUnfinishedBattle =>
        IsInBattle || BattleManager.HasInstance && !BattleManager.HasEnded && !GameContext.Instance.IsTutorial;

    static bool IsSaveDue() =>
        hasUnsavedChanges
        && !BattleManager.IsPlaying
        && (isUrgent || Time.NowIncludingPauses - lastSaveTime >= OperatorSettings.SecondsBetweenCloudSaves);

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
        lastSaveTime = Time.NowIncludingPauses;
        Func<PlayerProgress> progress = ProgressStore.TakeSnapshot();
        PlayerSave envelope = CreateEnvelope(CurrentPlayer.Id);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogSaveSent(
                envelope.CampaignLevel,
                envelope.CombatPower,
                ProtectedData.Get(SaveKeys.Crystals),
                null,
                saveReason
            );
        saveBehaviour.SaveGame(progress, envelope, isBatch, reply => HandleResponse(reply, envelope, callbacks));
        // Ignore this response. The one to the save itself tells what the server has.
        if (!SaveData.IsSendingLastVersion)
            SaveData.SendLastVersion(static (_, _) => { });
    }

    /// <param name="reply">Null if the server did not answer.</param>
    void HandleResponse(SaveGameVersionedResponse? reply, PlayerSave sent, Action<bool, bool>[] callbacks)
    {
        isSending = false;
        bool isReached = reply is { Status: ReplyStatus.Ok };
        bool isSamePlayer = sent.PlayerId == CurrentPlayer.Id;
        if (reply?.Status == ReplyStatus.WrongPassword && PlayerAccount.IsSignedIn && isSamePlayer)
        {
            PlayerAccount.Instance.HandleRefusedProof();
            knowsPlayer = false;
            isSaveRequested = true;
        }
        else if (!isReached)
            RetryLater();
        else if (isSamePlayer)
            ApplyResponse(reply!, sent.PossessionsDigest);
        hasServerAnswered |= isReached;
        InvokeCallbacks(callbacks, isReached, isReached && reply!.IsAccepted);
    }

    /// <summary>Creates the message for a save. The progress itself is added later, on another thread.</summary>
    static PlayerSave CreateEnvelope(string id)
    {
        // If the disk is full, it keeps an older state. That state must not replace this save after a restart, so give
        // this save another installation id.
        if (SavedValues.CannotSave)
            ServerIdentity.RenewInstallationId();
        return new()
        {
            PlayerId = id,
            Version = ServerIdentity.GetSaveVersion(id),
            CampaignLevel = ProtectedData.Get(SaveKeys.CampaignLevel),
            CombatPower = EquippedLooks.GetSavedCombatPower(),
            InstallationId = ServerIdentity.InstallationId,
            SaveNumber = ServerIdentity.NextSaveStep(),
            SafeProgressDigest = CurrentPlayer.ReplaceableDigest,
        };
    }

    void RetryLater() =>
        CallLater(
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
        if (!CanSave || !knowsPlayer || !ServerLink.IsUp || SavedGamePopup.HasInstance || SaveData.OpenStore == null)
            return;
        PlayerSave envelope = CreateEnvelope(CurrentPlayer.Id);
        SaveGameBehaviour.FillEnvelope(envelope, ProgressStore.ReadProgress());
        ByteArrayContent message = new(MessageFormat.Pack(new SaveGameVersionedBatchRequest { Save = envelope }));
        ServerLink
            .Send(
                HttpMethod.Post,
                ServerEndpoints.Game,
                message,
                RequestExchange.SenderHeaders(ServerEndpoints.PasswordHeader),
                QuitSaveTimeout
            )
            .Wait(QuitSaveTimeout);
    }
}
