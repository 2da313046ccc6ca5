/*
 * Sets the id of the current account and keeps, in the ints table, the last security version of
 * each account under a key of its own.
 */
namespace Vantorix.Game;

public sealed partial class MGEncryptedData
{
    public static void SetCurrentId(string value) => CurrentPlayer.Id = value;

    /// <summary>Returns the key for the version of the store that the account used last.</summary>
    public static string GetCurLastVersionKey(string? accountId = null) =>
        "lastVersion" + (string.IsNullOrEmpty(accountId) ? CurrentPlayer.Id : accountId);

    public static int GetCurLastVersion() => Read(_encData?.ints, GetCurLastVersionKey(), 0, "GetInt");

    /// <summary>
    /// Changes only the table in memory, so the entry reaches the disk with the next write that
    /// something else requests.
    /// </summary>
    public static void SetCurLastVersion(int value, string? accountId = null)
    {
        if (_encData == null)
            Log.Error("ERROR: SET CURLASTVERSION: null _encData");
        else
            _encData.ints[GetCurLastVersionKey(accountId)] = value;
    }

    public static void InitLastVersion(string? accountId = null) => SetCurLastVersion(SecurityVersion, accountId);
}
