using System.Diagnostics;
using System.Text.Json;

namespace Vantorix.Game;

// Queue of messages for the profile log, and their upload.
public sealed partial class ProfileChangeLog
{
    internal const string QueueKey = "profileLog";
    const string LastMessageNumberKey = "profileLogNumber";
    const string RecentMessagesKey = "profileLogRecent";
    const int MaxRecentMessages = 200;
    const int MaxUploadLength = 100_000;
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

    internal const string DisabledKey = "DisableUpb";

    /// <summary>Whether a developer has turned off the log, because changes made for a test mean nothing.</summary>
    static bool IsLogDisabled =>
        DevPanel.Instance is { } panel
        && panel.IsAlive()
        && (panel.IsProfileLogDisabled || SaveData.GetInt(DisabledKey) == 1);

    public bool IsUploading => isUploading;

    public bool CanUpload => Settings.IsUploadEnabled && ServerLink.MayAnswer;

    /// <summary>Whether the upload can wait: beginners cause many changes, and few of them stay.</summary>
    bool CanUploadWait =>
        ProtectedData.Get(SaveKeys.CampaignLevel) < Settings.ImmediateUploadLevel
        && QueuedMessages.Count < Settings.MaxWaitingChanges
        && ProtectedData.Get(SaveKeys.FirstPurchaseState) == 0;

    List<ProfileChange> QueuedMessages => loadedQueue ??= LoadMessages(QueueKey);

    /// <summary>Number of this run of the game, counted from 1.</summary>
    public static int SessionNumber => ProtectedData.Get(SaveKeys.SessionNumber);

    /// <summary>Logs a change. Before campaign level 1, nothing is logged.</summary>
    void LogChange(ProfileLogMessageKind kind, params (ProfileLogParameter Key, object? Value)[] parameters)
    {
        if (
            SaveData.OpenStore == null
            || !Settings.IsLogEnabled
            || ProtectedData.Get(SaveKeys.CampaignLevel) < 1
            || IsLogDisabled
        )
            return;
        int number = SaveData.GetInt(LastMessageNumberKey) + 1;
        SaveData.SetInt(LastMessageNumberKey, number, save: false);
        ProfileChange message = new()
        {
            Kind = kind.ToString(),
            SequenceNumber = number,
            Time = (long)(TrustedTime.Instance.UtcNow - DateTime.UnixEpoch).TotalMilliseconds,
            CampaignLevel = ProtectedData.Get(SaveKeys.CampaignLevel),
            GameVersion = VersionCheckBehaviour.VersionNumberOf(AppVersion.Text),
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

    /// <summary>Serialises a message without storing it, because the first time takes longest.</summary>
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
        UploadIn(UploadDelay);
    }

    /// <summary>Messages left over from the last run are sent without waiting for a new change.</summary>
    protected override void Start() => UploadIn(UploadDelay);

    /// <summary>Stores all changes of a frame together, but not during a battle.</summary>
    protected override void LateUpdate()
    {
        if (hasUnsavedMessages && !BattleManager.IsPlaying)
            SaveQueue();
    }

    void SaveQueue()
    {
        hasUnsavedMessages = false;
        SaveData.SetString(QueueKey, JsonSerializer.Serialize(QueuedMessages));
        if (DevPanel.Instance.IsAlive())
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

    void UploadIn(float seconds)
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
            UploadIn(Settings.RetrySeconds);
            return;
        }
        isUploading = true;
        List<ProfileChange> sent = MessagesForNextUpload();
        long startTime = Stopwatch.GetTimestamp();
        GameObject
            .GetOrAdd<ProfileLogUploader>()
            .Upload(
                sent,
                reply =>
                {
                    isUploading = false;
                    double seconds = Stopwatch.GetElapsedTime(startTime).TotalSeconds;
                    WarnIfUnstable(isTimeout: reply == null && seconds >= Settings.UploadTimeoutSeconds, sent);
                    hasUnsavedMessages |= reply != null;
                    QueuedMessages.RemoveAll(message => message.SequenceNumber <= reply?.LastReceivedNumber);
                    if (QueuedMessages.Count > 0)
                        UploadIn(reply == null ? Settings.RetrySeconds : Settings.BacklogPauseSeconds);
                    else if (reply != null)
                        ApplyCorrection(reply);
                }
            );
    }

    /// <summary>
    /// Warns of a bad connection at the first timeout in a row, but not during a battle. After a purchase it uses a
    /// dialog, unless another one is open.
    /// </summary>
    void WarnIfUnstable(bool isTimeout, List<ProfileChange> sent)
    {
        if (isTimeout && BattleManager.IsPlaying)
            return;
        bool isNew = isTimeout && !isConnectionUnstable;
        isConnectionUnstable = isTimeout;
        if (!isNew || !Settings.ShouldWarnOfTimeouts)
            return;
        bool hasPurchase = sent.Exists(static message => message.Kind == nameof(ProfileLogMessageKind.IapDone));
        if (hasPurchase && !ConfirmPopup.HasInstance)
            ConfirmPopup.Instance.Show(Localize("unstable_connection"));
        else
            ToastManager.Instance.Show(Localize("unstable_connection"));
    }

    /// <summary>
    /// Returns the messages for the next upload. It is limited, because the server would reject a longer one, and
    /// everything behind it would be stuck.
    /// </summary>
    List<ProfileChange> MessagesForNextUpload()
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
    /// Forgets the loaded messages after a change of player, so that those of the new player are loaded.
    /// </summary>
    public void ForgetLoadedMessages()
    {
        loadedQueue = null;
        loadedRecentMessages = null;
    }

    sealed class ProfileLogUploader : RequestBehaviour<UpdateProfileRequest, UpdateProfileResponse>
    {
        /// <summary>Calls back with null if the server has not confirmed the messages.</summary>
        public void Upload(List<ProfileChange> messages, Action<UpdateProfileResponse?> done) =>
            SendRequest(
                new()
                {
                    Changes = messages,
                    InstallationId = ServerIdentity.InstallationId,
                    LastAppliedCorrection = SaveData.GetInt(LastCorrectionKey),
                },
                reply => done(reply is { Status: ReplyStatus.Ok } ? reply : null),
                timeout: Settings.UploadTimeoutSeconds
            );
    }
}
