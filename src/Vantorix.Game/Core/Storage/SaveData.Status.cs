namespace Vantorix.Game;

// Two questions to the server, so that a save file cannot damage the player's progress there:
// - Is the account's progress on the server protected? It then replaces that of this device without a question.
// - May this game use the account's save file here? Another version of the game may have written it in another format.
public sealed partial class SaveData
{
    static readonly Dictionary<string, bool> isProtectedByAccount = [];
    static readonly HashSet<string> acceptedFormatKeys = [];

    // The requests that are sent to the server. Tests replace them.
    internal static Action<string, ServerAnswer> ReadSaveProtection = null!;
    internal static Action<string, int, int, ServerAnswer> SendSaveFormat = null!;

    static void UseServerRequests()
    {
        ReadSaveProtection = StatusRequests.ReadSaveProtection;
        SendSaveFormat = StatusRequests.CheckSaveFormat;
    }

    /// <summary>Whether the server has not answered yet if this game may use the save file.</summary>
    internal static bool IsCheckingSaveFormat { get; private set; }

    /// <summary>
    /// Asks the server whether an account's progress is protected there. A positive answer is cached.
    /// </summary>
    public static void CheckSaveProtection(string accountId, ServerAnswer callback)
    {
        Log.Info($"Is the progress of account {accountId} protected?");
        if (isProtectedByAccount.GetValueOrDefault(accountId))
        {
            callback(isAnswered: true, isYes: true);
            return;
        }
        ReadSaveProtection(
            accountId,
            (isAnswered, isProtected) =>
            {
                if (isAnswered)
                    isProtectedByAccount[accountId] = isProtected;
                callback(isAnswered, isProtected);
            }
        );
    }

    public static void CheckSaveProtectionWithRetries(string id, ServerAnswer callback, int retries) =>
        CheckSaveProtection(
            id,
            (isAnswered, isProtected) =>
            {
                Log.Info($"Account {id}: answered {isAnswered}, protected {isProtected}, {retries} retries left");
                if (isAnswered || retries <= 0)
                    callback(isAnswered, isAnswered && isProtected);
                else
                    CheckSaveProtectionWithRetries(id, callback, retries - 1);
            }
        );

    /// <summary>
    /// Asks the server whether this game may use the save file, given the format in which it was last written. The
    /// question comes with every cloud save until the server has said yes once. A refusal loses nothing: the reply to
    /// the save contains the server's progress, and the player is asked before anything is replaced.
    /// </summary>
    public static void CheckSaveFormat(ServerAnswer callback)
    {
        if (IsClosed)
        {
            Log.Info("The server is not asked about the save format: the player's data is not open");
            callback(isAnswered: false, isYes: false);
            return;
        }
        string key = GetLastSaveFormatKey();
        if (acceptedFormatKeys.Contains(key))
        {
            Log.Info("The server is not asked about the save format: it has already accepted it");
            callback(isAnswered: true, isYes: true);
            return;
        }
        if (CurrentPlayer.LoginId is not { Length: > 0 } id)
        {
            Log.Info("The server is not asked about the save format: the player has no id");
            callback(isAnswered: false, isYes: false);
            return;
        }
        if (IsCheckingSaveFormat)
            Log.Warning("The server is asked about the save format again before it has answered");
        IsCheckingSaveFormat = true;
        int lastFormat = GetLastSaveFormat();
        Log.Info($"May player {id} use a save file with format {lastFormat}? The game writes format {SaveFormat}");
        SendSaveFormat(
            id,
            SaveFormat,
            lastFormat,
            (isAnswered, isAccepted) =>
            {
                Log.Info($"Save format: answered {isAnswered}, accepted {isAccepted}");
                if (isAnswered && isAccepted)
                {
                    StoreCurrentSaveFormat();
                    acceptedFormatKeys.Add(key);
                }
                IsCheckingSaveFormat = false;
                callback(isAnswered, isAccepted);
            }
        );
    }
}
