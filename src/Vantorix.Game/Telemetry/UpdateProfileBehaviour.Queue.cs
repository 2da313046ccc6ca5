using System.Diagnostics;
using System.Text.Json;

namespace Vantorix.Game;

// Queue of messages for the profile log, and their upload.
public sealed partial class UpdateProfileBehaviour
{
    internal const string StoredKey = "profileLog";
    const string NumberKey = "profileLogNumber";
    const string RecentKey = "profileLogRecent";
    const int MaxRecent = 200;
    const int MaxSentLength = 100_000;
    const float UploadDelay = 5;

    static readonly JsonSerializerOptions JsonOptions = new()
    {
        IncludeFields = true,
        NumberHandling = System.Text.Json.Serialization.JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    List<UpdateProfileMessage>? queued;
    List<UpdateProfileMessage>? recent;
    bool isChanged;
    bool isUploading;
    bool isUnstable;

    /// <summary>
    /// Latest messages, the newest last, for the developers' viewer. Those of earlier runs are only kept on developers'
    /// machines.
    /// </summary>
    public List<UpdateProfileMessage> Recent => recent ??= Load(RecentKey);

    /// <summary>Messages that the server has not received yet, including those of earlier runs.</summary>
    public IReadOnlyList<UpdateProfileMessage> Unsent => Queued;
    public int Waiting => Queued.Count;

    internal const string DisabledKey = "DisableUpb";

    /// <summary>Whether a developer has turned off the log, because changes made for a test mean nothing.</summary>
    static bool IsLogDisabled =>
        MGDebugHotkey.instance is { } panel
        && panel.IsAlive()
        && (panel.toggleHack || MGEncryptedData.GetInt(DisabledKey) == 1);

    public bool IsUploading => isUploading;

    public bool CanUpload => config.upload && ServerLink.MayAnswer;

    /// <summary>Whether the upload can wait: beginners cause many changes, and few of them stay.</summary>
    bool CanUploadWait =>
        DecodeData.Get(SaveKeys.LEVEL) < config.startLv
        && Queued.Count < config.limit
        && DecodeData.Get(SaveKeys.FIRST_BUY_INAPP) == 0;

    List<UpdateProfileMessage> Queued => queued ??= Load(StoredKey);

    /// <summary>Number of this run of the game, counted from 1.</summary>
    public static int Session => DecodeData.Get(SaveKeys.SESSION_PLAY);

    /// <summary>Logs a change. Before campaign level 1, nothing is logged.</summary>
    void Queue(UpdateProfileMessageId kind, params (UpdateProfileKey Key, object? Value)[] parameters)
    {
        if (MGEncryptedData.encData == null || !config.enabled || DecodeData.Get(SaveKeys.LEVEL) < 1 || IsLogDisabled)
            return;
        int number = MGEncryptedData.GetInt(NumberKey) + 1;
        MGEncryptedData.SetInt(NumberKey, number, save: false);
        UpdateProfileMessage message = new()
        {
            m = kind.ToString(),
            i = number,
            t = (long)(TrustedTime.Instance.UtcNow - DateTime.UnixEpoch).TotalMilliseconds,
            c = DecodeData.Get(SaveKeys.LEVEL),
            av = CheckVersionUpdate.NumberOf(AppVersion.Text),
            s = Session,
            v = SerializeParameters(parameters),
        };
        AddMessage(message);
    }

    static string SerializeParameters((UpdateProfileKey Key, object? Value)[] parameters) =>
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
            new List<UpdateProfileMessage>
            {
                new()
                {
                    v = SerializeParameters([
                        (UpdateProfileKey.c, 1),
                        (UpdateProfileKey.bt, null),
                        (UpdateProfileKey.gm, ""),
                    ]),
                },
            }
        );

    void AddMessage(UpdateProfileMessage message)
    {
        Recent.Add(message);
        if (Recent.Count > MaxRecent)
            Recent.RemoveAt(0);
        Queued.Add(message);
        if (Queued.Count > config.limit)
            Queued.RemoveAt(0);
        isChanged = true;
        UploadIn(UploadDelay);
    }

    /// <summary>Messages left over from the last run are sent without waiting for a new change.</summary>
    protected override void Start() => UploadIn(UploadDelay);

    /// <summary>Stores all changes of a frame together, but not during a battle.</summary>
    protected override void LateUpdate()
    {
        if (isChanged && !GameManager.isPlaying)
            SaveQueue();
    }

    void SaveQueue()
    {
        isChanged = false;
        MGEncryptedData.SetString(StoredKey, JsonSerializer.Serialize(Queued));
        if (MGDebugHotkey.instance.IsAlive())
            MGEncryptedData.SetString(RecentKey, JsonSerializer.Serialize(Recent));
    }

    static List<UpdateProfileMessage> Load(string key)
    {
        try
        {
            return JsonSerializer.Deserialize<List<UpdateProfileMessage>>(MGEncryptedData.GetString(key, "[]")) ?? [];
        }
        catch (JsonException)
        {
            return [];
        }
    }

    void UploadIn(float seconds)
    {
        if (ServerLink.IsOpen && !isUploading && !IsInvoking(nameof(TryUpload)))
            Invoke(nameof(TryUpload), seconds, unscaled: true);
    }

    public void TryUpload()
    {
        if (isUploading || !config.upload || Queued.Count == 0 || CanUploadWait)
            return;
        if (GameManager.isPlaying)
        {
            UploadIn(config.recon);
            return;
        }
        isUploading = true;
        List<UpdateProfileMessage> sent = NextToSend();
        long startTime = Stopwatch.GetTimestamp();
        GameObject
            .GetOrAdd<UpdateProfileSender>()
            .Send(
                sent,
                reply =>
                {
                    isUploading = false;
                    double seconds = Stopwatch.GetElapsedTime(startTime).TotalSeconds;
                    WarnIfUnstable(isTimeout: reply == null && seconds >= config.timeout, sent);
                    isChanged |= reply != null;
                    Queued.RemoveAll(message => message.i <= reply?.last);
                    if (Queued.Count > 0)
                        UploadIn(reply == null ? config.recon : config.fastRetry);
                    else if (reply != null)
                        SetProfile(reply);
                }
            );
    }

    /// <summary>
    /// Warns of a bad connection at the first timeout in a row, but not during a battle. After a purchase it uses a
    /// dialog, unless another one is open.
    /// </summary>
    void WarnIfUnstable(bool isTimeout, List<UpdateProfileMessage> sent)
    {
        if (isTimeout && GameManager.isPlaying)
            return;
        bool isNew = isTimeout && !isUnstable;
        isUnstable = isTimeout;
        if (!isNew || !config.warnUnsConn)
            return;
        bool hasPurchase = sent.Exists(static message => message.m == nameof(UpdateProfileMessageId.IapDone));
        if (hasPurchase && !DialogConfirm.hasInstance)
            DialogConfirm.Instance.Show(Localize("unstable_connection"));
        else
            ToastManager.instance.Show(Localize("unstable_connection"));
    }

    /// <summary>
    /// Returns the messages for the next upload. It is limited, because the server would reject a longer one, and
    /// everything behind it would be stuck.
    /// </summary>
    List<UpdateProfileMessage> NextToSend()
    {
        int maxCount = Math.Min(config.perReq, Queued.Count);
        int count = 0;
        int length = 0;
        while (count < maxCount)
        {
            length += Queued[count].v.Length;
            if (length > MaxSentLength)
                break;
            count++;
        }
        return Queued[..Math.Max(1, count)];
    }

    /// <summary>
    /// Forgets the loaded messages after a change of player, so that those of the new player are loaded.
    /// </summary>
    public void UpdateCurrentProfile()
    {
        queued = null;
        recent = null;
    }

    sealed class UpdateProfileSender : RequestBehaviour<UpdateProfileRequest, UpdateProfileResponse>
    {
        /// <summary>Calls back with null if the server has not confirmed the messages.</summary>
        public void Send(List<UpdateProfileMessage> messages, Action<UpdateProfileResponse?> done) =>
            SendRequest(
                new()
                {
                    messages = messages,
                    inst = SyncUtils.Installation,
                    corrected = MGEncryptedData.GetInt(CorrectedKey),
                },
                reply => done(reply is { status: ReplyStatus.Ok } ? reply : null),
                timeout: config.timeout
            );
    }
}
