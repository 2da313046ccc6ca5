namespace Vantorix.Game;

// Requests that keep the local store and the server's copy of an account from damaging each other.
public sealed partial class SaveData
{
    static readonly Dictionary<string, bool> isEncryptedByAccount = [];
    static readonly HashSet<string> acceptedVersionKeys = [];

    // The requests that are sent to the server. Tests replace them.
    internal static Action<string, Action<bool, bool>> ReadEncryptionStatus = null!;
    internal static Action<string, int, int, Action<bool, bool>> SendVersion = null!;

    static void UseServerForStatus()
    {
        ReadEncryptionStatus = StatusRequests.ReadEncryptionStatus;
        SendVersion = StatusRequests.SendVersion;
    }

    internal static bool IsSendingLastVersion { get; private set; }

    /// <summary>Asks the server whether an account is marked as encrypted. A positive answer is cached.</summary>
    /// <param name="callback">Receives whether the server has answered, and whether the account is encrypted.</param>
    public static void CheckEncryptionStatus(string accountId, Action<bool, bool> callback)
    {
        Log.Info($"Is account {accountId} encrypted?");
        if (isEncryptedByAccount.GetValueOrDefault(accountId))
        {
            callback(true, true);
            return;
        }
        ReadEncryptionStatus(
            accountId,
            (success, encrypted) =>
            {
                if (success)
                    isEncryptedByAccount[accountId] = encrypted;
                callback(success, encrypted);
            }
        );
    }

    public static void CheckEncryptionStatusWithRetries(string id, Action<bool, bool> callback, int retries) =>
        CheckEncryptionStatus(
            id,
            (success, encrypted) =>
            {
                Log.Info($"Account {id}: success {success}, encrypted {encrypted}, {retries} retries left");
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
    /// <param name="callback">Receives whether the server has answered, and whether it accepts the version.</param>
    public static void SendLastVersion(Action<bool, bool> callback)
    {
        if (IsClosed)
        {
            Log.Info("Last version not sent: the player's data is not open");
            callback(false, false);
            return;
        }
        string key = GetLastVersionKey();
        if (acceptedVersionKeys.Contains(key))
        {
            Log.Info("Last version not sent: the server has already accepted it");
            callback(true, true);
            return;
        }
        if (CurrentPlayer.Id is not { Length: > 0 } id)
        {
            Log.Info("Last version not sent: the player has no id");
            callback(false, false);
            return;
        }
        if (IsSendingLastVersion)
            Log.Warning("The last version is sent again before the server has answered");
        IsSendingLastVersion = true;
        int lastVersion = GetLastVersion();
        Log.Info($"Sending the last version: player {id}, game {SecurityVersion}, save {lastVersion}");
        SendVersion(
            id,
            SecurityVersion,
            lastVersion,
            (success, accepted) =>
            {
                Log.Info($"Last version: success {success}, accepted {accepted}");
                if (success)
                    ApplyLastVersionReply(key, accepted);
                IsSendingLastVersion = false;
                callback(success, accepted);
            }
        );
    }

    static void ApplyLastVersionReply(string key, bool accepted)
    {
        if (!accepted)
            return;
        ResetLastVersion();
        acceptedVersionKeys.Add(key);
    }
}
