using System.Runtime.CompilerServices;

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

    /// <summary>Something changed; it cannot wait for long; it is to be saved whatever goes on.</summary>
    static bool isAsked, isUrgent, isWanted;

    /// <summary>The server has said in this run whose progress this device has.</summary>
    static bool knowsPlayer;

    static SendSaveReason reason;
    static double lastSave = double.NegativeInfinity;

    readonly List<Action<bool, bool>> waiting = [];
    bool isSending, wasUp;
    SaveGameVersionedBehaviour sender = null!;

    static SyncGameManager()
    {
        World.OnReset(static () =>
        {
            (canSave, isAsked, isUrgent, isWanted, knowsPlayer, isStarting, hasMet, lastSave) = (true, false, false, false, false, false, false, double.NegativeInfinity);
            (lastWord, Safe) = (null, "");
        });
        World.Quitting += SaveBeforeQuit;
    }

    /// <summary>The id by which the servers know the player.</summary>
    public static string GetCurrentOrDeviceId(bool noAutoGen = false) => WhoPlays.Id;

    protected override void Wake()
    {
        SetInstance(this);
        GameObject.Persist();
        sender = GameObject.Add<SaveGameVersionedBehaviour>();
        _ = Task.Run(Prepare);
    }

    /// <summary>The long tables are read beside the game, so that the first save costs no frame.</summary>
    static void Prepare()
    {
        _ = SaveRecord.Rows;
        RuntimeHelpers.RunClassConstructor(typeof(ProfileTable).TypeHandle);
    }

    /// <summary>The player comes back to a window that was left open: he may have played on elsewhere, and should hear of it before he wins anything here.</summary>
    protected override void OnAppPause(bool paused)
    {
        if (!paused && MGMonoAccount.IsSignedIn)
            (isWanted, reason) = (true, SendSaveReason.CheckSync);
    }

    /// <summary>A save is on its way or will leave at the end of this frame.</summary>
    internal bool IsBusy => isSending || canSave && !SavedGamePopup.hasInstance && (isWanted || isAsked && isUrgent);

    /// <summary>Something changed that should not be lost with this device.</summary>
    /// <param name="checkSyncOnDataChanged">It can wait until the last save is some minutes old.</param>
    /// <param name="forceSync">It cannot wait.</param>
    public static void SaveBatchData(bool checkSyncOnDataChanged, bool forceSync, SendSaveReason reason)
    {
        if (!canSave || !ServerLink.IsOpen || MGEncryptedData.encData == null)
            return;
        isAsked = true;
        isUrgent |= forceSync || !checkSyncOnDataChanged;
        SyncGameManager.reason = reason;
        MGEncryptedData.Save(checkLimit: true);
        InitInstance();
    }

    /// <summary>At the start of each run: this device may be new, or another one may have played on.</summary>
    /// <param name="done">Once the server has this device's progress, however late that is: after lost answers, and after the player's choice between two games.</param>
    public void CheckSync(Action done)
    {
        (isWanted, reason) = (true, SendSaveReason.CheckSync);
        waiting.Add(Told);

        void Told(bool isReached, bool isTaken)
        {
            if (isTaken && !isWanted)
                done();
            else
                waiting.Add(Told);
        }
    }

    /// <summary>Saves now and tells how it went: whether the server was reached, and whether it took the save.</summary>
    public void SaveData(Action<bool, bool> completeCallback, SendSaveReason reason)
    {
        if (!canSave || !ServerLink.IsUp)
        {
            completeCallback(false, false);
            return;
        }
        (isWanted, SyncGameManager.reason) = (true, reason);
        waiting.Add(completeCallback);
    }

    protected override void EndOfFrame()
    {
        InsistOnEnd();
        if (!isSending && wasUp != ServerLink.IsUp)
        {
            wasUp = !wasUp;
            // What has not left until the server went leaves only when it is back.
            if (!wasUp)
                Tell(TakeWaiting(), false, false);
        }
        if (!canSave || isSending || !ServerLink.IsUp || SavedGamePopup.hasInstance || IsInBattle || (!isWanted || HasBattle) && !IsDue())
            return;
        // The disk first: after a kill its older state would come with the same step, and win.
        if (!GameManager.isPlaying && MGEncryptedData.HasUnwritten)
        {
            MGEncryptedData.Hurry();
            return;
        }
        isSending = true;
        if (knowsPlayer)
            Send();
        else
            MGMonoAccount.Instance.Return(answered =>
            {
                isSending = false;
                knowsPlayer = answered;
                if (!answered)
                    TryLater();
            });
    }

    /// <summary>The very first flight may be interrupted: whoever comes back with an empty folder begins with it.</summary>
    static bool IsInBattle => GameManager.isPlaying && !GameContext.Instance.isTutorial;

    /// <summary>Paused or not: another progress would end it, and all that flies along would be gone.</summary>
    static bool HasBattle => IsInBattle || GameManager.hasInstance && !GameManager.HasEnded && !GameContext.Instance.isTutorial;

    static bool IsDue() =>
        isAsked && !GameManager.isPlaying && (isUrgent || Time.UnscaledNow - lastSave >= ItemManager.sync_data_capping);

    Action<bool, bool>[] TakeWaiting()
    {
        Action<bool, bool>[] all = [.. waiting];
        waiting.Clear();
        return all;
    }

    static void Tell(Action<bool, bool>[] told, bool isReached, bool isTaken)
    {
        foreach (Action<bool, bool> tell in told)
            tell(isReached, isTaken);
    }

    void Send()
    {
        Action<bool, bool>[] told = TakeWaiting();
        bool isBatch = !isWanted;
        (isAsked, isUrgent, isWanted, lastSave) = (false, false, false, Time.UnscaledNow);
        string id = WhoPlays.Id;
        Func<SyncData> progress = SyncDataUtil.TakePicture();
        SavedDataVersioned envelope = Envelope(id);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnSendSaveData(envelope.lv, envelope.cp, DecodeData.Get(GAMESTATE.CRYSTAl), null, reason);
        sender.SaveData(progress, envelope, isBatch, reply =>
        {
            isSending = false;
            bool success = reply is { status: ReplyStatus.Ok };
            if (reply?.status == ReplyStatus.WrongPassword && MGMonoAccount.IsSignedIn && id == WhoPlays.Id)
            {
                MGMonoAccount.Instance.Lose();
                (knowsPlayer, isWanted) = (false, true);
            }
            else if (!success)
                TryLater();
            else if (id == WhoPlays.Id)
                Take(reply!, envelope.have);
            hasMet |= success;
            Tell(told, success, success && reply!.accepted);
        });
        // Nothing waits for that answer: the save's own tells what the server has.
        if (!MGEncryptedData.isUpdatingLastVersion)
            MGEncryptedData.UpdateLastVersion(static (_, _) => { });
    }

    static SavedDataVersioned Envelope(string id)
    {
        // What a full disk still holds must not count as the later state of what the server gets now.
        if (Prefs.CannotSave)
            SyncUtils.RenewInstallation();
        return new()
        {
            id = id,
            version = SyncUtils.GetVersionByID(id),
            lv = DecodeData.Get(GAMESTATE.LEVEL),
            cp = MGEncryptedData.GetInt("CombatPower"),
            inst = SyncUtils.Installation,
            step = SyncUtils.NextSaveStep(),
            safe = WhoPlays.SafeElsewhere,
        };
    }

    void TryLater() => Invoke(static () => isAsked = isUrgent = true, Patience, unscaled: true);

    /// <summary>So that another device can go on from here. Nobody waits longer than a moment for it.</summary>
    static void SaveBeforeQuit()
    {
        if (!canSave || !knowsPlayer || !ServerLink.IsUp || SavedGamePopup.hasInstance || MGEncryptedData.encData == null)
            return;
        SavedDataVersioned envelope = Envelope(WhoPlays.Id);
        SaveGameVersionedBehaviour.Fill(envelope, SyncDataUtil.GetAllPlayerPrefData());
        ByteArrayContent message = new(Messages.Pack(new SaveGameVersionedBatchRequest { data = envelope }));
        ServerLink.Send(HttpMethod.Post, Doors.Game, message, Exchange.Sender(Doors.PasswordHeader), LastChance).Wait(LastChance);
    }
}
