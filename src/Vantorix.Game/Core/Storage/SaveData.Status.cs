namespace Vantorix.Game;

// Requests that keep the local store and the server's copy of an account from damaging each other.
public sealed partial class SaveData
{
    const int UnknownStatus = -1;
    const int EncryptedStatus = 1;

    static readonly Dictionary<string, int> encryptionStatusByAccount = [];
    static readonly HashSet<string> acceptedVersionKeys = [];

    internal static GetEncryptionStatusBehaviour? EncryptionStatusSender;
    internal static UpdateLastVersionBehaviour? LastVersionSender;

    internal static bool IsSendingLastVersion { get; private set; }

    static T GetOrCreateSender<T>(ref T? sender)
        where T : Component, new() =>
        sender.IsAlive() ? sender : sender = SingletonObjects.MakePersistent<T>(typeof(T).Name);

    /// <summary>
    /// Asks the server whether an account is marked as encrypted, and calls back with success and the answer. A
    /// positive answer is cached.
    /// </summary>
    public static void CheckEncryptionStatus(string accId, Action<bool, bool> callback)
    {
        Log.Info($"CheckEncryptionStatus accId:{accId}");
        if (encryptionStatusByAccount.GetValueOrDefault(accId, UnknownStatus) == EncryptedStatus)
        {
            callback(true, true);
            return;
        }
        GetOrCreateSender(ref EncryptionStatusSender)
            .Request(
                accId,
                (success, encrypted) =>
                {
                    if (success)
                        encryptionStatusByAccount[accId] = encrypted ? EncryptedStatus : 0;
                    callback(success, encrypted);
                }
            );
    }

    public static void CheckEncryptionStatusWithRetries(string id, Action<bool, bool> callback, int retries) =>
        CheckEncryptionStatus(
            id,
            (success, encrypted) =>
            {
                Log.Info($"ValidateEncryptionStatus id:{id} success:{success} encrypted:{encrypted} retires:{retries}");
                if (success || retries <= 0)
                    callback(success, success && encrypted);
                else
                    CheckEncryptionStatusWithRetries(id, callback, retries - 1);
            }
        );

    /// <summary>
    /// Sent with every cloud save until the server has accepted this version once. A refusal loses nothing: the reply
    /// to the save contains the server's progress, and the player is asked before anything is replaced.
    /// </summary>
    public static void SendLastVersion(Action<bool, bool> callback)
    {
        if (IsClosed)
        {
            Log.Info("UpdateLastVersion: Initing crypto");
            callback(false, false);
            return;
        }
        string key = GetLastVersionKey();
        if (acceptedVersionKeys.Contains(key))
        {
            Log.Info("UpdateLastVersion: Already validated");
            callback(true, true);
            return;
        }
        if (CurrentPlayer.Id is not { Length: > 0 } id)
        {
            Log.Info("UpdateLastVersion: NULL userId");
            callback(false, false);
            return;
        }
        if (IsSendingLastVersion)
            Log.Warning("WARNING: DUPLICATE UPDATE LAST VERSION!!!");
        IsSendingLastVersion = true;
        int lastVersion = GetLastVersion();
        Log.Info($"UpdateLastVersion Request: {id} {SecurityVersion} {lastVersion}");
        GetOrCreateSender(ref LastVersionSender)
            .Request(
                id,
                SecurityVersion,
                lastVersion,
                (success, accepted) =>
                {
                    Log.Info($"UpdateLastVersion Response: {success} {accepted}");
                    if (success)
                        ApplyLastVersionReply(key, accepted);
                    IsSendingLastVersion = false;
                    callback(success, accepted);
                }
            );
    }

    static void ApplyLastVersionReply(string key, bool accepted)
    {
        Log.Info("UpdateLastVersion success");
        Log.Info(accepted ? "UpdateLastVersion ACCEPTED" : "UpdateLastVersion DENIED");
        if (!accepted)
            return;
        ResetLastVersion();
        acceptedVersionKeys.Add(key);
    }
}
