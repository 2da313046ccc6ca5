/*
 * Remembers the current account's id and a store version per account, as entries of the store
 * itself. Versions go straight into the ints table in memory and ask for no write, so they reach
 * the disk with a later save.
 */
namespace Vantorix.Game;

public sealed partial class MGEncryptedData
{
    public static string GetCurrentId() => GetString("currentID");

    /// <summary>
    /// An empty id is stored too, but then the profile is not updated.
    /// </summary>
    public static void SetCurrentId(string? value)
    {
        Log.Info("SetCurrentId " + value);
        SetString("currentID", value);
        if (string.IsNullOrEmpty(value))
            Log.Error("SET CURRENT ID: NULL");
        else if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.UpdateCurrentProfile();
    }

    /// <summary>Under this key lies the version of the store that the account last ran with.</summary>
    public static string GetCurLastVersionKey(string? accountId = null) =>
        "lastVersion" + (string.IsNullOrEmpty(accountId) ? SyncGameManager.GetCurrentId(true) : accountId);

    public static int GetCurLastVersion() => Read(_encData?.ints, GetCurLastVersionKey(), 0, "GetInt");

    public static void SetCurLastVersion(int value, string? accountId = null)
    {
        if (_encData == null)
            Log.Error("ERROR: SET CURLASTVERSION: null _encData");
        else
            _encData.ints[GetCurLastVersionKey(accountId)] = value;
    }

    /// <summary>
    /// Renew calls this after Replace, because without an open store the version is only logged as
    /// an error.
    /// </summary>
    public static void InitLastVersion(string? accountId = null) => SetCurLastVersion(SecurityVersion, accountId);
}
