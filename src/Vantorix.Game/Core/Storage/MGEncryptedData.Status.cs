namespace Vantorix.Game;

// Requests that keep the local store and the server's copy of an account from damaging each other.
public sealed partial class MGEncryptedData
{
    const int Unknown = -1;
    const int Encrypted = 1;

    static readonly Dictionary<string, int> encStatus = [];
    static readonly HashSet<string> validatedLastVersions = [];

    internal static GetEncryptionStatusBehaviour? mGetEncryptionStatusBehaviour;
    internal static UpdateLastVersionBehaviour? mUpdateLastVersionBehaviour;

    internal static bool isUpdatingLastVersion { get; private set; }

    static T Sender<T>(ref T? sender)
        where T : Component, new() =>
        sender.IsAlive() ? sender : sender = SingletonObjects.MakePersistent<T>(typeof(T).Name);

    /// <summary>
    /// Asks the server whether an account is marked as encrypted, and calls back with success and the answer. A
    /// positive answer is cached.
    /// </summary>
    public static void CheckEncryptionStatus(string accId, Action<bool, bool> callback)
    {
        Log.Info($"CheckEncryptionStatus accId:{accId}");
        if (encStatus.GetValueOrDefault(accId, Unknown) == Encrypted)
        {
            callback(true, true);
            return;
        }
        Sender(ref mGetEncryptionStatusBehaviour)
            .Request(
                accId,
                (success, encrypted) =>
                {
                    if (success)
                        encStatus[accId] = encrypted ? Encrypted : 0;
                    callback(success, encrypted);
                }
            );
    }

    public static void ValidateEncryptionStatus(string id, Action<bool, bool> callback, int retries) =>
        CheckEncryptionStatus(
            id,
            (success, encrypted) =>
            {
                Log.Info($"ValidateEncryptionStatus id:{id} success:{success} encrypted:{encrypted} retires:{retries}");
                if (success || retries <= 0)
                    callback(success, success && encrypted);
                else
                    ValidateEncryptionStatus(id, callback, retries - 1);
            }
        );

    /// <summary>
    /// Sent with every cloud save until the server has accepted this version once. A refusal loses nothing: the reply
    /// to the save contains the server's progress, and the player is asked before anything is replaced.
    /// </summary>
    public static void UpdateLastVersion(Action<bool, bool> callback)
    {
        if (isIniting)
        {
            Log.Info("UpdateLastVersion: Initing crypto");
            callback(false, false);
            return;
        }
        string key = GetCurLastVersionKey();
        if (validatedLastVersions.Contains(key))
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
        if (isUpdatingLastVersion)
            Log.Warning("WARNING: DUPLICATE UPDATE LAST VERSION!!!");
        isUpdatingLastVersion = true;
        int lastVersion = GetCurLastVersion();
        Log.Info($"UpdateLastVersion Request: {id} {SecurityVersion} {lastVersion}");
        Sender(ref mUpdateLastVersionBehaviour)
            .Request(
                id,
                SecurityVersion,
                lastVersion,
                (success, accepted) =>
                {
                    Log.Info($"UpdateLastVersion Response: {success} {accepted}");
                    if (success)
                        ApplyValidation(key, accepted);
                    isUpdatingLastVersion = false;
                    callback(success, accepted);
                }
            );
    }

    static void ApplyValidation(string key, bool accepted)
    {
        Log.Info("UpdateLastVersion success");
        Log.Info(accepted ? "UpdateLastVersion ACCEPTED" : "UpdateLastVersion DENIED");
        if (!accepted)
            return;
        InitLastVersion();
        validatedLastVersions.Add(key);
    }
}
