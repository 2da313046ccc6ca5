using System.Diagnostics;
using System.Text.Json;

namespace Vantorix.Game;

// Queue of messages for the profile log, and their upload.
public sealed partial class ProfileChangeLog
{
    internal const string QueueKey = "profileLog";
    internal const string DisabledKey = "DisableUpb";
    const string LastMessageNumberKey = "profileLogNumber";
    const string RecentMessagesKey = "profileLogRecent";
    const int MaxRecentMessages = 200;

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
    List<ProfileChange>? loadedRecentMessages;
    bool hasUnsavedMessages;
    bool isUploading;
    bool isConnectionUnstable;

    /// <summary>
    /// Latest messages, the newest last, for the developers' viewer. Those of earlier runs are only kept on developers'
    /// machines.
    /// </summary>
    public List<ProfileChange> RecentMessages => loadedRecentMessages ??= LoadMessages(RecentMessagesKey);

    /// <summary>Messages that the server has not received yet, including those of earlier runs.</summary>
    public IReadOnlyList<ProfileChange> UnsentMessages => QueuedMessages;
    public int UnsentCount => QueuedMessages.Count;

    public bool IsUploading => isUploading;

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
        && QueuedMessages.Count < Settings.MaxWaitingChanges
        && ProtectedData.Get(SaveKeys.FirstPurchaseState) == 0;

    List<ProfileChange> QueuedMessages => loadedQueue ??= LoadMessages(QueueKey);

    void LogChange(ProfileLogMessageKind kind, params (ProfileLogParameter Key, object? Value)[] parameters)
    {
        if (SaveData.OpenStore == null || !Settings.IsLogEnabled)
            return;
        bool hasReachedFirstLevel = ProtectedData.Get(SaveKeys.CampaignLevel) >= 1;
        if (!hasReachedFirstLevel || IsLogDisabled)
            return;
        int number = SaveData.GetInt(LastMessageNumberKey) + 1;
        SaveData.SetInt(LastMessageNumberKey, number, save: false);
        ProfileChange message = new()
        {
            Kind = kind.ToString(),
            SequenceNumber = number,
            Time = (long)(TrustedTime.Instance.UtcNow - DateTime.UnixEpoch).TotalMilliseconds,
            CampaignLevel = ProtectedData.Get(SaveKeys.CampaignLevel),
            GameVersion = VersionCheck.ParseVersionNumber(AppVersion.Text),
            Session = SessionNumber,
            DetailsJson = SerializeParameters(parameters),
        };
        AddMessage(message);
    }

    static string SerializeParameters((ProfileLogParameter Key, object? Value)[] parameters) =>
        JsonSerializer.Serialize(
            parameters.ToDictionary(
                static parameter => parameter.Key.ToString(),
                static parameter => parameter.Value is Enum code ? Convert.ToInt32(code) : parameter.Value
            ),
            JsonOptions
        );

    /// <summary>
    /// Serialises a message and discards it. The first time takes longest, so it should not happen during the game.
    /// </summary>
    internal static void WarmUpSerializer() =>
        JsonSerializer.Serialize(
            new List<ProfileChange>
            {
                new()
                {
                    DetailsJson = SerializeParameters([
                        (ProfileLogParameter.c, 1),
                        (ProfileLogParameter.bt, null),
                        (ProfileLogParameter.gm, ""),
                    ]),
                },
            }
        );

    void AddMessage(ProfileChange message)
    {
        RecentMessages.Add(message);
        if (RecentMessages.Count > MaxRecentMessages)
            RecentMessages.RemoveAt(0);
        QueuedMessages.Add(message);
        if (QueuedMessages.Count > Settings.MaxWaitingChanges)
            QueuedMessages.RemoveAt(0);
        hasUnsavedMessages = true;
        ScheduleUpload(UploadDelay);
    }

    /// <summary>Uploads the messages left over from the last run.</summary>
    protected override void Start() => ScheduleUpload(UploadDelay);

    /// <summary>Stores all changes of a frame together. During a battle, that would take too long.</summary>
    protected override void LateUpdate()
    {
        if (hasUnsavedMessages && !BattleManager.IsPlaying)
            SaveQueue();
    }

    void SaveQueue()
    {
        hasUnsavedMessages = false;
        SaveData.SetString(QueueKey, JsonSerializer.Serialize(QueuedMessages));
        if (DevPanel.Instance.Exists())
            SaveData.SetString(RecentMessagesKey, JsonSerializer.Serialize(RecentMessages));
    }

    static List<ProfileChange> LoadMessages(string key)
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
        if (ServerLink.IsOpen && !isUploading && !IsCallPending(nameof(TryUpload)))
            CallLater(nameof(TryUpload), seconds, unscaled: true);
    }

    public void TryUpload()
    {
        if (isUploading || !Settings.IsUploadEnabled || QueuedMessages.Count == 0 || CanUploadWait)
            return;
        if (BattleManager.IsPlaying)
        {
            ScheduleUpload(Settings.RetrySeconds);
            return;
        }
        isUploading = true;
        List<ProfileChange> sentMessages = GetMessagesForNextUpload();
        long startTime = Stopwatch.GetTimestamp();
        GameRequests.Send<UploadProfileChangesResponse>(
            new UploadProfileChangesRequest
            {
                Changes = sentMessages,
                InstallationId = ServerIdentity.InstallationId,
                LastAppliedCorrection = ProfileCorrections.LastApplied,
            },
            reply => HandleResponse(reply, sentMessages, Stopwatch.GetElapsedTime(startTime)),
            Settings.UploadTimeoutSeconds
        );
    }

    /// <param name="reply">Null if the server did not answer.</param>
    void HandleResponse(UploadProfileChangesResponse? reply, List<ProfileChange> sentMessages, TimeSpan duration)
    {
        bool isConfirmed = reply is { Status: ReplyStatus.Ok };
        isUploading = false;
        bool isTimeout = !isConfirmed && duration.TotalSeconds >= Settings.UploadTimeoutSeconds;
        WarnIfUnstable(isTimeout, sentMessages);
        if (isConfirmed)
            CompleteUpload(reply!);
        else if (QueuedMessages.Count > 0)
            ScheduleUpload(Settings.RetrySeconds);
    }

    /// <summary>Removes the messages that the server has received, and goes on with the others.</summary>
    void CompleteUpload(UploadProfileChangesResponse reply)
    {
        hasUnsavedMessages = true;
        QueuedMessages.RemoveAll(message => message.SequenceNumber <= reply.LastReceivedNumber);
        if (QueuedMessages.Count > 0)
            ScheduleUpload(Settings.BacklogPauseSeconds);
        else
            ProfileCorrections.Apply(reply);
    }

    /// <summary>Warns of a bad connection at the first of several timeouts, but not during a battle.</summary>
    void WarnIfUnstable(bool isTimeout, List<ProfileChange> sentMessages)
    {
        if (isTimeout && BattleManager.IsPlaying)
            return;
        bool hasBecomeUnstable = isTimeout && !isConnectionUnstable;
        isConnectionUnstable = isTimeout;
        if (!hasBecomeUnstable || !Settings.ShouldWarnOfTimeouts)
            return;
        // A purchase is important enough for a dialog, unless another one is open.
        bool hasPurchase = sentMessages.Exists(static message => message.Kind == nameof(ProfileLogMessageKind.IapDone));
        if (hasPurchase && !ConfirmPopup.HasInstance)
            ConfirmPopup.Instance.Show(Localize("unstable_connection"));
        else
            ToastManager.Instance.Show(Localize("unstable_connection"));
    }

    /// <summary>
    /// Returns as many messages as one upload may contain, but at least one. If the server rejected an upload, all
    /// later messages would be stuck.
    /// </summary>
    List<ProfileChange> GetMessagesForNextUpload()
    {
        int maxCount = Math.Min(Settings.MaxChangesPerUpload, QueuedMessages.Count);
        int count = 0;
        int length = 0;
        while (count < maxCount)
        {
            length += QueuedMessages[count].DetailsJson.Length;
            if (length > MaxUploadLength)
                break;
            count++;
        }
        return QueuedMessages[..Math.Max(1, count)];
    }

    /// <summary>
    /// Called when another player takes over. The messages of the new player are then loaded when needed.
    /// </summary>
    public void ForgetLoadedMessages()
    {
        loadedQueue = null;
        loadedRecentMessages = null;
    }
}
