using System.Diagnostics;
using System.Text.Json;

namespace Vantorix.Game;

// The queue of changes that are waiting for the server, and their upload.
public sealed partial class ProfileChangeLog
{
    internal const string QueueKey = "profileLog";
    internal const string DisabledKey = "DisableUpb";
    const string LastSequenceNumberKey = "profileLogNumber";
    const string RecentChangesKey = "profileLogRecent";
    const int MaxRecentChanges = 200;

    /// <summary>In characters. The server rejects uploads that are much longer.</summary>
    const int MaxUploadLength = 100_000;

    /// <summary>Seconds between a change and its upload.</summary>
    const float UploadDelay = 5;

    static readonly JsonSerializerOptions JsonOptions = new()
    {
        IncludeFields = true,
        NumberHandling = System.Text.Json.Serialization.JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    List<ProfileChange>? loadedQueue;
    List<ProfileChange>? loadedRecentChanges;
    bool hasUnsavedChanges;
    bool isConnectionUnstable;

    /// <summary>
    /// Latest changes, the newest last, for the developers' viewer. Those of earlier runs are only kept on developers'
    /// machines.
    /// </summary>
    public List<ProfileChange> RecentChanges => loadedRecentChanges ??= LoadChanges(RecentChangesKey);

    /// <summary>Changes that the server has not received yet, including those of earlier runs.</summary>
    public List<ProfileChange> PendingChanges => loadedQueue ??= LoadChanges(QueueKey);

    public int PendingCount => PendingChanges.Count;

    public bool IsUploading { get; private set; }

    public bool CanUpload => Settings.IsUploadEnabled && ServerLink.MayAnswer;

    /// <summary>Number of this run of the game, counted from 1.</summary>
    public static int SessionNumber => ProtectedData.Get(SaveKeys.TotalSessions);

    /// <summary>Whether a developer has turned off the log, because changes made for a test mean nothing.</summary>
    static bool IsLogDisabled =>
        DevPanel.Instance is { } panel
        && panel.Exists()
        && (panel.Data.IsProfileLogDisabled || SaveData.GetInt(DisabledKey) == 1);

    /// <summary>
    /// Whether the upload can wait. Beginners cause many changes, but most of them soon stop playing. Those who have
    /// bought something are more important.
    /// </summary>
    bool CanUploadWait =>
        ProtectedData.Get(SaveKeys.CampaignLevel) < Settings.ImmediateUploadLevel
        && PendingCount < Settings.MaxPendingChanges
        && ProtectedData.Get(SaveKeys.FirstPurchaseState) == 0;

    /// <summary>Adds a change to the queue.</summary>
    /// <param name="kind">What the change is called on the server, as are the names of its details.</param>
    void LogChange(string kind, params (string Name, object? Value)[] details)
    {
        if (SaveData.OpenStore == null || !Settings.IsLogEnabled)
            return;
        bool hasReachedFirstLevel = ProtectedData.Get(SaveKeys.CampaignLevel) >= 1;
        if (!hasReachedFirstLevel || IsLogDisabled)
            return;
        int number = SaveData.GetInt(LastSequenceNumberKey) + 1;
        SaveData.SetInt(LastSequenceNumberKey, number, save: false);
        ProfileChange change = new()
        {
            Kind = kind,
            SequenceNumber = number,
            Time = (long)(TrustedTime.Instance.UtcNow - DateTime.UnixEpoch).TotalMilliseconds,
            CampaignLevel = ProtectedData.Get(SaveKeys.CampaignLevel),
            GameVersion = AppVersion.Number,
            Session = SessionNumber,
            DetailsJson = SerializeDetails(details),
        };
        Enqueue(change);
    }

    /// <summary>Returns the details as a JSON object. Enums are sent as numbers.</summary>
    static string SerializeDetails((string Name, object? Value)[] details) =>
        JsonSerializer.Serialize(
            details.ToDictionary(
                static detail => detail.Name,
                static detail => detail.Value is Enum code ? Convert.ToInt32(code) : detail.Value
            ),
            JsonOptions
        );

    /// <summary>
    /// Serialises a change and discards it. The first time takes longest, so it should not happen during the game.
    /// </summary>
    internal static void WarmUpSerializer() =>
        JsonSerializer.Serialize(
            new List<ProfileChange> { new() { DetailsJson = SerializeDetails([("c", 1), ("bt", null), ("gm", "")]) } }
        );

    void Enqueue(ProfileChange change)
    {
        RecentChanges.Add(change);
        if (RecentChanges.Count > MaxRecentChanges)
            RecentChanges.RemoveAt(0);
        PendingChanges.Add(change);
        if (PendingCount > Settings.MaxPendingChanges)
            PendingChanges.RemoveAt(0);
        hasUnsavedChanges = true;
        ScheduleUpload(UploadDelay);
    }

    /// <summary>Uploads the changes left over from the last run.</summary>
    protected override void Start() => ScheduleUpload(UploadDelay);

    /// <summary>Stores all changes of a frame together. During a battle, that would take too long.</summary>
    protected override void LateUpdate()
    {
        if (hasUnsavedChanges && !BattleManager.IsPlaying)
            SaveQueue();
    }

    void SaveQueue()
    {
        hasUnsavedChanges = false;
        SaveData.SetString(QueueKey, JsonSerializer.Serialize(PendingChanges));
        if (DevPanel.Instance.Exists())
            SaveData.SetString(RecentChangesKey, JsonSerializer.Serialize(RecentChanges));
    }

    static List<ProfileChange> LoadChanges(string key)
    {
        try
        {
            return JsonSerializer.Deserialize<List<ProfileChange>>(SaveData.GetString(key, "[]")) ?? [];
        }
        catch (JsonException)
        {
            return [];
        }
    }

    void ScheduleUpload(float seconds)
    {
        if (ServerLink.IsOpen && !IsUploading && !IsCallPending(nameof(TryUpload)))
            CallLater(nameof(TryUpload), seconds, unscaled: true);
    }

    /// <summary>
    /// Uploads the oldest changes. If that is not possible or not necessary yet, the next change schedules another
    /// attempt.
    /// </summary>
    public void TryUpload()
    {
        if (IsUploading || !Settings.IsUploadEnabled || PendingCount == 0 || CanUploadWait)
            return;
        if (BattleManager.IsPlaying)
        {
            ScheduleUpload(Settings.RetrySeconds);
            return;
        }
        IsUploading = true;
        List<ProfileChange> sentChanges = GetChangesForNextUpload();
        long startTime = Stopwatch.GetTimestamp();
        GameRequests.Send<UploadProfileChangesResponse>(
            new UploadProfileChangesRequest
            {
                Changes = sentChanges,
                InstallationId = ServerIdentity.InstallationId,
                LastAppliedCorrection = ProfileCorrections.LastApplied,
            },
            reply => HandleResponse(reply, sentChanges, Stopwatch.GetElapsedTime(startTime)),
            Settings.UploadTimeoutSeconds
        );
    }

    /// <summary>
    /// Returns as many changes as one upload may contain, but at least one. If the server rejected an upload, all later
    /// changes would be stuck.
    /// </summary>
    List<ProfileChange> GetChangesForNextUpload()
    {
        int maxCount = Math.Min(Settings.MaxChangesPerUpload, PendingCount);
        int count = 0;
        int length = 0;
        while (count < maxCount)
        {
            length += PendingChanges[count].DetailsJson.Length;
            if (length > MaxUploadLength)
                break;
            count++;
        }
        return PendingChanges[..Math.Max(1, count)];
    }

    /// <param name="reply">Null if the server did not answer.</param>
    void HandleResponse(UploadProfileChangesResponse? reply, List<ProfileChange> sentChanges, TimeSpan duration)
    {
        bool isConfirmed = reply is { Status: ReplyStatus.Ok };
        IsUploading = false;
        bool isTimeout = !isConfirmed && duration.TotalSeconds >= Settings.UploadTimeoutSeconds;
        WarnIfUnstable(isTimeout, sentChanges);
        if (isConfirmed)
            CompleteUpload(reply!);
        else if (PendingCount > 0)
            ScheduleUpload(Settings.RetrySeconds);
    }

    /// <summary>Removes the changes that the server has received, and goes on with the others.</summary>
    void CompleteUpload(UploadProfileChangesResponse reply)
    {
        hasUnsavedChanges = true;
        PendingChanges.RemoveAll(change => change.SequenceNumber <= reply.LastReceivedChange);
        if (PendingCount > 0)
            ScheduleUpload(Settings.BacklogPauseSeconds);
        else
            ProfileCorrections.Apply(reply);
    }

    /// <summary>Warns of a bad connection at the first of several timeouts, but not during a battle.</summary>
    void WarnIfUnstable(bool isTimeout, List<ProfileChange> sentChanges)
    {
        if (isTimeout && BattleManager.IsPlaying)
            return;
        bool hasBecomeUnstable = isTimeout && !isConnectionUnstable;
        isConnectionUnstable = isTimeout;
        if (!hasBecomeUnstable || !Settings.ShouldWarnOfTimeouts)
            return;
        // A purchase is important enough for a dialog, unless another one is open.
        bool hasPurchase = sentChanges.Exists(static change => change.Kind == PurchaseKind);
        if (hasPurchase && !ConfirmPopup.HasInstance)
            ConfirmPopup.Instance.Show(Localize("save_connection_unstable"));
        else
            ToastManager.Instance.Show(Localize("save_connection_unstable"));
    }

    /// <summary>
    /// Called when another player takes over. The changes of the new player are then loaded when needed.
    /// </summary>
    public void ForgetLoadedChanges()
    {
        loadedQueue = null;
        loadedRecentChanges = null;
    }
}
